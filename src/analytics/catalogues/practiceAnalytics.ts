/*
 * Sends every practice event through one method that assembles the properties from several key
 * tables. The syllabus part comes from the quiz events, so both features report the goal and the
 * chosen node alike. The tables differ in how they treat unset values: some fields are left out
 * when falsy, some are sent even as 0 or false, and the start and count groups are filled with
 * defaults. Only the start group depends on the event name; the rest depends on which data the
 * caller supplies.
 */
import { type EventFields, eventProperties, filledFields } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { type EventProperties, sendSegmentEvent } from '../transports';
import { type SyllabusChoice, syllabusProperties } from './quizAnalytics';

export { DEFAULT_EVENT_VALUE as NA_VALUE } from '@kovani/app/utils/constants';

export const PRACTICE_SECTION_CLICKED = 'Practice - Practice Section Clicked';
export const PRACTICE_SYLLABLUS_CHOSEN = 'Practice - Syllabus Chosen';
/**
 * Also compared in `sendEvent`, where this name alone adds the start properties.
 */
export const PRACTICE_STARTED = 'Practice - Practice Started';
export const PRACTICE_FINISHED = 'Practice - Practice Finished';
export const PRACTICE_SUMMARY_VIEWED = 'Practice - Summary Viewed';
export const PRACTICE_STREAK = 'Practice - Streak';
export const PRACTICE_QUESTION_REVIEW_SUBMIT = 'Practice - Question Review Submitted';
export const PRACTICE_QUESTION_REVIEW_REASON_SUBMIT = 'Practice - Question Review Reason Submitted';
export const PRACTICE_QUESTION_SKIP_REASON = 'Practice - Question Skip Reason';
export const PRACTICE_EXAM_PAPERS_CLICKED = 'Practice - Exam Papers Clicked';
export const PRACTICE_SETTINGS_CLICKED = 'Practice - Settings Clicked';
export const PRACTICE_MORE_CLICKED = 'Practice - Practice More Clicked';
export const PRACTICE_FEEDBACK_SUBMITTED = 'Practice - Feedback Submitted';
export const PRACTICE_FEEDBACK_OPTIONS_SUBMITTED = 'Practice - Feedback Options Submitted';
export const PRACTICE_SET_REMINDER_CLICKED = 'DPP - Set Reminder Clicked';
export const PRACTICE_SET_REMINDER_VIEWED = 'DPP - Set Reminder Viewed';
export const PRACTICE_REMOVE_REMINDER_CLICKED = 'DPP - Remove DPP Clicked';
export const PRACTICE_EDIT_REMINDER_CLICKED = 'DPP - Edit Reminder Clicked';

/** The learner's feedback on a session or question. */
export const PRACTICE_QUESTION_LIKED = 'Liked';
export const PRACTICE_QUESTION_DISLIKED = 'Disliked';

/**
 * Three of these values equal source sections below, but the one for incorrect questions differs
 * from `PRACTICE_INCORRECT_QUESTION_MENU`, so the two groups are not interchangeable.
 */
export const TAB_SECTION_FULL_SYLLABUS = 'Full Syllabus';
export const TAB_SECTION_TOPIC = 'Topic';
export const TAB_SECTION_PYQ = 'PYQ';
export const TAB_SECTION_INCORRECT_QUESTION = 'Incorrect Questions';

/** Source sections: where a session began, and how it ended. */
export const PRACTICE_FULL_SYLLABUS = 'Full Syllabus';
export const PRACTICE_TOPIC = 'Topic';
export const PRACTICE_PYQ = 'PYQ';
export const PRACTICE_INCORRECT_QUESTION_MENU = 'Incorrect Questions Menu';
export const PRACTICE_INCORRECT_QUESTION_SESSION_END = 'Restarted Incorrect Questions';
export const PRACTICE_RECOMMENDATION_CARD = 'Recommendation Card';
export const PRACTICE_DEEPLINK = 'Deeplink';
export const PRACTICE_NOW = 'Practise Now';
export const PRACTICE_LATER = 'Practise Later';
export const PRACTICE_DONE = 'Done';
export const PRACTICE_USER_ENDED = 'User Ended';
export const PRACTICE_SESSION_FINISHED = 'Session Finished';

export const PRACTICE_TYPE_PRACTICE = 'Practice';
export const PRACTICE_TYPE_DPP = 'Educator Led Practice';
export const PRACTICE_TYPE_LIVE_PRACTICE = 'Live Practice';

