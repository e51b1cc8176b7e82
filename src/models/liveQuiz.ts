/*
 * Turns the raw server responses of a live quiz into typed, read-only values and works out which
 * section a screen should show. Responses to a poll, a question, an answer or a leaderboard carry
 * the current and next section; their readers share one step that converts the milliseconds left
 * into end times on the device's steady clock. The choice of section compares those end times with
 * the same clock, so a passed `servedAt` must come from it too. Readers throw where a response
 * lacks what makes it usable, such as its section, rank or uid. Texts stay keyed by language code
 * until a screen picks one.
 */
import {
  DEFAULT_LANGUAGE_ID,
  type LocalText,
  pickLanguage,
  readLocalText,
  type TestLanguage,
} from '@kovani/app/utils/pickLanguage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** The sections that the server takes a quiz through. */
export const Screens = {
  POLL: 'POLL',
  INIT_TICKER: 'INIT_TICKER',
  QUESTION: 'QUESTION',
  ANSWER: 'ANSWER',
  LEADERBOARD: 'LEADERBOARD',
  ROUND_SUMMARY: 'ROUND_SUMMARY',
  SUMMARY: 'SUMMARY',
} as const;

/**
 * Taken from the keys, while `readSection` compares the values, so key and value must be spelled
 * alike. A name added to `Screens` is thereby recognised as well.
 */
export type SectionName = keyof typeof Screens;

/**
 * Two clocks meet here: `endsAt` can be compared with `steadyNow()`, `endTime` only with other
 * server times. Subtracting one from the other gives a meaningless number.
 */
export interface QuizSection {
  /** Undefined if the section is missing or unknown. */
  readonly section: SectionName | undefined;
  /** Milliseconds left when the server responded. */
  readonly timeRemaining: number;
  /** On the clock of `steadyNow`. */
  readonly endsAt: number;
  /** Servers may leave out these two. */
  readonly questionIndex?: number;
  readonly roundIndex?: number;
  /** On the server's clock. */
  readonly endTime: number;
}

/**
 * Both sections are objects even if the server names no next one; then its `section` is undefined,
 * which callers have to handle before they navigate.
 */
export interface Sections {
  readonly currentSection: QuizSection;
  readonly nextSection: QuizSection;
}

/**
 * `countedFrom` is the moment at which `timeRemaining` starts to run. An unknown name gives an
 * undefined `section` instead of an error, so a section type added on the server doesn't break the
 * reading.
 */
function readSection(value: unknown, countedFrom: number): QuizSection {
  const record = readRecord(value);
  const { section } = record;
  const { questionIndex, roundIndex, endTime } = optional(record);
  // A negative remainder counts as 0, so `endsAt` is never earlier than `countedFrom`.
  const timeRemaining = Math.max(0, readNumber(record.timeRemaining));
  return {
    section: Object.values(Screens).find((name) => name === section),
    timeRemaining,
    endsAt: countedFrom + timeRemaining,
    questionIndex: readOptionalNumber(questionIndex),
    roundIndex: readOptionalNumber(roundIndex),
    endTime: readNumber(endTime),
  };
}

/**
 * A missing index matches any other, so this is no true equality: 1 matches undefined and
 * undefined matches 2, yet 1 doesn't match 2. Don't group or key sections by it.
 */
const isSameIndex = (one?: number, other?: number) =>
  one === undefined || other === undefined || one === other;

/** A section without an index is taken to belong to what is on screen. */
export const isSameRound = (one: QuizSection, other: QuizSection) =>
  isSameIndex(one.roundIndex, other.roundIndex);

/**
 * The round is compared too, because equal question indexes in different rounds are different
 * questions: index 2 of round 0 isn't index 2 of round 1.
 */
export const isSameQuestion = (one: QuizSection, other: QuizSection) =>
  isSameRound(one, other) && isSameIndex(one.questionIndex, other.questionIndex);

/** Milliseconds until a section ends. */
export const timeLeft = ({ endsAt }: QuizSection) => Math.max(0, endsAt - steadyNow());

