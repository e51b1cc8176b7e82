/*
 * Pairs contest events with the fields that belong to them and prepares some of the input, namely
 * the fields of a raw contest record and the join delay. The field lists build on one another,
 * from learner to contest and from there to question, finished and results, so a field added to a
 * base list reaches every event built on it. The key map gives each field its property key and
 * also defines the type of the data that callers pass. On the way out, sendSegmentEvent fills in
 * the class, the applied credit and the invite code.
 */
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readRecord } from '@kovani/platform/read';
import type { EventFields } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { eventTableSender } from './eventTableSender';

/**
 * These names are also the keys of the field table below, so a new event needs a row there as well
 * as a constant here. The compiler won't notice a missing row, because sendSegmentEvent accepts
 * any string as the name.
 */
export const EVENT_VANTOR_SECTION_CLICKED = 'Vantor - Vantor Section Clicked';
export const EVENT_VANTOR_LEARN_MORE = 'Vantor - Product Learn More';
export const EVENT_VANTOR_ENROLLED = 'Vantor - Enrolled';
export const EVENT_VANTOR_STARTED = 'Vantor - Started';
export const EVENT_VANTOR_FINISHED = 'Vantor - Finished';
export const EVENT_VANTOR_DETAILS_VIEW = 'Vantor - Detail Viewed';
export const EVENT_VANTOR_SHARED = 'Vantor - Shared';
export const EVENT_VANTOR_SOLUTION_VIEWED = 'Vantor - Solution Viewed';
export const EVENT_VANTOR_VIDEO_PLAYED = 'Vantor - Solution Video Played';
export const EVENT_VANTOR_SOLUTION_FEEDBACK = 'Vantor - Solution Feedback Submitted';
export const EVENT_VANTOR_SOLUTION_FEEDBACK_CHOICES = 'Vantor - Solution Feedback Choices Submitted';
export const EVENT_VANTOR_LEADERBOARD = 'Vantor - Leaderboard Viewed';
export const EVENT_VANTOR_GET_MORE_CREDIT = 'Vantor - Get More Credits Clicked';
export const EVENT_VANTOR_PAST_CLICKED = 'Vantor - Past Vantor Report';
export const EVENT_VANTOR_PERFORMANCE_SHARE = 'Vantor - Performance Report Shared';
export const EVENT_VANTOR_QUESTION_REPORTED = 'Vantor - Question Reported';
export const EVENT_VANTOR_EXIT_REQUESTED = 'Vantor - Exit Requested';
export const EVENT_VANTOR_EXIT_CONFIRMED = 'Vantor - Exit Confirmed';

/** Where the learner enrolled, and how the learner asked to leave. */
export const LAST_PRIMARY_SOURCE_ENROLLED = {
  contestResults: 'Vantor Finish Screen',
  contestScreen: 'Vantor Screen',
} as const;
export const LAST_PRIMARY_SOURCE_EXIT_VANTOR = {
  exitButton: 'Exit Vantor CTA',
  backButton: 'Back Button',
} as const;

/**
 * The values are unknown because nothing here checks them. They are passed on as they come, and
 * only quiz_details is opened, for its duration.
 */
interface ContestRecord {
  readonly uid?: unknown;
  readonly name?: unknown;
  readonly starts_at?: unknown;
  readonly quiz_details?: unknown;
}

/**
 * A new field starts here: this makes ContestData accept it, and the lists below decide which
 * events it belongs to.
 */
const keys = {
  goalUid: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  vantorUserLevel: KEYS.VANTOR_USER_LEVEL_SG,
  vantorUserState: KEYS.VANTOR_USER_STATE_SG,
  vantorClass: KEYS.VANTOR_CLASS_SG,
  vantorTitle: KEYS.VANTOR_TITLE_SG,
  vantorStartDate: KEYS.VANTOR_START_DATE_SG,
  vantorUid: KEYS.VANTOR_UID_SG,
  vantorDuration: KEYS.VANTOR_DURATION_SG,
  joinDelay: KEYS.VANTOR_JOIN_DELAY_SG,
  isResumed: KEYS.VANTOR_IS_RESUMED_SG,
  correctAnswerCount: KEYS.VANTOR_NUMBER_OF_CORRECT_ANSWER_SG,
  vantorParticipants: KEYS.VANTOR_PARTICIPANTS_SG,
  vantorRating: KEYS.VANTOR_RATING_SG,
  vantorRank: KEYS.VANTOR_RANK_SG,
  vantorCreditApplied: KEYS.VANTOR_CREDIT_APPLIED_SG,
  vantorInviteCode: KEYS.VANTOR_INVITE_CODE_SG,
  lastPrimarySourceSection: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
  questionUid: KEYS.VANTOR_QUESTION_ID_SG,
  questionReportReason: KEYS.VANTOR_QUESTION_REPORT_REASON,
  solutionFeedBack: KEYS.SOLUTION_FEEDBACK_SG,
  solutionFeedBackChoices: KEYS.SOLUTION_FEEDBACK_CHOICES_SG,
};

