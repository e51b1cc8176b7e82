export const FONTS = {
  AVERTA_FONT_BOLD: 'Averta-Bold',
  AVERTA_FONT_SEMI_BOLD: 'Averta-Semibold',
  AVERTA_FONT_NORMAL: 'Averta-Regular',
  H1_FONT: 'Averta-Bold',
  H2_FONT: 'Averta-Bold',
  H3_FONT: 'Averta-Bold',
  HEADING_APPBAR_FONT: 'Averta-Bold',
  ICON_FONT: 'MaterialIcons-Regular',
  KV_ICON_FONT: 'Kovani-Icons',
} as const;

/** Kinds of feed items, as the servers number them. */
export const STORY_TYPES = {
  STORY_TYPE_TEXT_ONLY: 0,
  STORY_TYPE_POST: 1,
  STORY_TYPE_COURSE: 4,
  STORY_TYPE_LESSON: 5,
  STORY_TYPE_LIVE: 6,
  STORY_TYPE_QUIZ: 7,
  STORY_TYPE_LIST: 8,
  STORY_TYPE_NEW_USER: 10,
  STORY_TYPE_POLL: 13,
  STORY_TYPE_DOCUMENT: 17,
  STORY_TYPE_LIVE_CLASS_RESCHEDULE: 18,
  STORY_TYPE_LIVE_CLASS_POLL_LEADERBOARD: 19,
  STORY_TYPE_PRACTICE: 20,
  STORY_TYPE_COURSE_EDIT: 21,
} as const;

/** Download states of lessons, as the host app numbers them. */
export const DOWNLOAD_STATES = {
  DOWNLOADING: 1,
  DOWNLOADED: 2,
  QUEUED: 3,
  GETTING_CANCELLED: 4,
  DOWNLOAD_FAILED: 5,
  NOT_DOWNLOADED: 6,
} as const;

const RUPEE_SYMBOL = '₹';
const BRAZIL_CURRENCY_SYMBOL = 'R$';

/** Codes that the servers, the host app and the features share. */
export const CODES = {
  STORY_TYPES,
  ...STORY_TYPES,
  DOWNLOAD_STATES,
  ...DOWNLOAD_STATES,
  SUBSCRIPTION_VALID: 1,
  SUBSCRIPTION_EXPIRED: 2,
  DOWNLOADS_EXPIRED: 3,
  QUIZ: 1,
  TEST: 2,
  QUIZ_GAMIFICATION_USER_TYPE_LEARNER: 1,
  QUIZ_GAMIFICATION_USER_TYPE_HOST: 2,
  QUIZ_GAMIFICATION_USER_TYPE_LEARNER_AND_HOST: 3,
  QUIZ_GAMIFICATION_ANSWER_CORRECT: 'correct',
  QUIZ_GAMIFICATION_ANSWER_WRONG: 'wrong',
  QUIZ_GAMIFICATION_ANSWER_MISSING: 'missing',
  QUIZ_GAMIFICATION_ANSWER_DEFAULT: 'default',
  QUIZ_GAMIFICATION_ID_LIMIT: 6,
  QUIZ_SECTION_STATUS_FINISHED: 'Finished',
  QUIZ_SECTION_STATUS_ONGOING: 'Ongoing',
  QUIZ_SECTION_STATUS_REMAINING: 'Remaining',
  PRACTICE_QUESTION_SINGLE_ANSWER: 1,
  PRACTICE_QUESTION_MULTIPLE_ANSWER: 2,
  PRACTICE_QUESTION_INPUT_ANSWER: 3,
  CAROUSEL_ITEM_TYPE: 'carousel_feed',
  CAROUSEL_BANNER_TYPE_GENERIC: 0,
  CAROUSEL_BANNER_TYPE_STERLAS: 1,
  CAROUSEL_BANNER_TYPE_LESSON: 2,
  CAROUSEL_BANNER_TYPE_TEST_SERIES: 3,
  CAROUSEL_BANNER_TYPE_RENEWAL: 4,
  CAROUSEL_BANNER_TYPE_VANTOR: 5,
  DEFAULT_LANGUAGE_ID: -1,
  ALL_LANGUAGE_ID: 0,
  ENGLISH_LANGUAGE_ID: 1,
  /** The field under which a server object carries its label in the app context. */
  DEFAULT_DATA_KEY: 'dataKey',
  FEATURE_D7_TOOLTIP_TIMER_IN_SEC: 10,
  FEATURE_D7_TOOLTIP_QUESTION_TIMER_IN_SEC: 4,
  COURSE_UPDATES_PDF_FILE_TYPE: '.pdf',
  COURSE_UPDATES_PGN_FILE_TYPE: '.pgn',
  RUPEE_SYMBOL,
  BRAZIL_CURRENCY_SYMBOL,
  CURRENCY_TO_SYMBOL_MAP: { INR: RUPEE_SYMBOL, BRL: BRAZIL_CURRENCY_SYMBOL },
  /** A text that holds this marker is drawn with an icon of the app's own font in its place. */
  ICON_BOUNDARY: '__ICON__',
} as const;

/** Fixed texts that menus and library tabs share; menus also tell their choices apart by them. */
export const TEXTS = {
  ADD_TO_LIST: 'Add to list',
  MANAGE_DOWNLOAD: 'Manage download',
  SHARE: 'Share',
  DELETE_DOWNLOAD: 'Delete Download',
  REMOVE: 'Remove',
  RETRY_DOWNLOAD: 'Retry download',
  REMOVE_FROM_LIST: 'Remove from list',
  REMOVE_FROM_LIBRARY: 'Remove from Library',
  LISTS: 'Lists',
  COURSES: 'Courses',
  LESSONS: 'Lessons',
  DOWNLOADS: 'Downloads',
  ACTIVITY: 'History',
  LIVE_CLASS_MARK_COMPLETED: 'Mark as completed',
  LIVE_CLASS_GOTO_COURSE: 'Go to course page',
  GO_TO_COURSE_MENU_ITEM: 'Go to course',
  GO_TO_TEST_SERIES_MENU_ITEM: 'Go to test series',
  OLD_TITLE: 'OLD TITLE',
  NEW_TITLE: 'NEW TITLE',
} as const;