/** `servedAt` is an estimate. Who moves on before the server does has to ask again, so rather a moment late. */
const ESTIMATE_ERROR = 500;

/**
 * `servedAt` is the estimated moment of the response on the steady clock. A null `currentSection`
 * passes the check below and gives a section without a name; only a missing one throws.
 */
function readSections(record: UnknownRecord, servedAt: number): Sections {
  // The quiz would seem to have left its section.
  if (record.currentSection === undefined) throw new Error('The response names no section');
  // Counting starts slightly after the estimate but not in the future. With `servedAt` 10000, a
  // response read at 10200 counts from 10200, and one read at 12000 from 10500; 3000 ms left then
  // end at 13200 or 13500.
  const countedFrom = Math.min(steadyNow(), servedAt + ESTIMATE_ERROR);
  const currentSection = readSection(record.currentSection, countedFrom);
  // The next section starts when the current one ends, so its time is added to that end: if the
  // current one ends at 13500 and the next lasts 5000, the next ends at 18500.
  const nextSection = readSection(record.nextSection, currentSection.endsAt);
  return { currentSection, nextSection };
}

export interface QuizLanguage extends TestLanguage {
  readonly icon_url?: string;
  readonly color?: string;
  readonly dataKey?: string;
}

/** Leaves out the "no language" entry, which is never offered. */
export const readQuizLanguages = (value: unknown): readonly QuizLanguage[] =>
  readRecords(value)
    .map((language) => ({
      code: readNumber(language.code, DEFAULT_LANGUAGE_ID),
      display_name: readText(language.display_name),
      icon_url: readOptionalText(optional(language).icon_url),
      color: readOptionalText(optional(language).color),
      dataKey: readOptionalText(optional(language).dataKey),
    }))
    .filter(({ code }) => code !== DEFAULT_LANGUAGE_ID);

export interface QuizLanguageData {
  readonly availableLanguages: readonly QuizLanguage[];
  readonly selectedLanguage?: number;
}

export interface Joiner {
  readonly name: string;
  readonly avatar: string;
}

/**
 * In milliseconds, the fallback for a poll that doesn't say how much time a section must have left
 * to be worth opening.
 */
export const LIVE_QUIZ_SECTION_THRESHOLD = 1500;

/**
 * Without `servedAt`, the response counts as served right now, so the full remaining time is still
 * ahead. `_params` is unused and keeps the argument order of the other section readers.
 */
export function readScreenPoll(response: unknown, _params?: unknown, servedAt = steadyNow()) {
  const poll = readRecord(response);
  const extras = optional(poll);
  // A poll of a quiz that has ended may name no section.
  const position = poll.numberOfQuestions === undefined ? poll : { currentSection: null, ...poll };
  // The sections are spread into the top level, so the result can go straight to `sectionToOpen`.
  // With `||`, a poll frequency of 0 also becomes 2000, which prevents polling without a pause.
  // `shouldDisplayResumeQuiz` holds unless the server sends exactly false.
  return {
    ...readSections(position, servedAt),
    minTimeForSectionView: readNumber(extras.minTimeForSectionView, LIVE_QUIZ_SECTION_THRESHOLD),
    pollFrequency: readNumber(poll.pollFrequency) || 2000,
    numberOfLearnersJoined: readOptionalNumber(poll.numberOfLearnersJoined),
    learnerInfo: readRecords(poll.learnerInfo).map(
      ({ name, avatar }): Joiner => ({ name: readText(name), avatar: readText(avatar) }),
    ),
    numberOfQuestions: readOptionalNumber(poll.numberOfQuestions),
    timePerQuestion: readOptionalNumber(poll.timePerQuestion),
    timeForAnswerView: readNumber(poll.timeForAnswerView),
    timeForLeaderboardView: readNumber(poll.timeForLeaderboardView),
    availableLanguages: readQuizLanguages(extras.availableLanguages),
    title: readOptionalText(poll.title),
    topic: readText(poll.topic),
    /** On the server's clock; 0 if the quiz has no schedule. */
    startTime: readNumber(extras.startTime),
    isScheduled: readFlag(poll.isScheduled),
    isHostEducator: readFlag(extras.isHostEducator),
    isPractice: readFlag(extras.isPractice),
    hostUid: readOptionalText(extras.hostUid),
    goalUid: readOptionalText(poll.goalUid),
    shouldDisplayResumeQuiz: extras.shouldDisplayResumeQuiz !== false,
    storyTransitionDuration: readNumber(extras.storyTransitionDuration) || 5000,
  } as const;
}

