import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { readPath, readRecord, readRecords } from '@kovani/platform/read';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as profile from '.';
import { mergeLibraryAndDownload } from './library';

const { STORY_TYPE_COURSE: COURSE, STORY_TYPE_LESSON: LESSON } = STORY_TYPES;
const { DOWNLOADED, DOWNLOADING, QUEUED } = DOWNLOAD_STATES;
const DAY = 86_400;
const now = Math.floor(Date.now() / 1000);

const courseDownload = (uid: string, daysAgo: number) => ({
  target_type: COURSE,
  object: { uid, latestDownloadTimeStamp: now - daysAgo * DAY, downloadedCount: 2, lessons_downloaded: 2 },
});

function open() {
  const { store, service } = createTestStore();
  const rows = (type: profile.LibraryType) =>
    readRecords(profile.selectLibrary(store.getState(), type).results);
  const uids = (type: profile.LibraryType) => rows(type).map((row) => readPath(row, 'object.uid'));
  return { ...store, service, rows, uids, list: () => profile.selectLibrary(store.getState(), COURSE) };
}

it('shows each saved or downloaded course once and in its place, on whichever page it comes', async () => {
  const { dispatch, uids, rows, list } = open();
  await dispatch(profile.getLibrary(COURSE));
  while (list().next) await dispatch(profile.getLibrary(COURSE, true));
  const saved = uids(COURSE);
  expect(saved.length).toBeGreaterThan(25);
  const savedLongAgo = String(saved.at(-2));

  const downloads = [
    courseDownload('NEVERSAVED', 0.5),
    courseDownload(savedLongAgo, 0),
    courseDownload('FORGOTTEN', 2000),
    courseDownload('OLDEST', 3000),
  ];
  await dispatch(profile.getLibrary(COURSE, true, true, downloads));
  expect(uids(COURSE).slice(0, 2)).toEqual([savedLongAgo, 'NEVERSAVED']);
  expect(uids(COURSE)).not.toContain('FORGOTTEN');
  while (list().next) await dispatch(profile.getLibrary(COURSE, true, false, downloads));

  const others = saved.filter((uid) => uid !== savedLongAgo);
  expect(uids(COURSE)).toEqual([savedLongAgo, 'NEVERSAVED', ...others, 'FORGOTTEN', 'OLDEST']);
  expect(rows(COURSE)[0]).toMatchObject({
    target: savedLongAgo,
    object: { bookmarked: true, downloadedCount: 2 },
  });
  expect(rows(COURSE)[2]).toMatchObject({ object: { is_saved: true } });
});

it('keeps lessons that are only downloaded out of the whole library, unless there is nothing else', () => {
  const lesson = (uid: string, bookmarked: boolean) => ({
    target_type: LESSON,
    object: { uid, bookmarked, downloadTimeStamp: now },
  });
  const downloads = [lesson('KEPT', true), lesson('LOOSE', false)];
  const saved = {
    target_type: COURSE,
    target: 'C1',
    bookmarked_at: '2026-01-02T10:00:00Z',
    object: { uid: 'C1' },
  };
  const merged = (rows: Parameters<typeof mergeLibraryAndDownload>[0]) =>
    mergeLibraryAndDownload(rows, downloads, false, 'all').map((row) => readRecord(row.object).uid);
  expect(merged([saved])).toEqual(['KEPT', 'C1']);
  expect(merged([])).toEqual(['KEPT', 'LOOSE']);
});

it('follows the phone’s downloads in every list that shows them', async () => {
  const { dispatch, getState, rows, uids } = open();
  await dispatch(profile.getContinueWatchingCourses());
  await dispatch(profile.getLibrary(COURSE));
  const begun = () => readRecords(profile.selectContinueWatching(getState()).results);
  const [inLibrary, inBegun] = [String(uids(COURSE)[0]), String(begun()[0]?.uid)];
  dispatch(profile.setUpDownloadedContent([courseDownload(inLibrary, 1)], COURSE));

  dispatch(profile.updateLessonDownloadStatus(inBegun, 'L1', QUEUED, 6));
  expect(begun()[0]).toMatchObject({ lessons_queued: 1, downloadedCount: 1 });
  dispatch(profile.updateLessonDownloadStatus(inLibrary, 'L1', DOWNLOADED, DOWNLOADING));
  expect(rows(COURSE)[0]).toMatchObject({ object: { lessons_downloaded: 1 } });
  expect(profile.selectDownloads(getState(), COURSE)).toMatchObject([{ object: { lessons_downloaded: 3 } }]);

  dispatch(profile.updateDownloadState(COURSE, inLibrary, COURSE));
  expect(rows(COURSE)[0]).toMatchObject({ object: { lessons_downloaded: 0, latestDownloadTimeStamp: null } });
  dispatch(profile.updateRemoveItemFromLibrary(COURSE, inLibrary, COURSE));
  expect(uids(COURSE)).not.toContain(inLibrary);
  dispatch(profile.updateRemoveItemFromDownloads(COURSE, inLibrary, COURSE));
  expect(profile.selectDownloads(getState(), COURSE)).toEqual([]);
});

it('puts a course back where it stood when continue watching keeps it', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(profile.getContinueWatchingCourses());
  const uids = () => readRecords(profile.selectContinueWatching(getState()).results).map(({ uid }) => uid);
  const before = uids();
  const leave = () => dispatch(profile.discontinue(String(before[3])));
  service.faults.add({ path: '/discontinue/', answer: 500 });
  const refused = leave();
  expect(uids()).toEqual(before.toSpliced(3, 1));
  await refused;
  expect(uids()).toEqual(before);
  service.faults.clear();
  await leave();
  await dispatch(profile.getContinueWatchingCourses(true, true));
  expect(uids()).not.toContain(before[3]);
});
