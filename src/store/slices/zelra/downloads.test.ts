import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as zelra from '.';
import type { CourseLesson } from './lessons';

const { DOWNLOADED, DOWNLOADING, NOT_DOWNLOADED, QUEUED } = DOWNLOAD_STATES;
const { uid } = fixtures.runningCourse;

function openCourse() {
  const { store, service } = createTestStore();
  const schedule = () => zelra.selectLessons(store.getState(), uid);
  return {
    dispatch: store.dispatch,
    service,
    course: () => zelra.selectCourse(store.getState(), uid),
    lessons: () => schedule()?.all ?? schedule()?.results ?? [],
    weeks: () => schedule()?.weekWise ?? [],
    items: () => zelra.selectCourseItems(store.getState(), uid),
  };
}

const lessonEntry = (lessonUid: unknown, rank: number) => ({
  object: { uid: lessonUid, name: `Lesson ${rank}`, download_state: DOWNLOADED, live_class: { rank } },
});

it('merges a course’s lessons with their downloads, whichever loads first', async () => {
  const { dispatch, lessons, weeks } = openCourse();
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  const third = lessons()[2]?.properties.uid;
  const statesOf = (items: readonly CourseLesson[]) =>
    items.map((item) => item.download_state === DOWNLOADED);
  const onlyThird = lessons().map((_, index) => index === 2);

  dispatch(zelra.getDownloadedLessonsForCourse([lessonEntry(third, 1)], uid));
  expect(statesOf(lessons())).toEqual(onlyThird);
  expect(statesOf(weeks().flatMap((week) => week.lessons))).toEqual(onlyThird);
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  expect(statesOf(lessons())).toEqual(onlyThird);

  const before = weeks().at(-1);
  dispatch(zelra.getDownloadedLessonsForCourse([], uid));
  expect(statesOf(lessons())).not.toContain(true);
  expect(weeks().at(-1)).toBe(before);
});

it('counts a step once that comes twice', () => {
  const { dispatch, course } = openCourse();
  dispatch(zelra.getDownloadedLessonsForCourse([], uid));
  dispatch(zelra.getSpecificDownloadCourse([{ object: { uid } }], uid));
  for (const progress of [0, 50])
    dispatch(zelra.updateZelraLessonDownloadStatus(uid, 'LESSON', QUEUED, NOT_DOWNLOADED, progress));
  expect(course()).toMatchObject({ downloadedCount: 1, lessons_queued: 1 });
});

it('reads a download’s state next to the lesson or course, or inside it', () => {
  const { dispatch, course, lessons } = openCourse();
  const object = { uid: 'LESSON', name: 'Lesson' };
  const counts = { lessons_downloaded: 2, downloadedCount: 3 };
  for (const [entry, download] of [
    [
      { download_state: QUEUED, object },
      { ...counts, object: { uid } },
    ],
    [{ object: { ...object, download_state: QUEUED } }, { object: { uid, ...counts } }],
  ]) {
    dispatch(zelra.getDownloadedLessonsForCourse([entry], uid));
    dispatch(zelra.getSpecificDownloadCourse([download], uid));
    expect(lessons()).toMatchObject([{ download_state: QUEUED }]);
    expect(course()).toMatchObject(counts);
    dispatch(zelra.getSpecificDownloadCourse([], uid));
  }
});

it('shows a downloaded course offline, and the server’s data once online', async () => {
  const { dispatch, service, course, lessons, items } = openCourse();
  dispatch(zelra.getDownloadedLessonsForCourse([lessonEntry('SECOND', 2), lessonEntry('FIRST', 1)], uid));
  dispatch(zelra.getSpecificDownloadCourse([{ downloadedCount: 2, object: { uid, name: 'Motion' } }], uid));

  service.faults.add({ response: 'lost' });
  const load = () =>
    Promise.all([
      dispatch(zelra.fetchProgrammeDetails(uid)),
      dispatch(zelra.fetchLessonsV3(uid)),
      dispatch(zelra.zelraCourseItems.load(uid)),
    ]);
  await load();
  expect(course()).toMatchObject({ name: 'Motion', downloadedCount: 2, isEnrolled: true });
  const uids = (rows: readonly CourseLesson[]) => rows.map(({ properties }) => properties.uid);
  expect(uids(lessons())).toEqual(['FIRST', 'SECOND']);
  expect(uids(items())).toEqual(['FIRST', 'SECOND']);

  service.faults.clear();
  await load();
  expect(course()).toMatchObject({ name: fixtures.runningCourse.name, downloadedCount: 2 });
  expect(uids(lessons())).not.toContain('FIRST');
  expect(uids(items())).not.toContain('FIRST');
});

it('updates with a lesson’s download, but not for every small step', async () => {
  const { dispatch, course, lessons } = openCourse();
  await dispatch(zelra.fetchProgrammeDetails(uid));
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  const lessonUid = String(lessons()[0]?.properties.uid);
  const step = (from: number, to: number, progress?: number) =>
    dispatch(zelra.updateZelraLessonDownloadStatus(uid, lessonUid, to, from, progress));

  step(NOT_DOWNLOADED, QUEUED, 0);
  expect(course()).toMatchObject({ lessons_queued: 1, downloadedCount: 1 });
  step(QUEUED, DOWNLOADING, 0);
  const shown = new Set();
  for (let progress = 1; progress < 90; progress++) {
    step(DOWNLOADING, DOWNLOADING, progress);
    shown.add(lessons());
  }
  expect(shown.size).toBeLessThan(20);
  expect(lessons()[0]).toMatchObject({ download_state: DOWNLOADING, downloadProgress: 85 });
  step(DOWNLOADING, QUEUED);
  expect(lessons()[0]).toMatchObject({ downloadProgress: 85 });
  step(QUEUED, DOWNLOADED, 100);
  expect(lessons()[0]).toMatchObject({ download_state: DOWNLOADED, downloadProgress: 100 });
  expect(course()).toMatchObject({ lessons_queued: 0, lessons_downloaded: 1, downloadedCount: 1 });
  step(DOWNLOADED, NOT_DOWNLOADED);
  expect(lessons()[0]?.download_state).toBeUndefined();
  expect(course()).toMatchObject({ lessons_downloaded: 0, downloadedCount: 0 });
});
