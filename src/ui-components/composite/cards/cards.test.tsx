/*
 * Renders the cards with sample records and checks what a user would see or trigger: texts,
 * labelled buttons and the arguments of callbacks. The two helpers below fix the learner's own
 * state, such as saved or enrolled, so that a test names only the fields it is about. The cases
 * cover theme changes, updates to a record, the passing of time, missing data and the link between
 * callbacks and visible controls.
 */
import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import { expectThemeSwitch } from '@kovani/sample/expectThemeSwitch';
import { sample } from '@kovani/sample/kit/sampleModels';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { CourseCard } from '../CourseCard/CourseCard';
import { ZelraCourseItemCard } from '../ZelraCourseItemCard/ZelraCourseItemCard';
import { ZelraProgrammeCardV2 } from '../ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { EducatorCard } from './EducatorCard';
import { FeedListCard } from './FeedListCard';
import { GoalCourseCard } from './GoalCourseCard';
import { KvLessonItemCard } from './KvLessonItemCard';
import { ZelraCourseRowCard } from './ZelraCourseRowCard';

/**
 * `changes` comes last and so overrides the defaults. Its keys follow the raw record, such as
 * `is_saved`, and not the model's properties, such as `isSaved`.
 */
const course = (changes: object) =>
  sample.course(0, { is_saved: false, bookmarked: false, progress: null, ...changes });
/**
 * Starts from a learner who isn't enrolled; tests of enrolled learners must say so.
 */
const programme = (changes: object) =>
  sample.programme('CRS0000001', { is_enrolled: false, previous_session: null, ...changes });

// The `key` of each element also fills `$key` in the test's name, so a new card needs one.
it.each([
  <CourseCard
    key="CourseCard"
    isNewCourseCard
    showTopologySaveButton
    isDownloadCourseCard
    course={course({})}
  />,
  <KvLessonItemCard key="KvLessonItemCard" isNewLessonCard shouldRenderDate lesson={sample.lesson(0, {})} />,
  <GoalCourseCard key="GoalCourseCard" showDownloadButton style={{ width: 256 }} course={course({})} />,
  <ZelraCourseRowCard key="ZelraCourseRowCard" course={programme({})} />,
  <ZelraProgrammeCardV2 key="ZelraProgrammeCardV2" isSubscribed course={programme({})} />,
  <FeedListCard key="FeedListCard" list={sample.list(0, {})} />,
  <ZelraCourseItemCard
    key="ZelraCourseItemCard"
    isEnrolled
    isSubscribed
    lesson={{ type: 'post', rank: 1, properties: { name: 'Friction', state: 20, video_url: 'video' } }}
  />,
  <EducatorCard key="EducatorCard" showStats user={sample.educator(0, {})} />,
])('$key re-renders when the theme changes', (card) => expectThemeSwitch(card));

it('re-renders a card only for new content, and passes the latest record to callbacks', () => {
  const open = vi.fn();
  // Each call makes a separate record with its own `dataKey` but the same visible content.
  const load = (dataKey: string, changes: object = {}) =>
    course({ name: 'Algebra', last_item_added_at: '2020-01-01', dataKey, ...changes });
  const { container, rerender } = render(<CourseCard course={load('first')} onPress={() => {}} />);
  const title = screen.getByText('Algebra');
  // Changes the DOM behind React's back. The text survives as long as React neither rewrites nor
  // replaces this node, which makes redrawing detectable.
  title.textContent = 'Drawn once';
  const latest = load('second');
  // Record and callback change together, while the visible content stays the same. The click below
  // must reach the new `open` with `latest`, although the card was drawn for the first record.
  rerender(<CourseCard course={latest} onPress={open} />);
  expect(container.textContent).toContain('Drawn once');
  fireEvent.click(title);
  expect(open).toHaveBeenCalledExactlyOnceWith(latest);
  // The counterpart: a new author is visible content, so this time the card must update.
  rerender(<CourseCard course={load('third', { author: { first_name: 'Asha' } })} onPress={open} />);
  expect(container.textContent).toContain('Asha');
});

