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
import { type Ask, type Endpoint, found, get, post, Refusal } from './endpoint';

const refusal = (statusCode: number, message: string) => new Refusal(statusCode, message, { statusCode });

export function roomIn(ask: Ask<unknown>): LiveRoom {
  const room = liveServerOf(ask.world).find(ask.value('quiz'));
  if (!room) throw refusal(422, 'This quiz is no longer available');
  return room;
}

const playerIn = (ask: Ask<unknown>, room: LiveRoom) => room.players.get(ask.state.learner.uid);

const lastClosed = (room: LiveRoom) => {
  const question = room.closedQuestions.at(-1);
  if (!question) throw refusal(400, 'No question has ended yet');
  return question;
};

const read = (resource: Parameters<typeof liveQuizPath>[1], answer: (room: LiveRoom, ask: Ask) => unknown) =>
  get(liveQuizPath(':quiz', resource), (ask) => answer(roomIn(ask), ask));

function screenPoll(ask: Ask) {
  const room = roomIn(ask);
  const { plan, timing, players } = room;
  const isScheduled = plan.startsAt !== undefined;
  const joiners = room.current.section === 'POLL' ? [...players.values()] : [];
  return {
    ...room.sections,
    pollFrequency: 2000,
    numberOfLearnersJoined: players.size,
    learnerInfo: joiners.map(({ person }) => records.playerRecord(ask, person)),
    numberOfQuestions: room.questions.length,
    timePerQuestion: timing.QUESTION,
    timeForAnswerView: timing.ANSWER,
    timeForLeaderboardView: timing.LEADERBOARD,
    availableLanguages: records.liveQuizLanguages,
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
  const marks = [...room.players.values()].flatMap((player) => player.marks.get(question.uid) ?? []);
  const entry = (uid: string, counts: (mark: (typeof marks)[number]) => boolean) => {
    const submissions = marks.filter(counts).length;
    return { uid, submissions, percentage: Math.round((100 * submissions) / (marks.length || 1)) };
  };
  return {
    ...room.sections,
    questionType: records.questionTypeOf(question),
    correctAnswer: records.answerRecord(question, question.correct),
    numberOfLearnersJoined: room.players.size,
    submissionCounts:
      question.type === 3
        ? [entry('CORRECT', (mark) => mark.isCorrect), entry('INCORRECT', (mark) => !mark.isCorrect)]
        : question.answers.map(({ uid }) => entry(uid, (mark) => mark.answer.includes(uid))),
  };
}

function ownAnswer(room: LiveRoom, ask: Ask) {
  const question = lastClosed(room);
  const { player, rank, score, credits } = found(records.standingOf(ask, room), ask.state.learner.uid);
  const mark = player.marks.get(question.uid);
  const round = room.plan.rounds.find((questions) => questions.includes(question));
  return {
    attempted: mark !== undefined,
    isCorrectChoice: String(mark?.isCorrect ?? false),
    answerUid: { 1: mark?.answer[0], 2: mark?.answer, 3: undefined }[question.type],
    answer: question.type === 3 ? mark?.answer[0] : undefined,
    xp: mark?.xp,
    credits: mark?.credits,
    rankInfo: { rank, score, credits, currentRoundScore: room.totals(player, round).score },
  };
}

/** The live-quiz server, which runs quizzes and contests alike. */
export const liveQuizEndpoints: readonly Endpoint[] = [
  get(epochPath(), ({ world }) => liveServerOf(world).now()),
  post(joinQuizPath(), { code: 'text', language: 'number?' }, ({ body, world, state }) => {
    const room = liveServerOf(world).findOpen(body.code.toUpperCase());
    if (!room) throw refusal(400, 'There is no quiz with this ID');
    if (room.hasEnded) throw refusal(400, 'This quiz has already ended');
    const language = body.language ?? room.players.get(state.learner.uid)?.language;
    if (language !== undefined) room.join(state, language);
    return {
      uid: room.plan.uid,
      availableLanguages: records.liveQuizLanguages,
      language: language ?? '',
      isPractice: room.plan.isPractice ?? false,
    };
  }),
  get(quizScreenPath(':quiz'), screenPoll),
  read('currentQuestion', (room) => {
    const { sections } = room;
    const { section, questionIndex } = sections.currentSection;
    const question = section === 'QUESTION' ? room.questions[questionIndex] : undefined;
    return { ...sections, currentQuestion: question && records.liveQuestionRecord(question) };
  }),
  post(liveQuizPath(':quiz', 'answer'), null, (ask) => {
    const room = roomIn(ask);
    const { section, questionIndex } = room.current;
    const [player, question, answer] = [
      playerIn(ask, room),
      room.questions[questionIndex],
      readAnswer(ask.body.answer),
    ];
    if (!player) throw refusal(403, 'You have not joined this quiz');
    if (section !== 'QUESTION' || !question || question.uid !== ask.body.questionUid) {
      throw refusal(400, 'The time for this question is up');
    }
    if (player.marks.has(question.uid)) throw refusal(400, 'You have already answered this question');
    if (answer.length === 0) throw refusal(400, 'The answer is empty');
    room.answer(player, question, answer);
    return { success: true };
  }),
  read('userCurrentQuestionStatus', (room, ask) => {
    const question = room.questions[room.current.questionIndex];
    const mark = question && playerIn(ask, room)?.marks.get(question.uid);
    return {
      attempted: Boolean(mark),
      answer: question && mark && records.answerRecord(question, mark.answer),
    };
  }),
  read('userCurrentAnswerStats', ownAnswer),
  read('currentAnswerStats', roomAnswers),
  read('leaderboard', (room, ask) => ({
    ...room.sections,
    leaderboard: records.leaderRecords(ask, room),
    numberOfLearnersOnLeaderboard: room.players.size,
  })),
  read('myRank', (room, ask) => {
    const { rank = -1, score = 0 } = records.standingOf(ask, room) ?? {};
    return { rank, score };
  }),
  read('userSummary', (room, ask) => {
    const { player, correct, wrong, credits, accuracy } = found(
      records.standingOf(ask, room),
      ask.state.learner.uid,
    );
    const roundSummary = room.plan.isContest ? records.roundRecords(room, player) : undefined;
    return { correctAnswerCount: correct, wrongAnswerCount: wrong, credits, accuracy, roundSummary };
  }),
  read('solutions', (room, ask) =>
    room.plan.isContest ? contestSolutionRecords(ask, room) : records.solutionRecords(room),
  ),
  read('userAnswers', (room, ask) => records.userAnswerRecords(room, playerIn(ask, room))),
];
