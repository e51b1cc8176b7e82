/**
 * Publish and subscribe between features that must not import each other. Events are not buffered: one
 * published without subscribers is lost.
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

/** Every event and its arguments. An event must be listed here before it can be published or subscribed to. */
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
  [EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK]: [callback: (variation: string) => void];
  [EVENT_BUS_OFFLINE_ONLINE_SWITCH]: [isOffline: boolean];
  [EVENT_BUS_HIDE_OFFLINE_SNACKBAR]: [hide: true];
  [EVENT_BUS_SHOW_JSON_MODAL]: [content: { readonly title: string; readonly json: unknown }];
  [EVENT_BUS_FOLLOW_USER]: [userName: string];
  [EVENT_BUS_UNFOLLOW_USER]: [userName: string];
  [EVENT_BUS_LIST_SAVE]: [listUid: string];
  [EVENT_BUS_COURSE_ENROLL]: [courseUid: string, isEnrolled: boolean, responseTime: number];
  [EVENT_BUS_REFRESH_ZELRA_HOME]: [flag: boolean];
  /** The code is empty once it is removed. */
  [EVENT_BUS_REFERRAL_APPLIED]: [planUid: string, code: string];
  [EVENT_BUS_COUNTRY_CODE_CHANGE]: [
    country: { readonly code: string; readonly flag_icon_url: string; readonly phone_code: string },
  ];
  [EVENT_BUS_BOT_SCREEN_OPEN]: [open: true];
  [EVENT_COURSE_FEEDBACK_UPDATE]: [firstName: string];
  [EVENT_SHOW_PDF_DOWNLOAD]: [url: string];
  [EVENT_REFRESH_SUBJECTIVE_DATA]: [testUid: string];
  [EVENT_BUS_TAB_CHANGE_FREE]: [tabIndex: number];
  [EVENT_BUS_TAB_CHANGE_ZELRA]: [tabIndex: number];
  [EVENT_BUS_ONBOARDING_COMPLETED]: [flag: boolean];
  [EVENT_REFRESH_BOOKING_CONFIRMATION_BS]: [value: unknown];
  [EVENT_BUS_DRAWER_MENU_TAPPED]: [];
  [EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE]: [];
  [EVENT_BUS_CHANGE_DRAWER_MENU_TO_DEFAULT]: [];
  [EVENT_BUS_FOLLOW_USER_PROFILE_SCREEN]: [];
  [EVENT_BUS_CHECK_FOR_VERIFICATION]: [];
  [EVENT_BUS_TOPOLOGY_STATS_UPDATED]: [];
  [EVENT_SYLLABUS_TAB_CLICKED]: [];
  [EVENT_BUS_COURSE_UNENROLL]: [];
  [EVENT_BUS_SORVEX_SELECTION]: [];
  [EVENT_BUS_SHOW_CALLBACK_BOTTOMSHEET]: [];
  [EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED]: [];
  [EVENT_BUS_REFRESH_SAVED_LESSONS_LIST]: [];
  [EVENT_BUS_REFRESH_SAVED_TESTS_LIST]: [];
  [EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST]: [];
  [EVENT_BUS_REFRESH_SAVED_STATS]: [];
  [EVENT_BUS_SEND_STATS_UPDATED]: [];
  [EVENT_HIDE_PDF_DOWNLOAD]: [];
  [EVENT_BUS_UPDATE_SIMILAR_EDUCATORS]: [];
  [EVENT_BUS_UPDATE_LESSONS_DOWNLOAD_STATES]: [];
  [EVENT_BUS_REFRESH_QUIZ]: [];
  [EVENT_BUS_REFRESH_PRACTICE_SCREEN]: [];
  [EVENT_BUS_REFRESH_COURSE_PAGE_LESSONS]: [];
  [EVENT_SET_ACCESS_CONTROL]: [];
  [EVENT_LIVE_CLASS_BACK]: [];
}

type EventName = keyof EventValues;

type Subscriber = (values: unknown[]) => void;

const subscribers = new Map<EventName, Set<Subscriber>>();

export const eventBus = {
  /** Callbacks run in the order of subscription. */
  subscribe<Name extends EventName>(name: Name, callback: (...values: EventValues[Name]) => void) {
    // The cast is safe: only `publish` calls subscribers, and it is typed by the same event name.
    const subscriber: Subscriber = (values) => callback(...(values as EventValues[Name]));
    const listeners = subscribers.get(name) ?? new Set();
    subscribers.set(name, listeners.add(subscriber));
    return { remove: () => void listeners.delete(subscriber) };
  },

  /** Synchronous; a callback that throws stops the rest. */
  publish<Name extends EventName>(name: Name, ...values: EventValues[Name]): void {
    const listeners = subscribers.get(name);
    if (!listeners) return;
    for (const subscriber of [...listeners]) {
      if (listeners.has(subscriber)) subscriber(values);
    }
  },
};