export type ScreenPollResult = ReturnType<typeof readScreenPoll>;

/** Where a screen goes after a poll: to the current section, unless that is about to end. */
export function sectionToOpen(poll: Sections & { readonly minTimeForSectionView: number }) {
  const { currentSection, nextSection, minTimeForSectionView } = poll;
  // Nothing follows the summary, so it is opened even when its time has run out.
  const isLast = currentSection.section === Screens.SUMMARY;
  // Read once, so that the decision and the returned delay agree. With a minimum of 1500, 1501 ms
  // left opens the current section at once, while 1500 ms left gives the next section, to be
  // opened after 1500 ms.
  const delay = timeLeft(currentSection);
  return isLast || delay > minTimeForSectionView
    ? { section: currentSection, delay: 0 }
    : { section: nextSection, delay };
}

export function readJoin(response: unknown) {
  const join = readRecord(response);
  // An empty uid is refused like a missing one, since the joined quiz couldn't be addressed by it.
  if (!join.uid) throw new Error('The joined quiz has no uid');
  const { availableLanguages, language, isPractice } = optional(join);
  // The "no language" code is turned into undefined below, so callers have a single case to check
  // for a learner who hasn't chosen.
  const code = readOptionalNumber(language);
  return {
    uid: readText(join.uid),
    availableLanguages: readQuizLanguages(availableLanguages),
    /** Undefined while the learner hasn't chosen one. */
    language: code === DEFAULT_LANGUAGE_ID ? undefined : code,
    isPractice: readFlag(isPractice),
  } as const;
}

export type JoinedQuiz = ReturnType<typeof readJoin>;

/** The translations, or else the plain content. */
function readContent(translations: unknown, plain: unknown): LocalText {
  // One translation is enough to drop the plain text here, whereas `readPart` merges the two.
  const texts = readLocalText(translations);
  return Object.keys(texts).length > 0 ? texts : readLocalText(readText(plain));
}

/** Keeps the plain text too, which serves a language that the question has and this part of it lacks. */
const readPart = (translations: unknown, plain: unknown): LocalText => ({
  ...readLocalText(readText(plain)),
  ...readLocalText(translations),
});

/** The HTML in this language, or else as plain text, or else in the language with the lowest code. */
export const contentIn = (text: LocalText, code?: number) => text[pickLanguage(text, code)] ?? '';

/**
 * An unknown type is treated as single choice, so the question can still be shown. The question's
 * text uses translations or plain text, but its choices keep both, because a choice can lack a
 * language that the question has.
 */
function readLiveQuestion(value: unknown) {
  const question = readRecord(value);
  return {
    uid: readText(question.uid),
    type: question.type === 'MULTI_CHOICE' || question.type === 'NUMERIC' ? question.type : 'SINGLE_CHOICE',
    content: readContent(question.content_with_language, question.content),
    choices: readRecords(question.choices).map((choice) => ({
      uid: readText(choice.uid),
      content: readPart(optional(choice).content_with_language, choice.content),
    })),
  } as const;
}

export type LiveQuestion = ReturnType<typeof readLiveQuestion>;

export function readCurrentQuestion(response: unknown, _params: unknown, servedAt: number) {
  const record = readRecord(response);
  return {
    ...readSections(record, servedAt),
    currentQuestion: readLiveQuestion(record.currentQuestion),
  } as const;
}

/** Choice uids, or a number as the only entry. Servers send a single value bare. */
export const readAnswer = (value: unknown): readonly string[] =>
  (Array.isArray(value) ? value : [value]).map((entry) => readText(entry)).filter(Boolean);

/**
 * `answer` is a list even if the server sends one bare value: "a" becomes ["a"]. Entries that read
 * as empty text are dropped, so it can be empty.
 */