/** Always sent with a start event, even if unset. */
const start = {
  isResumed: KEYS.IS_RESUMED_SEG,
  topicUid: KEYS.TOPIC_UID_SEG,
  questionCount: KEYS.PRACTICE_QUESTIONS_SEG,
};
/**
 * Lies beneath the caller's filled fields: a start with only topicUid 't1' yields isResumed false,
 * topicUid 't1' and questionCount null.
 */
const NOT_CHOSEN = { isResumed: false, topicUid: null, questionCount: null };

/** Sent with the number of questions that the learner saw. */
const counts = {
  questionViewed: KEYS.NUM_QUESTIONS_VIEWED_SEG,
  noOfSkippedQuestions: KEYS.NUM_QUESTIONS_SKIPPED_SEG,
  noOfCorrectQuestions: KEYS.NUM_CORRECT_QUESTIONS_SEG,
  noOfIncorrectQuestions: KEYS.NUM_INCORRECT_QUESTIONS_SEG,
};

/** Sent only when truthy. */
const filled = {
  topicUid: KEYS.TOPIC_UID_SEG,
  questionCount: KEYS.PRACTICE_QUESTIONS_SEG,
  questionUid: KEYS.QUESTION_UID_SEG,
  skipReason: KEYS.QUESTION_SKIP_REASON_SEG,
  practiceQuestionReview: KEYS.PRACTICE_QUESTION_REVIEW_SEG,
  practiceQuestionReviewReason: KEYS.PRACTICE_QUESTION_REVIEW_REASON_SEG,
  language: KEYS.LANGUAGE_SEG,
  tabSectionName: KEYS.TAB_SECTION_NAME_SEG,
  lpss: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
  lps: KEYS.LAST_PRIMARY_SOURCE_SEG,
  isPersonalised: KEYS.IS_PERSONALISED_CARD,
  practiceReview: KEYS.PRACTICE_REVIEW,
  practiceComment: KEYS.PRACTICE_REVIEW_COMMENT,
  sessionType: KEYS.SESSION_TYPE,
  practiceType: KEYS.PRACTICE_TYPE,
};

/** Sent whenever defined, including 0 and false. */
const known = {
  userCurrentStreak: KEYS.CURRENT_USER_STREAK_SEG,
  avgTimePerQues: KEYS.ANSWER_AVERAGE_TIME_SEG,
  screenTime: KEYS.PRACTICE_SUMMARY_SCREENTIME_SEG,
  isReattempted: KEYS.IS_REATTEMPTED,
  isCompleted: KEYS.IS_COMPLETED,
};

const examPaper = { examName: KEYS.EXAM_NAME_SEG, examYear: KEYS.EXAM_TIMELINE_SEG };

/**
 * Goal and syllabus fields sit at the top level beside the practice fields, so one flat object
 * feeds all the key tables.
 */
type PracticeData = SyllabusChoice &
  EventFields<typeof start & typeof counts & typeof filled> & {
    /**
     * Narrower than the other fields, because 0 and false are real values here and are read from
     * `data` directly, not from the filled copy.
     */
    readonly [Field in keyof typeof known]?: number | boolean;
  } & {
    /**
     * Null or undefined adds no exam properties.
     */
    readonly pyqInfo?: EventFields<typeof examPaper> | null;
    /** The selected feedback options, already keyed by property key. */
    readonly practiceFeedbackOptions?: EventProperties | null;
  };

export const practiceAnalytics = {
  sendEvent(name: string, data: PracticeData): void {
    // The copy without unset values. Tables that must tell 0 or false from a missing value have to
    // read `data` instead.
    const said = filledFields(data);
    // Later spreads win where keys coincide, so the feedback options, which come last, can replace
    // any property above them. A false or nullish operand spreads to nothing, which is how the
    // optional groups drop out. The counts need a truthy `questionViewed`: with 10 viewed and 7
    // correct, the skipped and incorrect counts are sent as 0, but with 0 viewed none of the four
    // is sent.
    sendSegmentEvent(name, {
      ...syllabusProperties(data),
      ...(name === PRACTICE_STARTED && eventProperties({ ...NOT_CHOSEN, ...said }, start)),
      ...(data.questionViewed ? eventProperties(said, counts, 0) : {}),
      ...eventProperties(said, filled),
      ...eventProperties(data, known),
      ...eventProperties(data.pyqInfo ?? {}, examPaper),
      ...data.practiceFeedbackOptions,
    });
  },
} as const;
