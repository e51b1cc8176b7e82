import { expectCardUpdates, expectThemeSwitch } from '@kovani/sample/expectCardUpdates';
import { sample } from '@kovani/sample/kit/sampleModels';
import { fireEvent, render, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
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

const nothing = () => {};
const picture = 'https://kovani.example/new.png';

const course = (changes: object) =>
  sample.course(0, { is_saved: false, bookmarked: false, progress: null, ...changes });
const programme = (changes: object) =>
  sample.programme('CRS0000001', { is_enrolled: false, previous_session: null, ...changes });

const ofCourse = [
  { name: 'Algebra' },
  { thumbnail: picture },
  { language_display: 'Tamil' },
  { concept_topology: null },
  { author: { first_name: 'Asha' } },
  { total_time: 100 },
  { avg_rating: 1.2 },
  { view_count: 7 },
  { last_item_added_at: '2020-01-01' },
  { is_saved: true },
  { item_count: 4, lessons_downloaded: 4, downloadedCount: 4 },
];
const ofProgramme = [
  { name: 'Algebra' },
  { cover_photo_v1: picture },
  { authors: [{ uid: 'A', first_name: 'Asha' }], author: { uid: 'A', first_name: 'Asha' } },
  { starts_at: '2020-01-01', ends_at: '2020-02-01', is_live_now: false },
];

const recording = {
  name: 'Friction',
  state: 20,
  seconds_before_live: 0,
  video_url: 'video',
  video_duration: 60,
};

const unseen = { bookmarked: false, watch_info: null };

/** Each card, with changes to its server record that must cause a visible update. */
const CARDS: readonly (readonly [string, (changes: object) => ReactElement, readonly object[]])[] = [
  [
    'CourseCard',
    (changes) => (
      <CourseCard isNewCourseCard showTopologySaveButton isDownloadCourseCard course={course(changes)} />
    ),
    [...ofCourse, { progress: { percentage: 40 } }],
  ],
  [
    'KvLessonItemCard',
    (changes) => (
      <KvLessonItemCard
        isNewLessonCard
        shouldRenderDate
        lesson={sample.lesson(0, { ...unseen, ...changes })}
      />
    ),
    [
      { title: 'Algebra' },
      { language: 'Tamil' },
      { collection: null },
      { author: { first_name: 'Asha' } },
      { video: { thumbnail: picture } },
      { video: { play_count: 7 } },
      { video: { duration: 100 } },
      { bookmarked: true },
      { download_state: T.DOWNLOADED },
      { watch_info: { updated_at: 1_000_000 } },
    ],
  ],
  [
    'GoalCourseCard',
    (changes) => <GoalCourseCard showDownloadButton style={{ width: 256 }} course={course(changes)} />,
    ofCourse,
  ],
  [
    'ZelraCourseRowCard',
    (changes) => <ZelraCourseRowCard course={programme(changes)} />,
    [
      ...ofProgramme.slice(0, 3),
      { is_open: false },
      { is_enrolled: true },
      { tag: { label: { text: '2 days left' }, message: { text: 'Hurry' } } },
    ],
  ],
  [
    'ZelraProgrammeCardV2',
    (changes) => <ZelraProgrammeCardV2 isSubscribed course={programme(changes)} onPressEnroll={nothing} />,
    [...ofProgramme, { is_enrolled: true }, { is_special: true }, { topic_groups: [] }],
  ],
  [
    'FeedListCard',
    (changes) => <FeedListCard list={sample.list(0, { is_saved: false, bookmarked: false, ...changes })} />,
    [
      { name: 'Algebra' },
      { courses_count: 1 },
      { language_display: 'Tamil' },
      { goal: null },
      { is_saved: true },
    ],
  ],
  [
    'ZelraCourseItemCard',
    (changes) => (
      <ZelraCourseItemCard
        isEnrolled
        isSubscribed
        zelraUser
        isBatchCourse
        lesson={{ type: 'post', rank: 1, properties: recording, ...changes }}
      />
    ),
    [
      { rank: 2 },
      { is_saved: true },
      { download_state: T.DOWNLOADING, downloadProgress: 10 },
      { download_state: T.DOWNLOADING, downloadProgress: 20 },
      { properties: { ...recording, name: 'Gravity' } },
      { properties: { ...recording, watch_time: 30 } },
      { properties: { ...recording, has_watched: true } },
      { properties: { ...recording, author: { first_name: 'Asha' } } },
      { properties: { ...recording, video_url: null } },
      { value: { live_class: { practice_dpp: { status: 0 } } } },
    ],
  ],
  [
    'EducatorCard',
    (changes) => <EducatorCard showStats user={sample.educator(0, changes)} />,
    [
      { first_name: 'Asha' },
      { bio: 'New' },
      { is_following: true },
      { avg_rating: 1.2 },
      { live_minutes: 60 },
    ],
  ],
];

it.each(CARDS)('%s re-renders for every change of a displayed field', (_name, draw, changes) => {
  expectCardUpdates(draw, changes);
});

it.each(CARDS)('%s re-renders when the theme changes', (_name, draw) => {
  expectThemeSwitch(draw);
});

it("passes the latest course to callbacks, though a card doesn't re-render for fields it doesn't show", () => {
  const open = vi.fn();
  const { container, rerender } = render(<CourseCard course={course({ name: 'Algebra' })} onPress={open} />);
  const title = screen.getByText('Algebra');
  title.textContent = 'Drawn once';
  const newest = course({ name: 'Algebra', posts: [{ uid: 'POST1' }] });
  rerender(<CourseCard course={newest} onPress={open} />);
  expect(container.textContent).toContain('Drawn once');
  fireEvent.click(title);
  expect(open).toHaveBeenCalledExactlyOnceWith(newest);
});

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
  fireEvent.click(await screen.findByText('Share'));
  expect(owner.onBookmarkPress).toHaveBeenCalledExactlyOnceWith(shown, 4);
  expect(owner.onDownloadPress).toHaveBeenCalledExactlyOnceWith(shown);
  expect(owner.onShare).toHaveBeenCalledExactlyOnceWith(shown);
  expect(owner.onPress).not.toHaveBeenCalled();
});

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
  fireEvent.click(screen.getByLabelText('Locked'));
  expect(enrol).not.toHaveBeenCalled();
  rerender(card(true));
  fireEvent.click(screen.getByLabelText('Enroll'));
  fireEvent.click(screen.getByText('Algebra'));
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
  render(<ZelraCourseRowCard course={shown} />);
  screen.getByText(text);
});
