/*
 * Sends the live quiz events, for taking part as well as hosting, through one method that merges
 * several groups of properties. The goal, the syllabus node and the general quiz fields are
 * considered for every event, poll results and creation details only when the caller has them, and
 * the invite and resume fields only for event names listed in a table. The syllabus part is
 * exported because the practice events use it too. The poll's duration is not read but calculated
 * from its times per question.
 */
import { readNumber } from '@kovani/platform/read';
import { type EventFields, eventProperties, filledFields } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';

export { DEFAULT_EVENT_VALUE as NA_VALUE } from '@kovani/app/utils/constants';

export const LIVE_QUIZ_CLICKED = 'Quiz - Live Quiz clicked';
export const LIVE_QUIZ_JOIN_REQUESTED = 'Quiz - Join Quiz Requested';
export const LIVE_QUIZ_JOINED = 'Quiz - Quiz Joined';
export const LIVE_QUIZ_LEARNER_STARTED = 'Quiz - Quiz Started';
export const LIVE_QUIZ_ID_SHARED = 'Quiz - Quiz Id Shared';
export const LIVE_QUIZ_EXIT_REQUESTED = 'Quiz - Exit Quiz Requested';
export const LIVE_QUIZ_EXIT_CLICKED = 'Quiz - Exit Quiz Confirmed';
export const LIVE_QUIZ_VIEW_LEADERBOARD = 'Quiz - Leaderboard Clicked';
export const LIVE_QUIZ_VIEW_SOLUTIONS = 'Quiz - Solutions Viewed';
export const LIVE_QUIZ_SHARE_RESULTS = 'Quiz - Results Shared';
export const LIVE_QUIZ_SEE_ALL_QUIZZES_CLICKED = 'Quiz - See All Quizzes Clicked';
export const LIVE_QUIZ_HOST_QUIZ_REQUESTED = 'Host Quiz - Host A Quiz Requested';
export const LIVE_QUIZ_HOST_QUIZ_CLICKED = 'Host Quiz - Host A Quiz Confirmed';
export const LIVE_QUIZ_STYLLABUS_CHOSEN = 'Host Quiz - Syllabus Chosen';
export const LIVE_QUIZ_CREATED = 'Host Quiz - Quiz Created';
export const LIVE_QUIZ_HOST_STARTED = 'Host Quiz - Quiz Started';

/** The level of a chosen node of the syllabus. */
export const TOPOLOGY_LEVEL_TOPIC = 'Topic Group';
export const TOPOLOGY_LEVEL_SUB_TOPIC = 'Topic';
export const TOPOLOGY_LEVEL_CONCEPTS = 'Concepts';

/** How the learner asked to leave a quiz. */
export const EXIT_QUIZ_REQUEST_CTA = 'Exit Quiz CTA';
export const EXIT_QUIZ_REQUEST_BACK_BUTTON = 'Back Button';

/** Where the learner asked to join a quiz. */
export const JOIN_QUIZ_REQUEST_QUIZ_SCREEN = 'Live Quiz Screen';
export const JOIN_QUIZ_REQUEST_BOTTOM_SHEET = 'Bottom Sheet';
export const JOIN_QUIZ_REQUEST_TEST_SCREEN = 'Test Tab';

export const QUIZ_TYPE_SCHEDULED = 'Scheduled';
export const QUIZ_TYPE_LEARNER_HOSTED = 'Learner Hosted';
export const QUIZ_TYPE_EDUCATOR_HOSTED = 'Educator Hosted';

const goal = { goalId: KEYS.GOAL_ID_SEG, goalName: KEYS.GOAL_NAME_SEG };
const node = {
  uid: KEYS.QUIZ_TOPOLOGY_ID_SEG,
  name: KEYS.QUIZ_TOPOLOGY_NAME_SEG,
  topologyLevel: KEYS.QUIZ_TOPOLOGY_LEVEL_SEG,
};

/**
 * Extended by the data of both quiz and practice events; a null node means that only the goal is
 * reported.
 */
export interface SyllabusChoice extends EventFields<typeof goal> {
  readonly topologyInfo?: EventFields<typeof node> | null;
}

/** The goal, and the selected syllabus node if any. */
export const syllabusProperties = (choice: SyllabusChoice) => ({
  ...eventProperties(choice, goal),
  ...eventProperties(choice.topologyInfo ?? {}, node),
});

