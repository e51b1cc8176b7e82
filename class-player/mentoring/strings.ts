/**
 * Holds the English texts of mentoring sessions in three constant tables: one for sessions in
 * general, one for free trials and one for sales calls. Entries are plain strings, except the two
 * that depend on a count. Those are functions, and they share this helper, which uses the singular
 * for exactly 1, so 0 gives "0 sessions".
 */
const sessions = (count: number) => (count === 1 ? '1 session' : `${count} sessions`);

/**
 * `as const` makes the entries read-only and keeps their exact texts as types, so a misspelt key
 * fails to compile. The entries under `DIALOGS` share the same three keys, so the same code can
 * show any of them.
 */
export const LIVE_MENTORING_STRINGS = {
  JOINING: 'Joining your session',
  WAITING_FOR_MENTOR: 'Waiting for your mentor to join',
  SESSION_ENDED: 'Your session has ended',
  SESSION_CANCELLED: 'Sorry, your mentor couldn’t join',
  REFUND_UNCONFIRMED: 'Your refund isn’t confirmed yet',
  SESSION_REFUNDED_DEFAULT: 'This session has been refunded',
  // A count of 2 gives "2 sessions refunded". The default text above names no count.
  SESSION_REFUNDED: (count: number) => `${sessions(count)} refunded`,
  // A count of 1 gives "You have 1 session left".
  SESSION_REMAINING: (count: number) => `You have ${sessions(count)} left`,
  INFO_BANNER_STATUS: {
    WAITING_FOR_MENTOR: 'Waiting for your mentor',
    RECONNECTING: 'Reconnecting',
    LOADING_SLIDES: 'Loading slides',
  },
  DIALOGS: {
    TRY_AGAIN_DIALOG: {
      TITLE: 'Couldn’t join the session',
      DESCRIPTION: 'Something went wrong while connecting you.',
      BUTTON_TEXT: 'Retry',
    },
    NO_INTERNET_DIALOG: {
      TITLE: 'You are offline',
      DESCRIPTION: 'Check your connection to return to the session.',
      BUTTON_TEXT: 'Retry',
    },
    OTHER_DEVICE_DIALOG: {
      TITLE: 'You joined on another device',
      DESCRIPTION: 'A session can run on one device at a time.',
      BUTTON_TEXT: 'Continue here',
    },
    MICROPHONE_DIALOG: {
      TITLE: 'Your microphone is off',
      DESCRIPTION: 'The session starts once you allow microphone access.',
      BUTTON_TEXT: 'Allow microphone',
    },
  },
  LEAVE_DIALOG: {
    TITLE: 'End this session?',
    DESCRIPTION: 'You won’t be able to join it again.',
    DESCRIPTION_PAID: 'It counts as used, and you won’t be able to join it again.',
    DESCRIPTION_WAITING: 'Your mentor may join any moment. You won’t be able to return.',
    DESCRIPTION_SALES: 'This ends the call with your counsellor.',
    STAY_BUTTON: 'Stay',
    END_BUTTON: 'End session',
  },
  LEAVE_QMV_FREE_TRIAL_DIALOG: {
    TITLE: 'Leaving already?',
    DESCRIPTION_WITH_FREE_TRIAL: 'Both end this session. To stay, tap outside.',
    DESCRIPTION_WITHOUT_FREE_TRIAL: 'Starting your free trial ends this session. To stay, tap outside.',
    NEW_SESSION_BUTTON: 'Book a session',
    FREE_TRIAL_BUTTON: 'Start free trial',
  },
} as const;

/**
 * The two outcomes have the same keys, so a view can pick one of them and read it without further
 * cases.
 */
export const QMV_FREE_TRIAL_MESSAGES = {
  WAITING_FOR_MENTOR: 'Your mentor will join shortly',
  CLASS_COMPLETED: {
    TITLE: 'Thanks for joining',
    DESCRIPTION: 'Your free trial is ready to start',
    BUTTON_TEXT: 'Start free trial',
  },
  CLASS_DIDNT_CONNECT: {
    TITLE: 'We couldn’t connect you',
    DESCRIPTION: 'Pick another time that suits you',
    BUTTON_TEXT: 'Book a session',
  },
} as const;

/**
 * The calling card and the connected card read their texts here by key, so a key can only be
 * renamed together with its uses.
 */
export const QMV_FOR_SALES_STRINGS = {
  EXPERT_COUNCELLER: 'Expert counsellor',
  CONNECTING: 'Connecting…',
  CONNECTED: 'Connected',
  SESSION_ENDED: 'Your call has ended',
} as const;
