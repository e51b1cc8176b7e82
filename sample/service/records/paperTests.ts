/*
 * Builds the records of tests written on paper: the details before the start, the questions, the
 * running session, the standings and the report. Such a session has two stages, the writing and
 * then the upload of the answers, and `handInOf` tells how far the second has come. That upload
 * state decides which attempts enter the standings and whether there is a report. The report ranks
 * the learner through `paperStandings`, and both take their scores from `totalOf`.
 */
import { readText } from '@kovani/platform/read';
import { iso, MINUTE } from '../world/clock';
import {
  attemptedIn,
  handInOf,
  PAPER_MARKS,
  PAPER_SECTIONS,
  paperQuestions,
  scoreIn,
  UPLOAD_MINUTES,
} from '../world/paperTests';
import { classmates } from '../world/people';
import { choices } from '../world/random';
import type { ScheduleItem } from '../world/schedule';
import { endOf, secondsLeft, type TestSession } from '../world/testSessions';
import { personRecord } from './people';
import { inLanguages } from './questions';
import type { Viewer } from './viewer';

/** Where the details of a test on paper differ from those of other tests. */
export function paperDetails({ state }: Viewer, test: ScheduleItem) {
  // The spread and the filter make a new array, so the `reverse` below does not touch the
  // learner's sessions.
  const finished = [...state.sessions.values()].filter(
    (session) => session.quiz_uid === test.uid && session.finished,
  );
  // A Map keeps the order of insertion, so reversing puts the attempt added last in front, where
  // `latest_session` picks it up. Unfinished attempts are absent from both.
  const previous_sessions = finished.reverse().map((session) => ({
    uid: session.uid,
    start_time: session.started,
    upload_state: handInOf(session).state,
    expired: handInOf(session).state === 3,
  }));
  // `questions_count` is what a section contains and `max_answerable_question` how many of them
  // may be answered, so the two can differ.
  return {
    previous_sessions,
    latest_session: previous_sessions[0] ?? null,
    num_questions: paperQuestions.length,
    total_score: PAPER_MARKS,
    instructions: `<ol><li>Write your answers on paper and number them.</li><li>Answer <b>any two</b> short questions and all long ones.</li><li>You have ${UPLOAD_MINUTES} minutes after the test to upload your answers.</li></ol>`,
    sections: PAPER_SECTIONS.map(({ uid, title, limit }) => ({
      uid,
      title,
      questions_count: paperQuestions.filter(({ section }) => section.uid === uid).length,
      max_answerable_question: limit,
    })),
  };
}

/**
 * The solution and the score are spread in only after the session is finished; before that the
 * keys do not exist at all. Questions without a passage have no `comprehension`.
 */
export const paperQuestionRecord = (
  { state }: Viewer,
  session: TestSession,
  question: (typeof paperQuestions)[number],
) => ({
  uid: question.uid,
  question_rank: question.rank,
  content: inLanguages(question.text),
  comprehension: question.passage && inLanguages(question.passage),
  section: { uid: question.section.uid, title: question.section.title },
  positive_score: question.marks,
  negative_score: 0,
  user_attempt_list: session.choices.get(question.uid) ?? [],
  is_marked: session.marked.has(question.uid),
  is_saved: state.saved.has(question.uid),
  ...(session.finished && {
    solution_explanation: inLanguages(question.solution),
    question_score: scoreIn(session, question),
  }),
});

export function paperSession(viewer: Viewer, test: ScheduleItem, session: TestSession) {
  const { clock } = viewer.world;
  // The upload time starts at the planned end of the test, not when the learner finishes.
  // `started` is in milliseconds and `seconds` is not, hence the factor of 1000.
  const uploadEnds = session.started + 1000 * session.seconds + UPLOAD_MINUTES * MINUTE;
  // Someone who finishes 20 minutes early still has those minutes before the upload time starts,
  // so the value is capped at `UPLOAD_MINUTES`. It is null while the test is still being written.
  return {
    uid: session.uid,
    quiz_uid: test.uid,
    language: session.language,
    is_live: session.isLive,
    start_time: iso(session.started),
    time_remaining: secondsLeft(endOf(test, session), clock),
    upload_state: handInOf(session).state,
    upload_time_remaining: session.finished
      ? Math.min(UPLOAD_MINUTES, Math.round(secondsLeft(uploadEnds, clock) / 60))
      : null,
  };
}

/**
 * A question without a score adds 0, so the sum stays a number for incomplete attempts.
 */
const totalOf = (session: TestSession) =>
  paperQuestions.reduce((sum, question) => sum + (scoreIn(session, question) ?? 0), 0);

