/*
 * Shapes practice for the app: the learner's level, the run of days, a session in progress, its
 * report and single questions. Questions go out through questionRecord, to which hints, and for
 * free questions the answer, are added here. A session moves on purely by its answers map:
 * nextQuestionRecord looks for the first question without an entry, and sessionReport marks the
 * same map.
 */
import type { SyllabusNode } from '../world/goals';
import { mark } from '../world/marking';
import { dateOf, LEVELS, type PracticeSession, placeOf, progressIn, todayIn, xpOf } from '../world/practice';
import type { Question } from '../world/questions';
import { inLanguages, languagesOf, questionRecord, solvedQuestionRecord } from './questions';
import { picture, type Viewer } from './viewer';

export function levelRecord(xp: number) {
  // Needs LEVELS in ascending order of from. With thresholds 0, 100 and 300, an xp of 150 finds
  // position 1, sent as index 2.
  const index = LEVELS.findLastIndex(({ from }) => from <= xp);
  // At the highest level next is undefined, and the next_ keys are left out.
  const [level = LEVELS[0], next] = LEVELS.slice(index);
  return {
    index: index + 1,
    name: level.name,
    color_code: level.color,
    current_threshold: level.from,
    ...(next && { next_color_code: next.color, next_threshold: next.from }),
  };
}

/** Every day since the first one with practice, newest first. */
export function dayRecords({ state, world: { clock } }: Viewer, goalUid: string) {
  const progress = progressIn(state, goalUid, clock);
  const { threshold } = todayIn(progress, clock);
  // Sorting as text finds the earliest day as long as the text of dates sorts in time order.
  const first = [...progress.days.keys()].sort()[0] ?? '';
  // Looks back over 60 days at most, today included.
  const dates = Array.from({ length: 60 }, (_, daysAgo) => dateOf(clock, daysAgo)).filter(
    (date) => date >= first,
  );
  // Counts completed days in a row, so the dates must run oldest first while mapping and are
  // turned round again afterwards. Done, done, missed, done gives 1, 2, 0, 1.
  let days = 0;
  return dates
    .reverse()
    .map((start_date) => {
      // A day without an entry counts as no attempts, measured against today's threshold.
      const day = progress.days.get(start_date) ?? { attempted: 0, xp: 0, threshold };
      const is_completed = day.attempted >= day.threshold;
      days = is_completed ? days + 1 : 0;
      return { start_date, ...day, is_completed, days };
    })
    .reverse();
}

export const topicLook = (viewer: Viewer, place: SyllabusNode) => ({
  uid: place.uid,
  name: place.name,
  practice_session_color: place.color,
  practice_session_icon_url: picture(viewer, 'goals', place.uid),
});

export function sessionRecord(viewer: Viewer, session: PracticeSession) {
  const place = placeOf(session);
  return {
    uid: session.uid,
    no_of_questions: session.questions.length,
    no_of_questions_attempted: session.answers.size,
    available_language: languagesOf(session.questions),
    topology: place && topicLook(viewer, place),
    topologies: session.places.map(({ uid, name }) => ({ uid, name })),
  };
}

export function sessionReport(session: PracticeSession) {
  const { correct, incorrect, skipped } = mark(session.questions, session.answers);
  return {
    name: placeOf(session)?.name ?? 'Daily practice problems',
    total_correct_count: correct,
    total_incorrect_count: incorrect,
    total_skipped_count: skipped,
    time_taken: session.seconds,
    xp: xpOf(session),
  };
}

/** Every other question has a hint. */
const hintOf = ({ rank, topic }: Question) =>
  rank % 2 === 1 && {
    hint: inLanguages([
      `This is about <b>${topic}</b>. Write down what is given before you look at the answers.`,
    ]),
  };

export function nextQuestionRecord({ questions, answers }: PracticeSession) {
  // An entry counts whatever it holds, so a question recorded without a choice isn't asked again.
  // Null means that none is left.
  const question = questions.find(({ uid }) => !answers.has(uid));
  return question ? { ...questionRecord(question), ...hintOf(question) } : null;
}

/** The app judges free questions itself, so they carry their answer. */
export function freeQuestionRecord(question: Question) {
  const { type, correct } = question;
  // The shape of correct_answer depends on the type: the whole list for type 2, a number for type
  // 3 (['42'] becomes 42) and the first entry otherwise.
  return {
    ...questionRecord(question),
    ...hintOf(question),
    correct_answer: type === 2 ? correct : type === 3 ? Number(correct[0]) : correct[0],
    solution_explanation: solvedQuestionRecord(question).solution_explanation,
  };
}
