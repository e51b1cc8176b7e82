/*
 * Checks the pictures, button labels and group headings chosen for notifications. Each record
 * passes through readNotification first, so the functions see the same completed fields as in the
 * app, such as an empty avatar where the input has none.
 */
import { readNotification } from '@kovani/app/store/slices/updates';
import { expect, it } from 'vitest';
import { buttonLabel, groupTitle, pictureOf } from './notificationLook';

const people = { educator_avatar: 'educator', user_avatar: 'learner' };
/**
 * The image and badge are set here to show that reminders and the welcome message ignore them.
 */
const live = { state: 'started', ...people, image: 'image', badge: 'badge' };

// The type "constructor" checks that a name found on every plain object is still treated as
// unknown. Its missing badge passes because toEqual ignores undefined properties.
it.each([
  ['WelcomeMessage', live, { avatar: 'n-kovani-welcome.png' }, ''],
  [
    'LiveClassReminder',
    live,
    { avatar: 'educator', badge: 'n-class-live.png', liveColor: '#EB5757' },
    'Watch',
  ],
  ['TestReminder', { ...live, state: 'ended' }, { avatar: 'educator', badge: 'n-test-missed.png' }, 'Start'],
  [
    'QuizReminder',
    { ...people, state: 'not_started', primary_button: { text: 'Prepare' } },
    { avatar: 'educator', badge: 'n-quiz-reminder.png' },
    'Prepare',
  ],
  ['NewCoursesByEducators', people, { avatar: 'educator', badge: 'n-new.png' }, 'View'],
  ['DailyDigest', people, { avatar: 'learner', badge: 'n-daily-digest.png' }, ''],
  ['DailyDigest', {}, { avatar: '', badge: 'n-daily-digest.png' }, ''],
  ['TestResultsReady', { image: 'image', badge: 'badge' }, { avatar: 'image', badge: 'badge' }, 'View'],
  ['constructor', people, { avatar: 'n-kovani-default.png' }, ''],
])('shows %s with %j', (type, det, picture, label) => {
  const notification = readNotification({ type, det });
  expect(pictureOf(notification)).toEqual(picture);
  expect(buttonLabel(notification)).toBe(label);
});

// Undefined stands for a notification without a heading.
it.each([
  ['new new old old', ['New', undefined, 'Earlier', undefined]],
  ['old new old', ['Earlier', undefined, 'Earlier']],
])('sets headings in %s', (sections, headings) => {
  const list = sections.split(' ').map((section) => readNotification({ section }));
  expect(list.map((_, index) => groupTitle(list, index))).toEqual(headings);
});