export function readSubmissionState(response: unknown) {
  const state = readRecord(response);
  return { attempted: readFlag(state.attempted), answer: readAnswer(optional(state).answer) } as const;
}

export function readUserAnswerStats(response: unknown) {
  const required = readRecord(response);
  const stats = optional(required);
  // A contest ranks nobody who has answered nothing.
  const rankInfo = readRecord(required.rankInfo);
  // These credits belong to the ranking and are separate from `stats.credits` below; both are
  // returned, at different levels. `currentRoundScore` stays undefined when it is missing, so that
  // it differs from a score of 0.
  const { score, credits, currentRoundScore } = rankInfo;
  return {
    attempted: readFlag(stats.attempted),
    answerUids: readAnswer(stats.answerUid),
    isCorrectChoice: readFlag(stats.isCorrectChoice),
    xp: readNumber(stats.xp),
    credits: readNumber(stats.credits),
    rankInfo: {
      rank: readNumber(rankInfo.rank),
      score: readNumber(score),
      credits: readNumber(credits),
      currentRoundScore: readOptionalNumber(currentRoundScore),
    },
  } as const;
}

export type UserAnswerStats = ReturnType<typeof readUserAnswerStats>;

interface Submission {
  /** An option's uid; "CORRECT" or "INCORRECT" for a numeric question. */
  readonly uid: string;
  /**
   * Taken as sent: nothing here limits it to 0 to 100 or makes the shares add up to 100.
   */
  readonly percentage: number;
}

/**
 * `isNumeric` decides how the rest is read: for a numeric question `correctAnswer` holds a number
 * as text and the submission uids are the two verdicts, otherwise both hold option uids.
 */
export function readQuizAnswerStats(response: unknown, _params: unknown, servedAt: number) {
  const stats = readRecord(response);
  return {
    ...readSections(stats, servedAt),
    submissionCounts: readRecords(stats.submissionCounts).map(
      ({ uid, percentage }): Submission => ({ uid: readText(uid), percentage: readNumber(percentage) }),
    ),
    correctAnswer: readAnswer(stats.correctAnswer),
    isNumeric: stats.questionType === 'NUMERIC',
    numberOfLearnersJoined: readOptionalNumber(stats.numberOfLearnersJoined),
  } as const;
}

export type QuizAnswerStats = ReturnType<typeof readQuizAnswerStats>;

export interface QuizLeader extends Joiner {
  readonly userUid: string;
  readonly score: number;
}

/**
 * Keeps the server's order and doesn't sort by score. The rows carry no rank, so their position is
 * all that tells it.
 */
export const readLeaders = (value: unknown): readonly QuizLeader[] =>
  readRecords(value).map(({ userUid, name, avatar, score }) => ({
    userUid: readText(userUid),
    name: readText(name),
    avatar: readText(avatar),
    score: readNumber(score),
  }));

export function readLeaderboard(response: unknown, _params: unknown, servedAt: number) {
  const record = readRecord(response);
  return {
    ...readSections(record, servedAt),
    leaderboard: readLeaders(record.leaderboard),
    numberOfLearnersOnLeaderboard: readOptionalNumber(record.numberOfLearnersOnLeaderboard),
  } as const;
}

export function readRank(response: unknown) {
  const { rank, score } = readRecord(response);
  // Only a missing rank is an error; -1 is the fallback for one that is there but isn't a number,
  // so it can't be mistaken for a real place.
  if (rank === undefined) throw new Error('The response has no rank');
  return { rank: readNumber(rank, -1), score: readOptionalNumber(score) } as const;
}

export function readUserSummary(response: unknown) {
  const summary = readRecord(response);
  // This count serves as the sign that results exist. Without the check, a response that has none
  // would pass for a summary with every figure undefined.
  if (summary.correctAnswerCount === undefined) throw new Error('The response has no results');
  return {
    correctAnswerCount: readOptionalNumber(summary.correctAnswerCount),
    wrongAnswerCount: readOptionalNumber(summary.wrongAnswerCount),
    credits: readOptionalNumber(summary.credits),
    accuracy: readOptionalNumber(summary.accuracy),
    /** Only for a contest. */
    roundSummary: readRecords(optional(summary).roundSummary),
  } as const;
}

