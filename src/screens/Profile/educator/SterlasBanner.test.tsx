/*
 * Checks the banner's texts and its enrol button against a fixed clock. The table feeds course
 * records through the bannerContent functions without rendering anything, and the last test
 * renders the banner and clicks the button as a guest.
 */
import Programme from '@kovani/app/models/course/Programme';
import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { bannerButton, bannerStatus, bannerTitle } from './bannerContent';
import { SterlasBanner } from './SterlasBanner';

// Expected texts such as "11:45 am" depend on both the time zone and the current time, so both are
// pinned. Only `Date` is faked; timers keep running for real.
beforeEach(() => {
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: new Date('2024-03-10T12:00:00Z'), toFake: ['Date'] });
});

const started = { name: 'Algebra', starts_at: '2024-03-01T10:00:00Z' };
/**
 * The rank of 4 is what appears as "Test 4" in the table; the row without a rank expects just
 * "Test".
 */
const session = (type: string, name: string, properties: object = {}) => ({
  type,
  rank: 4,
  name,
  properties: { name, ...properties },
});
/**
 * Went live 15 minutes before the pinned time.
 */
const liveClass = session('post', 'Sets', { live_at: '2024-03-10T11:45:00Z' });
/**
 * 4800 seconds are 80 minutes, hence "1 hr 20 mins". The item rank of 3 gives "Lesson 3" in spite
 * of the session's rank of 4.
 */
const lastClass = session('post', 'Groups', { video_duration: 4800, content_type_item_rank: 3 });

// The "last class" row also has a next session but isn't live, which shows that the previous
// session then wins. In the last row the course ended 2 days and 2 hours before the pinned time,
// giving "2 days ago".
it.each([
  [
    'a live class',
    { ...started, is_live_now: true, next_session: liveClass },
    'Sets',
    'Started at 11:45 am',
    'Watch now',
  ],
  [
    'a live test',
    { ...started, is_live_now: true, next_session: session('quiz', 'Mock 1') },
    'Mock 1',
    '',
    'Begin test',
  ],
  [
    'a last class',
    { ...started, next_session: liveClass, previous_session: lastClass },
    'Groups',
    'Lesson 3  •  1 hr 20 mins',
    'Watch now',
  ],
  [
    'a last test',
    { ...started, previous_session: session('quiz', 'Mock 1') },
    'Mock 1',
    'Test 4   •  Missed',
    'Begin test',
  ],
  [
    'a last test of unknown number',
    { ...started, previous_session: { type: 'quiz', name: 'Mock 1' } },
    'Mock 1',
    'Test   •  Missed',
    'Begin test',
  ],
  [
    'nothing yet',
    { ...started, starts_at: '2024-03-12T10:00:00Z' },
    'Algebra',
    'Starts on 12 Mar, 10:00 am',
    'Enroll',
  ],
  ['nothing left', { ...started, ends_at: '2024-03-08T10:00:00Z' }, 'Algebra', '2 days ago', 'Enroll'],
])('shows a course with %s', (_name, record, title, status, button) => {
  const course = new Programme(record);
  expect([bannerTitle(course), bannerStatus(course), bannerButton(course, true).text]).toEqual([
    title,
    status,
    button,
  ]);
});

const course = new Programme(started);

// The guest is also marked as subscribed, so the test proves that the login check comes before
// enrolment.
it('sends guests to the login', () => {
  const [gotoLogin, enrol] = [vi.fn(), vi.fn()];
  render(
    <SterlasBanner
      isSubscribed
      isUserAnonymous
      course={course}
      gotoLogin={gotoLogin}
      onPressEnroll={enrol}
    />,
  );
  fireEvent.click(screen.getByText('Enroll'));
  expect(gotoLogin).toHaveBeenCalledWith('Sterlas Banner');
  expect(enrol).not.toHaveBeenCalled();
});
