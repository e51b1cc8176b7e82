/*
 * Lets learners join a live quiz by code, answer its questions and poll for its progress. Each
 * request finds its room afresh and reads the current section, players and marks from it; of the
 * handlers here, only those for joining and answering ask the room to change. An answer counts
 * only while its question is running, whereas the answer statistics look back at the question that
 * closed last. `read` supplies the room to most of the polling endpoints.
 */
import { readAnswer } from '@kovani/app/models/liveQuiz';
import {
  epochPath,
  joinQuizPath,
  liveQuizPath,
  quizScreenPath,
} from '@kovani/app/services/endpoints/liveQuizzes';
import { contestSolutionRecords } from '../records/contests';
import * as records from '../records/liveQuizzes';
import type { LiveRoom } from '../world/live/LiveRoom';
import { liveServerOf } from '../world/live/rooms';
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from './endpoint';

/**
 * Puts the status code into the refusal's third argument as well, so that all refusals made
 * through this helper have the same shape.
 */
const refusal = (statusCode: number, message: string) => new Refusal(statusCode, message, { statusCode });

export function roomIn(request: ApiRequest<unknown>): LiveRoom {
  const room = liveServerOf(request.world).find(request.value('quiz'));
  if (!room) throw refusal(422, 'This quiz is no longer available');
  return room;
}

/**
 * Undefined for a learner who has not joined. Each caller decides what that means: answering is
 * refused, while the status of the current question simply reads as not attempted.
 */
const playerIn = (request: ApiRequest<unknown>, room: LiveRoom) =>
  room.players.get(request.state.learner.uid);

/**
 * Refuses while the first question is still running, so callers can rely on having a question.
 */
const lastClosed = (room: LiveRoom) => {
  const question = room.closedQuestions.at(-1);
  if (!question) throw refusal(400, 'No question has ended yet');
  return question;
};

/**
 * The resource type is taken from `liveQuizPath` itself, so the two cannot drift apart.
 */
const read = (
  resource: Parameters<typeof liveQuizPath>[1],
  answer: (room: LiveRoom, request: ApiRequest) => unknown,
) => get(liveQuizPath(':quiz', resource), (request) => answer(roomIn(request), request));

/** A practice is in English only. */
const languagesOf = (request: ApiRequest<unknown>, { plan }: LiveRoom) =>
  plan.isPractice ? undefined : records.liveQuizLanguages(request);

/** Only the current section comes complete. */
function sectionsOf({ sections: { currentSection, nextSection } }: LiveRoom) {
  // Copying just these two fields keeps anything else the next section carries from reaching
  // players early.
  const { section, timeRemaining } = nextSection;
  return { currentSection, nextSection: { section, timeRemaining } };
}

function screenPoll(request: ApiRequest) {
  const room = roomIn(request);
  const { plan, timing, players } = room;
  const isScheduled = plan.startsAt !== undefined;
  // Player records are built only during the POLL section. In other sections the list is empty,
  // though `numberOfLearnersJoined` still counts everyone in the room.
  const joiners = room.current.section === 'POLL' ? [...players.values()] : [];
  return {
    ...sectionsOf(room),
    pollFrequency: 2000,
    numberOfLearnersJoined: players.size,
    learnerInfo: joiners.map(({ person }) => records.playerRecord(request, person)),
    numberOfQuestions: room.questions.length,
    timePerQuestion: timing.QUESTION,
    timeForAnswerView: timing.ANSWER,
    timeForLeaderboardView: timing.LEADERBOARD,
    availableLanguages: languagesOf(request, room),
    title: plan.title,
    topic: plan.topic,
    startTime: isScheduled ? room.startsAt : undefined,
    isScheduled,
    isPractice: plan.isPractice,
    isHostEducator: plan.host?.is_educator,
    hostUid: plan.host?.uid,
    goalUid: plan.goal.uid,
  };
}

function roomAnswers(room: LiveRoom) {
  const question = lastClosed(room);
  // Players who did not answer have no mark and drop out here, so the percentages below are shares
  // of those who answered, not of those who joined.
  const marks = [...room.players.values()].flatMap((player) => player.marks.get(question.uid) ?? []);
  const entry = (uid: string, counts: (mark: (typeof marks)[number]) => boolean) => {
    const submissions = marks.filter(counts).length;
    // Two of three marks give 67. With no marks at all, `|| 1` makes the result 0 instead of NaN.
    return { uid, submissions, percentage: Math.round((100 * submissions) / (marks.length || 1)) };
  };
  // A question of type 3 is counted as correct against incorrect, the others by each answer on
  // offer. A mark with two chosen answers counts in both entries, so the percentages can add up to
  // more than 100.
  return {
    ...sectionsOf(room),
    numberOfLearnersJoined: room.players.size,
    questionType: records.questionTypeOf(question),
    correctAnswer: records.answerRecord(question, question.correct),
    submissionCounts:
      question.type === 3
        ? [entry('CORRECT', (mark) => mark.isCorrect), entry('INCORRECT', (mark) => !mark.isCorrect)]
        : question.answers.map(({ uid }) => entry(uid, (mark) => mark.answer.includes(uid))),
  };
}