/** A URL that can differ by language. */
export interface LocalLink {
  readonly plain: string;
  readonly translations: LocalText;
}

/**
 * Reads a pair of fields: for "videoLink", the plain URL from `videoLink` and the translated ones
 * from `videoLink_with_language`.
 */
const readLink = (links: UnknownRecord, name: string): LocalLink => ({
  plain: readText(links[name]),
  translations: readLocalText(optional(links)[`${name}_with_language`]),
});

/**
 * Looks for exactly this language, without the fallback to another one that `contentIn` has. An
 * empty translation still wins over the plain link, because `??` replaces only null and undefined.
 */
export const linkIn = ({ plain, translations }: LocalLink, language: number) =>
  translations[language] ?? plain;

/** A quiz explains the answer in a text, a contest in a video. */
export function readSolution(record: UnknownRecord) {
  // The same field is read in two ways: as a record for a contest's video links, and below as text
  // for a quiz's explanation.
  const links = readRecord(record.solution);
  return {
    ...readLiveQuestion(record),
    solution: readPart(optional(record).solution_with_language, record.solution),
    correctAnswer: readAnswer(record.correctAnswer),
    video: readLink(links, 'videoLink'),
    thumbnail: readLink(links, 'videoThumbnailLink'),
    isSaved: readFlag(optional(record).is_saved),
  } as const;
}

export type QuizSolution = ReturnType<typeof readSolution>;

export interface UserAnswer {
  readonly isCorrect: boolean;
  readonly answer: readonly string[];
}

/** By question uid; a missed question has no entry. */
export type UserAnswers = Readonly<Record<string, UserAnswer | undefined>>;

/**
 * A question that the server lists gets an entry even if its details are incomplete, so an entry
 * doesn't prove that `answer` is filled.
 */
export const readUserAnswers = (response: unknown): UserAnswers =>
  Object.fromEntries(
    Object.entries(readRecord(response)).map(([uid, value]) => {
      const { isCorrect, answer } = readRecord(value);
      return [uid, { isCorrect: readFlag(isCorrect), answer: readAnswer(answer) }];
    }),
  );

export function readEndedQuiz(response: unknown) {
  const details = readRecord(response);
  const own = readRecord(details.user_summary);
  const [correct, answered] = [
    readOptionalNumber(own.totalCorrectSubmissions),
    readOptionalNumber(own.totalSubmissions),
  ];
  // `wrong` is derived: 10 submissions with 7 correct give 3. If either figure is missing it stays
  // undefined, not 0. Of 12 questions, the 2 left unanswered count as neither correct nor wrong.
  return {
    avatar: readText(own.avatar),
    rank: readOptionalNumber(own.rank),
    score: readOptionalNumber(own.score),
    correct,
    wrong: correct === undefined || answered === undefined ? undefined : answered - correct,
    credits: readOptionalNumber(own.credits),
    questions: readOptionalNumber(details.total_questions),
    learners: readOptionalNumber(details.total_learners),
    leaderboard: readLeaders(details.leaderboard),
  } as const;
}

export interface NextQuiz {
  readonly code: string;
  /** On the server's clock. */
  readonly startTime: number;
  readonly topic: string;
  readonly questions?: number;
  readonly secondsPerQuestion?: number;
}

/** Null if no quiz is scheduled, or none with a time. */
export function readNextQuiz(response: unknown): NextQuiz | null {
  const quiz = readRecord(response);
  const startTime = readNumber(quiz.start_time);
  // A start time of 0 means that there is none; the quiz is then treated as not scheduled, even if
  // the server calls it available.
  if (!readFlag(quiz.is_available) || !startTime) return null;
  return {
    code: readText(quiz.code),
    startTime,
    topic: readText(readRecord(quiz.topology).title),
    questions: readOptionalNumber(quiz.no_of_questions),
    secondsPerQuestion: readOptionalNumber(quiz.duration),
  };
}
