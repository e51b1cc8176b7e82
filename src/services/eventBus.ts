/**
 * Lets features tell each other that something happened without importing each other. Nothing is kept:
 * an event published while nobody listens is lost.
 */

export const EVENT_BUS_SETUP_TTK = 'event/EVENT_BUS_SETUP_TTK';
export const EVENT_BUS_QMV_BS_TIMEOUT = 'event/EVENT_BUS_QMV_BS_TIMEOUT';
export const EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT = 'event/EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT';
export const EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK =
  'event/EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK';
export const EVENT_BUS_OFFLINE_ONLINE_SWITCH = 'event/EVENT_BUS_OFFLINE_ONLINE_SWITCH';
export const EVENT_BUS_HIDE_OFFLINE_SNACKBAR = 'event/EVENT_BUS_HIDE_OFFLINE_SNACKBAR';
export const EVENT_BUS_DRAWER_MENU_TAPPED = 'event/EVENT_BUS_DRAWER_MENU_TAPPED';
export const EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE = 'event/EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE';
export const EVENT_BUS_CHANGE_DRAWER_MENU_TO_DEFAULT = 'event/EVENT_BUS_CHANGE_DRAWER_MENU_TO_DEFAULT';
export const EVENT_BUS_SHOW_JSON_MODAL = 'event/EVENT_BUS_SHOW_JSON_MODAL_EVENT';
export const EVENT_BUS_FOLLOW_USER = 'event/EVENT_BUS_FOLLOW_USER_EVENT';
export const EVENT_BUS_UNFOLLOW_USER = 'event/EVENT_BUS_UNFOLLOW_USER_EVENT';
export const EVENT_BUS_FOLLOW_USER_PROFILE_SCREEN = 'event/EVENT_BUS_FOLLOW_USER_PROFILE_SCREEN';
export const EVENT_BUS_BOOKMARK_ITEM = 'event/EVENT_BUS_BOOKMARK_ITEM';
export const EVENT_BUS_LIST_SAVE = 'event/EVENT_BUS_LIST_SAVE';
export const EVENT_BUS_TAB_CHANGE_FREE = 'event/EVENT_BUS_TAB_CHANGE_FREE';
export const EVENT_BUS_TAB_CHANGE_ZELRA = 'event/EVENT_BUS_TAB_CHANGE_ZELRA';
export const EVENT_BUS_ONBOARDING_COMPLETED = 'event/EVENT_BUS_ONBOARDING_COMPLETED';
export const EVENT_BUS_CHECK_FOR_VERIFICATION = 'event/EVENT_BUS_CHECK_FOR_VERIFICATION';
export const EVENT_BUS_TOPOLOGY_STATS_UPDATED = 'event/EVENT_BUS_TOPOLOGY_STATS_UPDATED';
export const EVENT_SYLLABUS_TAB_CLICKED = 'event/EVENT_SYLLABUS_TAB_CLICKED';
export const EVENT_BUS_COURSE_ENROLL = 'event/EVENT_BUS_COURSE_ENROLL';
export const EVENT_BUS_COURSE_UNENROLL = 'event/EVENT_BUS_COURSE_UNENROLL';
export const EVENT_BUS_REFRESH_ZELRA_HOME = 'event/EVENT_BUS_REFRESH_ZELRA_HOME';
export const EVENT_BUS_SORVEX_SELECTION = 'event/EVENT_BUS_SORVEX_SELECTION';
export const EVENT_BUS_COUNTRY_CODE_CHANGE = 'event/EVENT_BUS_COUNTRY_CODE_CHANGE';
export const EVENT_BUS_BOT_SCREEN_OPEN = 'event/EVENT_BUS_BOT_SCREEN_OPEN';
export const EVENT_BUS_SHOW_CALLBACK_BOTTOMSHEET = 'event/EVENT_SHOW_CALLBACK_BOTTOMSHEET';
export const EVENT_COURSE_FEEDBACK_UPDATE = 'event/EVENT_BUS_FEED_COURSE_UPDATE';
export const EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED = 'event/EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED';
export const EVENT_BUS_REFRESH_SAVED_LESSONS_LIST = 'event/EVENT_BUS_REFRESH_SAVED_LESSONS_LIST';
export const EVENT_BUS_REFRESH_SAVED_TESTS_LIST = 'event/EVENT_BUS_REFRESH_SAVED_TESTS_LIST';
export const EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST = 'event/EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST';
export const EVENT_BUS_REFRESH_SAVED_STATS = 'event/EVENT_BUS_REFRESH_SAVED_STATS';
export const EVENT_BUS_SEND_STATS_UPDATED = 'event/EVENT_BUS_SEND_STATS_UPDATED';
export const EVENT_SHOW_PDF_DOWNLOAD = 'event/EVENT_SHOW_PDF_DOWNLOAD';
export const EVENT_HIDE_PDF_DOWNLOAD = 'event/EVENT_HIDE_PDF_DOWNLOAD';
export const EVENT_REFRESH_SUBJECTIVE_DATA = 'event/EVENT_REFRESH_SUBJECTIVE_DATA';
export const EVENT_REFRESH_BOOKING_CONFIRMATION_BS = 'event/EVENT_REFRESH_BOOKING_CONFIRMATION_BS';
export const EVENT_BUS_UPDATE_SIMILAR_EDUCATORS = 'event/EVENT_BUS_UPDATE_SIMILAR_EDUCATORS';
export const EVENT_BUS_UPDATE_LESSONS_DOWNLOAD_STATES = 'event/EVENT_BUS_UPDATE_LESSONS_DOWNLOAD_STATES';
export const EVENT_BUS_REFRESH_QUIZ = 'event/EVENT_BUS_REFRESH_QUIZ';
export const EVENT_BUS_REFERRAL_APPLIED = 'event/EVENT_BUS_REFERRAL_APPLIED';
export const EVENT_BUS_REFRESH_PRACTICE_SCREEN = 'event/EVENT_BUS_REFRESH_PRACTICE_SCREEN';
export const EVENT_BUS_REFRESH_COURSE_PAGE_LESSONS = 'event/EVENT_BUS_REFRESH_COURSE_PAGE_LESSONS';
export const EVENT_SET_ACCESS_CONTROL = 'event/EVENT_SET_ACCESS_CONTROL';
export const EVENT_LIVE_CLASS_BACK = 'event/EVENT_LIVE_CLASS_BACK';