const quiz = {
  quizUid: KEYS.QUIZ_UID_SEG,
  quizHostUid: KEYS.QUIZ_HOST_UID_SEG,
  quizType: KEYS.QUIZ_TYPE_SEG,
  practiceType: KEYS.PRACTICE_TYPE,
  lastPrimarySourceSection: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
};

const poll = {
  hostUid: KEYS.QUIZ_HOST_UID_SEG,
  numberOfLearnersJoined: KEYS.QUIZ_PARTICIPANTS_SEG,
  topic: KEYS.QUIZ_TOPIC_SEG,
  numberOfQuestions: KEYS.QUIZ_QUESTIONS_SEG,
  duration: KEYS.QUIZ_DURATION_SEG,
};

/**
 * Shares the keys for topic and number of questions with `poll`.
 */
const hosted = {
  topic: KEYS.QUIZ_TOPIC_SEG,
  subtopic: KEYS.QUIZ_SUB_TOPIC_SEG,
  numberOfQuestions: KEYS.QUIZ_QUESTIONS_SEG,
};

/**
 * These three tables build on each other: an invited event adds the invite code to the educator
 * flag, and a joined event adds the resume flag and the quiz's own code.
 */
const role = { isEducator: KEYS.IS_EDUCATOR_SEG };
const invited = { ...role, fpuInviteCode: KEYS.FPU_INVITE_CODE_SEG };
const joined = { ...invited, isResumed: KEYS.IS_RESUMED_SEG, quizInviteCode: KEYS.QUIZ_INVITE_CODE_SEG };

/**
 * Events that are not listed fall back to `role`, so their invite codes and resume flag are not
 * sent even if the caller supplies them.
 */
const EVENT_KEYS: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  [LIVE_QUIZ_JOIN_REQUESTED]: invited,
  [LIVE_QUIZ_HOST_QUIZ_REQUESTED]: invited,
  [LIVE_QUIZ_HOST_QUIZ_CLICKED]: invited,
  [LIVE_QUIZ_JOINED]: joined,
};

/**
 * Leaves out `duration`, which `sendEvent` derives from the three times below.
 */
interface PollResult extends EventFields<Omit<typeof poll, 'duration'>> {
  readonly timePerQuestion?: unknown;
  readonly timeForAnswerView?: unknown;
  readonly timeForLeaderboardView?: unknown;
}

type QuizData = SyllabusChoice &
  EventFields<typeof quiz & typeof joined> & {
    readonly quizScreenPollData?: PollResult | null;
    readonly createQuizInfo?: EventFields<typeof hosted> | null;
  };

/** In the same unit as the quiz's timestamps; NaN if either is missing. */
function getDuration(result: PollResult): number {
  const { timeForAnswerView, timePerQuestion, timeForLeaderboardView, numberOfQuestions } = result;
  const times = [timeForAnswerView, timePerQuestion, timeForLeaderboardView];
  // NaN as the fallback spreads through the sum and the product, so one missing time makes the
  // whole result NaN instead of a duration that is too short. With times of 5, 30 and 10 and 4
  // questions, the result is 45 * 4 = 180.
  const perQuestion = times.reduce<number>((sum, time) => sum + readNumber(time, Number.NaN), 0);
  return perQuestion * readNumber(numberOfQuestions, Number.NaN);
}

/** Live quiz events, including learner-created quizzes and live practice. */
export const quizAnalytics = {
  getDuration,

  sendEvent(name: string, data: QuizData): void {
    const { quizScreenPollData: result, createQuizInfo } = data;
    // Sets defaults for the event-specific fields only. `??` keeps a false flag, while `||` also
    // turns an empty invite code into null.
    const eventFields = {
      ...data,
      isEducator: data.isEducator ?? undefined,
      isResumed: data.isResumed ?? false,
      fpuInviteCode: data.fpuInviteCode || null,
    };
    // Order matters where tables share a key: the poll's `hostUid` replaces `quizHostUid`, and the
    // topic and question count from `createQuizInfo` replace those of the poll. A duration of NaN
    // is sent as 0, though direct callers of `getDuration` still get NaN.
    sendSegmentEvent(name, {
      ...syllabusProperties(data),
      ...eventProperties(filledFields(data), quiz),
      ...(result && eventProperties({ ...result, duration: getDuration(result) || 0 }, poll)),
      ...eventProperties(createQuizInfo ?? {}, hosted),
      ...eventProperties(eventFields, EVENT_KEYS[name] ?? role),
    });
  },
} as const;