it('shows when the next class of a programme starts today, until it does', () => {
  // Months count from 0, so this is 9 March, one minute before midnight. Only the date and
  // intervals are faked; other timers stay real.
  vi.useFakeTimers({ now: new Date(2026, 2, 9, 23, 59), toFake: ['Date', 'setInterval', 'clearInterval'] });
  const live_at = new Date(2026, 2, 10, 9).toISOString();
  const shown = programme({ is_live_now: false, next_session: { type: 'post', properties: { live_at } } });
  render(<ZelraProgrammeCardV2 course={shown} />);
  // Setting the clock fires no timers by itself, so one more second is played for a due interval
  // to run, inside `act` so that React applies the update.
  const isShownAt = (hour: number) => {
    vi.setSystemTime(new Date(2026, 2, 10, hour));
    act(() => void vi.advanceTimersByTime(1000));
    return screen.queryByText('9:00 am') !== null;
  };
  // The order counts, because both steps share one clock and one rendered card. At 1:00 the day
  // has changed and the 9:00 class is today's; at 10:00 it has begun, so its time must be gone.
  expect([1, 10].map(isShownAt)).toEqual([true, false]);
});

it('leaves out counts that the server didn’t send', () => {
  // Built without `sample`, which could supply the very counts that must be missing.
  const bare = new Course({ uid: 'C1', slug: 'algebra', name: 'Algebra' });
  const { container } = render(
    <>
      <CourseCard showThumbnail course={bare} />
      <CourseCard isNewCourseCard showTopologySaveButton onBookmarkPress={() => {}} course={bare} />
      <CourseCard isNewCourseCard isMyLibraryCourseCard course={bare} />
      <GoalCourseCard isFeedCourseCard style={{ width: 256 }} course={bare} />
      <FeedListCard list={new CourseList({ uid: 'L1', name: 'Exam week' })} />
    </>,
  );
  // Three course cards and one goal card show this name; the list has its own.
  expect(screen.getAllByText('Algebra')).toHaveLength(4);
  // Rejects digits, separator dots and a printed `undefined`. The names above therefore must not
  // contain digits; the `uid` values may, as long as no card displays them.
  expect(container.textContent).not.toMatch(/[\d•]|undefined/);
});

// The last expectation matters as much as the others: a tap on a button inside the card must not
// open the course as well.
it('calls the callback for each action on a course', async () => {
  const owner = { onPress: vi.fn(), onBookmarkPress: vi.fn(), onDownloadPress: vi.fn(), onShare: vi.fn() };
  const shown = course({ name: 'Algebra' });
  const card = (
    <CourseCard
      {...owner}
      isNewCourseCard
      showTopologySaveButton
      isDownloadCourseCard
      showMenu
      options={[T.SHARE, T.REMOVE]}
      course={shown}
    />
  );
  render(card);
  fireEvent.click(screen.getByLabelText('Save'));
  fireEvent.click(screen.getByLabelText('Download'));
  fireEvent.click(screen.getByLabelText('More options'));
  // The menu's items may appear with a delay, hence `findByText` instead of `getByText`.
  fireEvent.click(await screen.findByText('Share'));
  expect(owner.onBookmarkPress).toHaveBeenCalledExactlyOnceWith(shown, 4);
  expect(owner.onDownloadPress).toHaveBeenCalledExactlyOnceWith(shown);
  expect(owner.onShare).toHaveBeenCalledExactlyOnceWith(shown);
  expect(owner.onPress).not.toHaveBeenCalled();
});

