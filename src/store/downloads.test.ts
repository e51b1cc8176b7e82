import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readRecord, readRecords } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectList } from './lists/paginatorState';
import * as zelra from './slices/zelra';
import { FETCH_LESSONS_V1_SUCCESS } from './slices/zelra/actionTypes';

const { DOWNLOADED, DOWNLOADING, NOT_DOWNLOADED, QUEUED } = DOWNLOAD_STATES;
const { uid } = landmarks.runningCourse;

function openCourse() {
  const { store, service } = createTestStore();
  const state = () => store.getState().zelra;
  return {
    dispatch: store.dispatch,
    service,
    course: () => state().data[uid],
    lessons: () => state().lessons[uid]?.all ?? state().lessons[uid]?.results ?? [],
    weeks: () => state().lessons[uid]?.weekWise ?? [],
    items: () => selectList(store.getState(), 'zelraCourseItems', uid),
  };
}

const lessonEntry = (lessonUid: unknown, rank: number) => ({
  object: { uid: lessonUid, download_state: DOWNLOADED, live_class: { rank } },
});

it('marks a course’s lessons with their downloads, whichever comes first', async () => {
  const { dispatch, lessons, weeks } = openCourse();
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  const third = lessons()[2]?.properties.uid;
  const statesOf = (items: readonly object[]) =>
    readRecords(items).map((item) => item.download_state === DOWNLOADED);
  const onlyThird = lessons().map((_, index) => index === 2);

  dispatch(zelra.getDownloadedLessonsForCourse([lessonEntry(third, 1)], uid));
  expect(statesOf(lessons())).toEqual(onlyThird);
  expect(statesOf(weeks().flatMap((week) => week.lessons))).toEqual(onlyThird);
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  expect(statesOf(lessons())).toEqual(onlyThird);
  const next = { type: FETCH_LESSONS_V1_SUCCESS, uid, result: { next_session: lessons()[2] } };
  expect(dispatch(next).result).toMatchObject({ next_session: [{ download_state: DOWNLOADED }] });

  const before = weeks().at(-1);
  dispatch(zelra.getDownloadedLessonsForCourse([], uid));
  expect(lessons().every((lesson) => lesson.download_state === NOT_DOWNLOADED)).toBe(true);
  expect(weeks().at(-1)).toBe(before);
});

it('shows a downloaded course without a network, and the server’s as soon as there is one', async () => {
  const { dispatch, service, course, lessons, items } = openCourse();
  dispatch(zelra.getDownloadedLessonsForCourse([lessonEntry('SECOND', 2), lessonEntry('FIRST', 1)], uid));
  const entry = { object: { uid, name: 'Motion', downloadedCount: 2, programme: { is_enrolled: true } } };
  dispatch(zelra.getSpecificDownloadCourse([entry], uid));

  service.faults.add({ answer: 'lost' });
  const load = () =>
    Promise.all([
      dispatch(zelra.fetchProgrammeDetails(uid)),
      dispatch(zelra.fetchLessonsV3(uid)),
      dispatch(zelra.getCourseItems(uid)),
    ]);
  await load();
  expect(course()).toMatchObject({ name: 'Motion', downloadedCount: 2, isEnrolled: true });
  const uids = (rows: readonly unknown[]) =>
    readRecords(rows).map(({ properties }) => readRecord(properties).uid);
  expect(uids(lessons())).toEqual(['FIRST', 'SECOND']);
  expect(uids(items().results)).toEqual(['FIRST', 'SECOND']);

  service.faults.clear();
  await load();
  expect(course()).toMatchObject({ name: landmarks.runningCourse.name, downloadedCount: 2 });
  expect(uids(lessons())).not.toContain('FIRST');
  expect(uids(items().results)).not.toContain('FIRST');
});

it('follows a lesson’s download, but not each of its many steps', async () => {
  const { dispatch, course, lessons } = openCourse();
  await dispatch(zelra.fetchProgrammeDetails(uid));
  await dispatch(zelra.fetchLessonsWithoutPagination(uid));
  const lessonUid = String(lessons()[0]?.properties.uid);
  const step = (from: number, to: number, progress?: number) =>
    dispatch(zelra.updateZelraLessonDownloadStatus(uid, lessonUid, to, from, progress));

  step(NOT_DOWNLOADED, QUEUED, 0);
  expect(course()).toMatchObject({ lessons_queued: 1, downloadedCount: 1 });
  step(QUEUED, DOWNLOADING, 0);
  for (let progress = 1; progress < 90; progress++) step(DOWNLOADING, DOWNLOADING, progress);
  expect(lessons()[0]).toMatchObject({ download_state: DOWNLOADING, downloadProgress: 1 });
  step(DOWNLOADING, QUEUED);
  step(QUEUED, DOWNLOADING);
  expect(lessons()[0]).toMatchObject({ downloadProgress: 1 });
  step(DOWNLOADING, DOWNLOADED, 100);
  expect(lessons()[0]).toMatchObject({ download_state: DOWNLOADED, downloadProgress: 100 });
  expect(course()).toMatchObject({ lessons_queued: 0, lessons_downloaded: 1, downloadedCount: 1 });
});