/**
 * Each field is optional and of unknown type, so the compiler doesn't report a field that an event
 * lists but the caller leaves out.
 */
export type ContestData = EventFields<typeof keys>;

/**
 * Part of every row in the table below. The const assertion keeps the literal field names; without
 * it the list would widen to plain strings that can't be matched to the key map.
 */
const learner = ['goalUid', 'goalName', 'vantorUserLevel', 'vantorUserState', 'vantorClass'] as const;
const contest = [...learner, 'vantorTitle', 'vantorStartDate', 'vantorUid', 'vantorDuration'] as const;
const question = [...contest, 'questionUid', 'vantorParticipants'] as const;
const finished = [...contest, 'correctAnswerCount', 'vantorParticipants'] as const;
/**
 * Comes to fourteen fields: nine from contest, two added by finished and three added here.
 */
const results = [...finished, 'vantorRating', 'vantorRank', 'lastPrimarySourceSection'] as const;

/**
 * Rows that need extra fields spread a base list into a new array, so the shared lists stay
 * unchanged. The applied credit and the invite code are listed for the enrolment event only.
 */
const sendContestEvent = eventTableSender(keys, {
  [EVENT_VANTOR_SECTION_CLICKED]: learner,
  [EVENT_VANTOR_LEARN_MORE]: learner,
  [EVENT_VANTOR_DETAILS_VIEW]: contest,
  [EVENT_VANTOR_SHARED]: contest,
  [EVENT_VANTOR_GET_MORE_CREDIT]: contest,
  [EVENT_VANTOR_PAST_CLICKED]: contest,
  [EVENT_VANTOR_EXIT_CONFIRMED]: contest,
  [EVENT_VANTOR_EXIT_REQUESTED]: [...contest, 'lastPrimarySourceSection'],
  [EVENT_VANTOR_ENROLLED]: [
    ...contest,
    'vantorCreditApplied',
    'vantorInviteCode',
    'lastPrimarySourceSection',
  ],
  [EVENT_VANTOR_STARTED]: [...contest, 'joinDelay', 'isResumed'],
  [EVENT_VANTOR_FINISHED]: finished,
  [EVENT_VANTOR_LEADERBOARD]: results,
  [EVENT_VANTOR_PERFORMANCE_SHARE]: results,
  [EVENT_VANTOR_SOLUTION_VIEWED]: [...contest, 'vantorParticipants', 'lastPrimarySourceSection'],
  [EVENT_VANTOR_VIDEO_PLAYED]: question,
  [EVENT_VANTOR_QUESTION_REPORTED]: [...question, 'questionReportReason'],
  [EVENT_VANTOR_SOLUTION_FEEDBACK]: [...question, 'solutionFeedBack'],
  [EVENT_VANTOR_SOLUTION_FEEDBACK_CHOICES]: [...question, 'solutionFeedBackChoices'],
});

export const vantorAnalytics = {
  // The defaults follow the spread so that they replace what the data holds. The class uses ||, so
  // an empty string also becomes the default value. The credit uses ??, so only null and undefined
  // become 0, and an absent invite code becomes an explicit null.
  sendSegmentEvent: (data: ContestData, name: string): void =>
    sendContestEvent(name, {
      ...data,
      vantorClass: data.vantorClass || DEFAULT_EVENT_VALUE,
      vantorCreditApplied: data.vantorCreditApplied ?? 0,
      vantorInviteCode: data.vantorInviteCode ?? null,
    }),

  /** Takes a raw contest record. */
  getEventDataFromUpcomingCard: ({ uid, name, starts_at, quiz_details }: ContestRecord) => ({
    vantorUid: uid,
    vantorTitle: name,
    vantorStartDate: starts_at,
    vantorDuration: readRecord(quiz_details).duration,
  }),

  /**
   * How late the learner joins, in milliseconds; 0 before the start. `timeDiffServer` is how far the server's
   * clock is ahead of the device's.
   */
  getContestJoinDelay: (timeDiffServer: number, startTime: unknown): number =>
    Math.max(0, Date.now() + timeDiffServer - DateTimeUtils.getMillisFromIso(startTime)) || 0,
} as const;