// No save or download callback is passed and no `ItemActionsContext` provider surrounds the cards,
// so the flags alone must not produce a button.
it('shows only the buttons and menu choices that do something', async () => {
  const menu = { showMenu: true, options: [T.SHARE, T.REMOVE] } as const;
  const cards = (
    <>
      <CourseCard isNewCourseCard showTopologySaveButton isDownloadCourseCard course={course({})} {...menu} />
      <CourseCard showThumbnail showSaveButton course={course({})} />
      <KvLessonItemCard isNewLessonCard lesson={sample.lesson(0, {})} {...menu} />
      <GoalCourseCard showDownloadButton style={{ width: 256 }} course={course({})} />
      <FeedListCard list={sample.list(0, {})} />
      <EducatorCard user={sample.educator(0, {})} />
    </>
  );
  render(cards);
  expect(screen.queryAllByRole('button')).toEqual([]);
  // Added beside the first group, which stays in the document. The lookup of "More options" works
  // because no card there has such a button; with two matches it would throw.
  render(<CourseCard course={course({})} {...menu} onShare={() => {}} />);
  fireEvent.click(screen.getByLabelText('More options'));
  await screen.findByText('Share');
  // Means something only after the wait for "Share" has shown that the menu is open.
  expect(screen.queryByText('Remove')).toBeNull();
});

// With a `distKey`, a tap on the title goes to `gotoCourse` and not to `onPress`.
it('opens the course itself while a lesson plays inline', () => {
  const [play, open] = [vi.fn(), vi.fn()];
  render(
    <CourseCard
      showThumbnail
      distKey="KEY"
      course={course({ name: 'Algebra' })}
      onPress={play}
      gotoCourse={open}
    />,
  );
  fireEvent.click(screen.getByText('Algebra'));
  expect(open).toHaveBeenCalledOnce();
  expect(play).not.toHaveBeenCalled();
});

it('reports taps on each part of a programme with its own key', () => {
  const [report, enrol, openTopic] = [vi.fn(), vi.fn(), vi.fn()];
  const shown = programme({ name: 'Algebra' });
  const card = (isSubscribed: boolean) => (
    <ZelraProgrammeCardV2
      course={shown}
      isSubscribed={isSubscribed}
      onPressEnroll={enrol}
      onPressTopicName={openTopic}
      uiKey="course"
      eventData="key"
      eventRedirection={report}
    />
  );
  const { rerender } = render(card(false));
  // A locked button still reports the tap but doesn't enrol. That is why `course_enroll` appears
  // twice in the list below while `enrol` is called once.
  fireEvent.click(screen.getByLabelText('Locked'));
  expect(enrol).not.toHaveBeenCalled();
  rerender(card(true));
  fireEvent.click(screen.getByLabelText('Enroll'));
  fireEvent.click(screen.getByText('Algebra'));
  // The card shows topic titles in capitals, so the lookup has to convert them too.
  fireEvent.click(screen.getByText(shown.topicGroups[0]?.title.toUpperCase() ?? ''));
  expect(enrol).toHaveBeenCalledExactlyOnceWith(shown, shown.topicGroups[0]);
  expect(openTopic).toHaveBeenCalledExactlyOnceWith(shown.topicGroups[0]);
  expect(report.mock.calls.map(([uiKey]) => uiKey)).toEqual([
    'course_enroll',
    'course_enroll',
    'course_card',
    'course_topic',
  ]);
});

// Each row changes an enrolled course with a coming class. "Completed" has to remove `next_class`,
// since a class to come has priority over the end. The last row keeps the class but drops the
// enrolment, so the closing date appears instead. Times carry no offset and are expected back as
// the same clock time: `23:30` becomes `11:30 pm`.
it.each([
  ['before the next class', {}, 'Next class on 14 Mar, 9:25 am'],
  ['while a class runs', { is_live_now: true }, 'Live now'],
  ['after its end', { next_class: null, is_open: false, ends_at: '2020-02-01' }, 'Completed'],
  [
    'that others can still join',
    {
      is_enrolled: false,
      is_open: true,
      application_closes_at: '2030-03-10T23:30',
      ends_at: '2030-05-01T18:00',
    },
    'Apply by 10 Mar, 11:30 pm',
  ],
])('shows in the row of a course %s: %s', (_when, changes, text) => {
  const shown = programme({
    is_enrolled: true,
    is_live_now: false,
    starts_at: '2030-03-01T18:00',
    next_class: { live_at: '2030-03-14T09:25' },
    ...changes,
  });
  // The lookup after this is the assertion: `getByText` throws unless exactly one element has the
  // text.
  render(<ZelraCourseRowCard course={shown} />);
  screen.getByText(text);
});