function ownAnswer(room: LiveRoom, request: ApiRequest) {
  const question = lastClosed(room);
  const player = found(playerIn(request, room), request.state.learner.uid);
  const standing = records.standingOf(request, room);
  // Missing if the player let the question pass. The fields taken from it are then undefined, but
  // rank and scores are still sent.
  const mark = player.marks.get(question.uid);
  // Found by identity, so the rounds of the plan must hold the same question objects as
  // `closedQuestions`. It limits `currentRoundScore` to one round.
  const round = room.plan.rounds.find((questions) => questions.includes(question));
  // The lookup by type sends a single uid for type 1 and the whole list for type 2; type 3 has its
  // value in `answer` instead. `attempted` is true or undefined, never false, and
  // `isCorrectChoice` is text.
  return {
    attempted: mark && true,
    isCorrectChoice: mark && String(mark.isCorrect),
    answerUid: { 1: mark?.answer[0], 2: mark?.answer, 3: undefined }[question.type],
    answer: question.type === 3 ? mark?.answer[0] : undefined,
    xp: mark?.xp,
    credits: mark?.credits,
    rankInfo: standing && {
      rank: standing.rank,
      score: standing.score,
      credits: standing.credits,
      currentRoundScore: room.totals(player, round).score,
    },
  };
}

/** The live-quiz server, which runs quizzes and contests alike. */
export const liveQuizEndpoints: readonly Endpoint[] = [
  get(epochPath(), ({ world }) => liveServerOf(world).now()),
  post(joinQuizPath(), { code: 'text', language: 'number?' }, (request) => {
    const { body, world, state } = request;
    const room = liveServerOf(world).findOpen(body.code);
    if (!room) throw refusal(400, 'There is no quiz with this ID');
    if (room.hasEnded) throw refusal(400, 'This quiz has already ended');
    const availableLanguages = languagesOf(request, room);
    // A newcomer who names no language is not joined yet: the reply just offers the languages, and
    // a second call with one of them joins. A returning player keeps the earlier choice, and a
    // practice, which offers no languages, is joined at once.
    const language = body.language ?? room.players.get(state.learner.uid)?.language;
    if (language !== undefined || !availableLanguages) room.join(state, language);
    return { uid: room.plan.uid, availableLanguages, language, isPractice: room.plan.isPractice };
  }),
  get(quizScreenPath(':quiz'), screenPoll),
  read('currentQuestion', (room) => {
    const { section, questionIndex } = room.current;
    // Outside the QUESTION section the index is ignored and no question is sent.
    const question = section === 'QUESTION' ? room.questions[questionIndex] : undefined;
    return { ...sectionsOf(room), currentQuestion: question && records.liveQuestionRecord(question) };
  }),
  post(liveQuizPath(':quiz', 'answer'), null, (request) => {
    const room = roomIn(request);
    const { section, questionIndex } = room.current;
    const [player, question, answer] = [
      playerIn(request, room),
      room.questions[questionIndex],
      readAnswer(request.body.answer),
    ];
    if (!player) throw refusal(403, 'You have not joined this quiz');
    // Comparing uids matters for late answers: one meant for the third question that arrives
    // during the fourth is refused, not counted for the fourth.
    if (section !== 'QUESTION' || !question || question.uid !== request.body.questionUid) {
      throw refusal(400, 'The time for this question is up');
    }
    // The first answer is final. This check has to come before `room.answer`, as do the others.
    if (player.marks.has(question.uid)) throw refusal(400, 'You have already answered this question');
    if (answer.length === 0) throw refusal(400, 'The answer is empty');
    room.answer(player, question, answer);
    return { success: true };
  }),
  read('userCurrentQuestionStatus', (room, request) => {
    const question = room.questions[room.current.questionIndex];
    const mark = question && playerIn(request, room)?.marks.get(question.uid);
    return {
      attempted: Boolean(mark),
      answer: question && mark && records.answerRecord(question, mark.answer),
    };
  }),
  read('userCurrentAnswerStats', ownAnswer),
  read('currentAnswerStats', roomAnswers),
  read('leaderboard', (room, request) => ({
    ...sectionsOf(room),
    leaderboard: records.leaderRecords(request, room),
    numberOfLearnersOnLeaderboard: room.standings.length,
  })),
  read('myRank', (room, request) => {
    // A learner without a standing gets rank -1 and score 0, not a refusal.
    const { rank = -1, score = 0 } = records.standingOf(request, room) ?? {};
    return { rank, score };
  }),
  read('userSummary', (room, request) => {
    // Unlike `myRank`, the summary needs a player, so a learner who never joined gets no summary.
    const player = found(playerIn(request, room), request.state.learner.uid);
    const { correct, wrong, credits, accuracy } = room.totals(player);
    const roundSummary = room.plan.isContest ? records.roundRecords(room, player) : undefined;
    return { correctAnswerCount: correct, wrongAnswerCount: wrong, credits, accuracy, roundSummary };
  }),
  read('solutions', (room, request) =>
    room.plan.isContest ? contestSolutionRecords(request, room) : records.solutionRecords(room),
  ),
  read('userAnswers', (room, request) => records.userAnswerRecords(room, playerIn(request, room))),
];