/** The values that an event carries. One that is not listed here carries none or values of any kind. */
interface EventValues {
  [EVENT_BUS_SETUP_TTK]: [data: Readonly<Record<string, never>>];
  [EVENT_BUS_QMV_BS_TIMEOUT]: [
    sheet: {
      readonly route: string;
      readonly goalUid?: string;
      readonly goalName?: string;
      readonly timeout?: number;
    },
  ];
  [EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT]: [sheet: { readonly route: string }];
  [EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK]: [answer: (variation: string) => void];
  [EVENT_BUS_OFFLINE_ONLINE_SWITCH]: [isOffline: boolean];
  [EVENT_BUS_HIDE_OFFLINE_SNACKBAR]: [hide: true];
  [EVENT_BUS_SHOW_JSON_MODAL]: [shown: { readonly title: string; readonly json: unknown }];
  [EVENT_BUS_FOLLOW_USER]: [userName: string];
  [EVENT_BUS_UNFOLLOW_USER]: [userName: string];
  [EVENT_BUS_BOOKMARK_ITEM]: [itemUid: string];
  [EVENT_BUS_LIST_SAVE]: [listUid: string, isSaved?: boolean];
  [EVENT_BUS_COURSE_ENROLL]: [courseUid: string, isEnrolled: boolean, responseTime: number];
  [EVENT_BUS_REFRESH_ZELRA_HOME]: [flag: boolean];
  [EVENT_BUS_COUNTRY_CODE_CHANGE]: [
    country: { readonly code: string; readonly flag_icon_url: string; readonly phone_code: string },
  ];
  [EVENT_BUS_BOT_SCREEN_OPEN]: [open: true];
  [EVENT_COURSE_FEEDBACK_UPDATE]: [firstName: string];
  [EVENT_SHOW_PDF_DOWNLOAD]: [address: string];
  [EVENT_REFRESH_SUBJECTIVE_DATA]: [testUid: string];
}

type ValuesOf<Name extends string> = Name extends keyof EventValues ? EventValues[Name] : unknown[];

type Subscriber = (values: unknown[]) => void;

const subscribers = new Map<string, Set<Subscriber>>();

export const eventBus = {
  /** Callbacks run in the order of subscription. */
  subscribe<Name extends string>(name: Name, callback: (...values: ValuesOf<Name>) => void) {
    // Only `publish` calls subscribers, and it takes the same values for the name.
    const subscriber: Subscriber = (values) => callback(...(values as ValuesOf<Name>));
    const ofName = subscribers.get(name) ?? new Set();
    subscribers.set(name, ofName.add(subscriber));
    return { remove: () => void ofName.delete(subscriber) };
  },

  /** Runs every callback before it returns; one that throws stops the rest. */
  publish<Name extends string>(name: Name, ...values: ValuesOf<Name>): void {
    const ofName = subscribers.get(name);
    if (!ofName) return;
    for (const subscriber of [...ofName]) {
      if (ofName.has(subscriber)) subscriber(values);
    }
  },
};
