const QuestionCategory = { PRIMARY_DETAILS: 1, ALTERNATE_NUMBER: 2, COMMON: 3, GOAL_SPECIFIC: 4 } as const;

const QuestionType = { TEXT: 1, NUMERIC_STRING: 2, MCQ_SINGLE: 3 } as const;

const TalkState = { SHOW: 0, NO_SHOW: 2 } as const;

/** The routes on which a sales sheet may open by itself. */
const RoutesWithTalkToKovaniBS: ReadonlySet<string> = new Set([
  'ZelraUnsubscribedHome',
  'SyllabusTopicGroup',
  'SyllabusTopicScreen',
  'SyllabusTopicDetails',
  'ZelraSubscriptionCourseUnenrolledScreen',
  'ZelraEducatorProfile',
]);

export const TALK_TO_KOVANI_CONSTANTS = {
  QuestionCategory,
  QuestionType,
  TalkState,
  RoutesWithTalkToKovaniBS,
} as const;
