/*
 * Shapes live quizzes for the players and, once they are over, for the pages that look back on
 * them. A `LiveRoom` supplies the closed questions, the standings and the marks, and the functions
 * here only rearrange them. Questions and their solutions are separate records, so that an open
 * question can be sent without its answer. `endedDetails` puts the leaderboard and the learner's
 * own figures together for a finished room.
 */
import { languages } from '../world/languages';
import type { LiveRoom, Player } from '../world/live/LiveRoom';
import type { Person } from '../world/people';
import type { Wording } from '../world/questionBank';
import type { Question } from '../world/questions';
import { inLanguages } from './questions';
import { picture, type Viewer } from './viewer';

/**
 * Indexed by language code minus one, so language 1 has the first color and language 2 the second.
 */
const TILE_COLORS = ['#DCE9FD', '#FDEBD3'];

/**
 * The entry with code -1 stands for no particular choice and has neither icon nor color. Only the
 * first two languages of the world follow it.
 */
export const liveQuizLanguages = (viewer: Viewer) => [
  { code: -1, display_name: 'Default' },
  ...languages.slice(0, 2).map(({ code, name }) => ({
    code,
    display_name: name,
    icon_url: picture(viewer, 'languages', String(code)),
    color: TILE_COLORS[code - 1],
  })),
];

/** Every third player has the default picture. A crowd larger than the audience shares its pictures. */
export const playerRecord = (viewer: Viewer, { uid, first_name, last_name }: Person) => ({
  name: `${first_name} ${last_name}`.trim(),
  avatar:
    Number(uid.slice(-2)) % 3 === 0
      ? `${viewer.urls.imageServer}/user/default.png`
      : picture(viewer, 'avatars', uid.replace(/x.*/, '')),
});

/** The parts of a question come as plain English text, with translations only into other languages. */
function translated(name: string, text: Wording) {
  // Takes the text under language code 1 out of the map and leaves the other languages in
  // `others`. Called with 'content', it fills `content` and `content_with_language`. The second is
  // undefined if `text[1]` is empty, and JSON then drops it.
  const { 1: english, ...others } = inLanguages(text);
  return { [name]: english, [`${name}_with_language`]: text[1] ? others : undefined };
}

/**
 * A type other than these three gives undefined.
 */
export const questionTypeOf = ({ type }: Question) =>
  ({ 1: 'SINGLE_CHOICE', 2: 'MULTI_CHOICE', 3: 'NUMERIC' })[type];

/**
 * The question's own text keeps English in `content_with_language` too, unlike the choices, which
 * go through `translated`. The correct answer is left out on purpose of this shape:
 * `solutionRecords` adds it.
 */
export function liveQuestionRecord(question: Question) {
  const { uid, text, answers } = question;
  return {
    uid,
    type: questionTypeOf(question),
    content: inLanguages(text)[1],
    content_with_language: inLanguages(text),
    choices: answers.map((answer) => ({ uid: answer.uid, ...translated('content', answer.text) })),
  };
}

/** A numeric question's answer is a bare number. */
export const answerRecord = ({ type }: Question, answer: readonly string[]) =>
  type === 3 ? Number(answer[0]) : answer;

/**
 * Reads closed questions only, so the answer to a question still being played does not go out.
 */
export const solutionRecords = (room: LiveRoom) =>
  room.closedQuestions.map((question) => ({
    ...liveQuestionRecord(question),
    correctAnswer: answerRecord(question, question.correct),
    ...translated('solution', question.solution),
  }));

export const userAnswerRecords = (room: LiveRoom, player?: Player) =>
  Object.fromEntries(
    room.closedQuestions.flatMap((question) => {
      // A missing player or an unanswered question yields an empty array, which `flatMap` drops.
      // The pair is wrapped twice because `flatMap` removes one level and `Object.fromEntries`
      // needs the other.
      const mark = player?.marks.get(question.uid);
      return mark
        ? [[question.uid, { isCorrect: mark.isCorrect, answer: answerRecord(question, mark.answer) }]]
        : [];
    }),
  );

/**
 * Sends the first 1000 rows in the order of the standings. The rows carry no rank, so their
 * position has to be kept.
 */
export const leaderRecords = (viewer: Viewer, room: LiveRoom) =>
  room.standings.slice(0, 1000).map(({ player: { person }, score }) => ({
    userUid: person.uid,
    ...playerRecord(viewer, person),
    score,
  }));

/**
 * Undefined when the learner did not take part; `endedDetails` relies on this to leave out the
 * personal fields.
 */
export const standingOf = ({ state }: Viewer, room: LiveRoom) =>
  room.standings.find(({ player }) => player.person.uid === state.learner.uid);

export const roundRecords = (room: LiveRoom, player: Player) =>
  room.plan.rounds.map((questions, roundIndex) => {
    // Passing the round's questions limits the totals to that round. The round takes its name from
    // the subject of its first question.
    const { score, correct } = room.totals(player, questions);
    return {
      roundIndex,
      score,
      correctSubmissionCount: correct,
      totalQuestions: questions.length,
      name: questions[0]?.subject,
    };
  });

/** An ended quiz or contest, as the main server keeps it. */
export function endedDetails(viewer: Viewer, room: LiveRoom) {
  const own = standingOf(viewer, room);
  // `total_learners` counts the whole standings, even where the leaderboard is cut. Rounds are
  // given for contests only. Submissions are right plus wrong answers, so 7 right and 2 wrong make
  // 9, and skipped questions do not count.
  return {
    total_questions: room.questions.length,
    total_learners: room.standings.length,
    leaderboard: leaderRecords(viewer, room),
    sectional_data: own && room.plan.isContest ? roundRecords(room, own.player) : undefined,
    user_summary: own && {
      avatar: playerRecord(viewer, own.player.person).avatar,
      rank: own.rank,
      score: own.score,
      accuracy: own.accuracy,
      credits: own.credits,
      totalCorrectSubmissions: own.correct,
      totalSubmissions: own.correct + own.wrong,
    },
  };
}
