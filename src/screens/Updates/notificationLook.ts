/*
 * Decides how a notification looks: its avatar, badge and ring colour, the label of its button,
 * and the heading above it in a list. The choices depend on the type and, for tests, quizzes and
 * live classes, on whether the event is still to come, running or over. The functions are pure and
 * work from lookup tables, so a further reminder type needs only an entry in the reminders table.
 */
import type { NotificationRecord } from '@kovani/app/store/slices/updates';

/** The known types; the server may send others. */
export const NotificationTypes = {
  WELCOME_MESSAGE: 'WelcomeMessage',
  TEST_RESULTS_READY: 'TestResultsReady',
  LIVE_CLASS_RESCHEDULED: 'LiveClassRescheduled',
  TEST_REMINDER: 'TestReminder',
  QUIZ_REMINDER: 'QuizReminder',
  LIVE_CLASS_REMINDER: 'LiveClassReminder',
  DAILY_DIGEST: 'DailyDigest',
  NEW_COURSES_THIS_WEEK: 'NewCoursesThisWeek',
  NEW_COURSES_BY_EDUCATORS: 'NewCoursesByEducators',
} as const;

export const NotificationContentStates = {
  NOT_STARTED: 'not_started',
  STARTED: 'started',
  ENDED: 'ended',
} as const;

interface Reminder {
  /** The word used in image file names. */
  readonly word: string;
  readonly liveColor: string;
  readonly action: string;
}

/**
 * Maps are used for the lookups since the type comes from the server: on a plain object, a type
 * such as "constructor" would find an inherited property.
 */
const reminders = new Map<string, Reminder>([
  [NotificationTypes.TEST_REMINDER, { word: 'test', liveColor: '#2D81F7', action: 'Start' }],
  [NotificationTypes.QUIZ_REMINDER, { word: 'quiz', liveColor: '#FFAD3B', action: 'Start' }],
  [NotificationTypes.LIVE_CLASS_REMINDER, { word: 'class', liveColor: '#EB5757', action: 'Watch' }],
]);

const badges = new Map<string, string>([
  [NotificationTypes.TEST_RESULTS_READY, 'n-test-results-ready.png'],
  [NotificationTypes.LIVE_CLASS_RESCHEDULED, 'n-class-rescheduled.png'],
  ['RecommendedCourse', 'n-recommended.png'],
  [NotificationTypes.DAILY_DIGEST, 'n-daily-digest.png'],
  [NotificationTypes.NEW_COURSES_THIS_WEEK, 'n-new.png'],
  [NotificationTypes.NEW_COURSES_BY_EDUCATORS, 'n-new.png'],
]);

const withView = new Set<string>([
  NotificationTypes.TEST_RESULTS_READY,
  NotificationTypes.NEW_COURSES_THIS_WEEK,
  NotificationTypes.NEW_COURSES_BY_EDUCATORS,
]);

interface NotificationPicture {
  /** URLs or image server names; an empty avatar is not rendered. */
  readonly avatar: string;
  readonly badge?: string;
  /** The colour of the ring around the avatar while the subject is live. */
  readonly liveColor?: string;
}

export function pictureOf({ type, det }: NotificationRecord): NotificationPicture {
  if (type === NotificationTypes.WELCOME_MESSAGE) return { avatar: 'n-kovani-welcome.png' };
  const reminder = reminders.get(type);
  // Other types prefer the image and badge sent by the server. Because of ||, empty strings fall
  // through to the built-in choice, and a type without an entry ends up with no badge.
  if (!reminder) return { avatar: det.image || avatarOf(type, det), badge: det.badge || badges.get(type) };
  const { word, liveColor } = reminder;
  const avatar = det.educator_avatar;
  // Only a started reminder gets a ring colour. A running class yields n-class-live.png with
  // #EB5757.
  if (det.state === NotificationContentStates.STARTED) {
    return { avatar, badge: `n-${word}-live.png`, liveColor };
  }
  // Whatever is neither started nor still to come counts as missed, including an absent state. An
  // ended test yields n-test-missed.png.
  const isToCome = det.state === NotificationContentStates.NOT_STARTED;
  return { avatar, badge: `n-${word}-${isToCome ? 'reminder' : 'missed'}.png` };
}

function avatarOf(type: string, det: NotificationRecord['det']): string {
  switch (type) {
    case NotificationTypes.LIVE_CLASS_RESCHEDULED:
    case NotificationTypes.NEW_COURSES_BY_EDUCATORS:
      return det.educator_avatar;
    case NotificationTypes.DAILY_DIGEST:
      return det.user_avatar;
    default:
      return 'n-kovani-default.png';
  }
}

/** Empty if the notification has no button. */
export function buttonLabel({ type, det }: NotificationRecord): string {
  // These types always say "View", even if the server sends a text for the button.
  if (withView.has(type)) return 'View';
  const isToCome = det.state === NotificationContentStates.NOT_STARTED;
  // A reminder still to come uses the server's text, such as "Prepare", since there is nothing to
  // start or watch yet. Once its state is another one, the table's word wins, so an ended test
  // shows "Start".
  return (!isToCome && reminders.get(type)?.action) || det.primary_button.text;
}

/** The heading above a notification of a list. */
export function groupTitle(notifications: readonly NotificationRecord[], index: number): string | undefined {
  // The optional access makes a place outside the list count as not new.
  const isNew = (place: number) => notifications[place]?.section === 'new';
  // "New" appears only at the very top. New entries further down get no heading of their own.
  if (isNew(index)) return index === 0 ? 'New' : undefined;
  // "Earlier" marks the first entry and each one that directly follows a new one, so "old new old"
  // has it twice.
  return index === 0 || isNew(index - 1) ? 'Earlier' : undefined;
}