/** Best first, with the learner's first attempt if it was handed in. */
export function paperStandings(viewer: Viewer, test: ScheduleItem) {
  // Takes the earliest added session with upload state 2, skipping attempts that never reached it.
  // Later attempts do not improve the learner's place.
  const own = [...viewer.state.sessions.values()].find(
    (session) => session.quiz_uid === test.uid && handInOf(session).state === 2,
  );
  // Each classmate's numbers are drawn from a text made of the test and the person. The highest
  // drawn score is one below full marks.
  const others = classmates.slice(0, 24).map((person) => {
    const chosen = choices(`${test.uid} ${person.uid}`);
    return { person, score: chosen.integer(3, PAPER_MARKS - 1), seconds: chosen.integer(2400, 3550) };
  });
  // Equal scores are ordered by time, so 31 marks in 2500 seconds come before 31 in 3000. Ranks
  // are positions, so equal rows still get different ones. If the time is equal too, the stable
  // sort leaves the learner behind the classmates, having been added last. Only the first three
  // rows link to a PDF.
  return [
    ...others,
    ...(own ? [{ person: viewer.state.learner, score: totalOf(own), seconds: own.seconds }] : []),
  ]
    .sort((one, other) => other.score - one.score || one.seconds - other.seconds)
    .map(({ person, score, seconds }, index) => ({
      rank: index + 1,
      score,
      time_taken: seconds,
      user: personRecord(viewer, person),
      pdf_url: index < 3 ? `${viewer.urls.imageServer}/slides/${readText(person.uid)}.pdf` : null,
    }));
}

export function paperReport(viewer: Viewer, test: ScheduleItem, session: TestSession) {
  // In upload state 1 the report is an empty object, so callers cannot count on its fields.
  if (handInOf(session).state === 1) return {};
  const standings = paperStandings(viewer, test);
  // With the learner there are 25 rows if all 24 classmates exist, and index 12 is the middle one.
  // Without the learner it is the lower of the two middle rows.
  const [topper, median] = [standings[0], standings[12]];
  const [score, attempted] = [totalOf(session), attemptedIn(session)];
  // This row comes from the first attempt that was handed in, while `score` belongs to the session
  // passed in, so after several attempts they may differ. Without such a row the rank is
  // undefined.
  const own = standings.find(({ user }) => user.uid === viewer.state.learner.uid);
  // Runs from 0 to full marks inclusive, hence the extra element.
  const x_axis = Array.from({ length: PAPER_MARKS + 1 }, (_, marks) => marks);
  // Defaults replace undefined arguments, so a missing topper gives zeros rather than gaps.
  const figures = (marks = 0, count = 5, missed = 0, seconds = 0) => ({
    session_positive_score_sum: marks,
    session_negative_score_sum: 0,
    session_correct_count: count,
    session_incorrect_count: 0,
    session_unanswered_score_sum: missed,
    session_time_taken: seconds,
  });
  // The percentile is the share of rows with a strictly lower score: 10 of 25 give 40. Marks of
  // questions not attempted are full marks minus those of the attempted ones. The curve depends on
  // no results: it peaks at 40 for 11 marks and falls to 15 at 6 and 16.
  return {
    quiz_details: { total_marks: PAPER_MARKS },
    user_details: {
      ...figures(
        score,
        attempted.length,
        PAPER_MARKS - attempted.reduce((sum, { marks }) => sum + marks, 0),
        session.seconds,
      ),
      rank: own?.rank,
      session_percentile: Math.round(
        (100 * standings.filter((other) => other.score < score).length) / standings.length,
      ),
    },
    topper_details: figures(topper?.score, 5, 0, topper?.time_taken),
    median_details: {
      median_total_score: median?.score,
      median_correct_count: 3,
      median_incorrect_count: 1,
      median_unanswered_score: 5,
      session_time_taken: median?.time_taken,
    },
    bell_curve_data: {
      x_axis,
      y_axis: x_axis.map((x) => Math.round(40 * Math.exp(-(((x - 11) / 5) ** 2)))),
      min_score: 0,
      max_score: PAPER_MARKS,
    },
    strength_chart_data: {
      evaluation_criteria: Object.entries({
        Accuracy: 8,
        'Use of diagrams': 4,
        Structure: 7,
        Reasoning: 9,
        Presentation: 6,
      }).map(([content, points]) => ({ content, score: points, upper_bound: 10 })),
      remarks:
        'Your reasoning is sound. Label your diagrams, and begin each derivation with its assumptions.',
    },
  };
}
