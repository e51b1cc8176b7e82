/*
 * Runs the library and continue-watching lists against a sample store and service, checking what
 * their selectors return after each action. Most tests load saved rows, add downloads as the host
 * would report them, and read the merged list again from the current state. The order of
 * dispatches matters, since each step builds on the state that the earlier ones left. Merging is
 * also tested directly with hand-made models, and one test replaces the host's answer to feed in
 * records that differ from the events.
 */
import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import * as profile from '.';

const { STORY_TYPE_COURSE: COURSE } = STORY_TYPES;
const { DOWNLOADED, DOWNLOADING, NOT_DOWNLOADED, QUEUED } = DOWNLOAD_STATES;
const DAY = 86_400;
/**
 * In Unix seconds, the unit in which the merge compares save and download times.
 */
const now = Math.floor(Date.now() / 1000);

/**
 * Fractions of a day work too: 0.5 gives a time 43,200 seconds before now, and 0 gives now itself.
 */
const courseDownload = (uid: string, daysAgo: number) => ({
  target_type: COURSE,
  object: { uid, latestDownloadTimeStamp: now - daysAgo * DAY, downloadedCount: 2, lessons_downloaded: 2 },
});

/**
 * Each call of `list` or `uids` selects afresh, so the same helper shows the state before and
 * after a dispatch.
 */
function open() {
  const { store, service } = createTestStore();
  const list = () => profile.selectLibrary(store.getState(), COURSE);
  return { ...store, service, list, uids: () => list().results.map(({ uid }) => uid ?? '') };
}

it('shows each saved or downloaded course once and in order, whichever page it is on', async () => {
  const { dispatch, uids, list } = open();
  await dispatch(profile.library.load(COURSE));
  while (list().next) await dispatch(profile.library.loadMore(COURSE));
  const saved = uids();
  expect(saved.length).toBeGreaterThan(15);
  // With more than 15 rows, the second to last lies beyond the first page of 10. After a refresh
  // it can therefore come only from the downloads.
  const savedLongAgo = String(saved.at(-2));

  const downloads = [
    courseDownload('NEVERSAVED', 0.5),
    courseDownload(savedLongAgo, 0),
    courseDownload('FORGOTTEN', 2000),
    courseDownload('OLDEST', 3000),
  ];
  dispatch(profile.setUpDownloadedContent(downloads, COURSE));
  await dispatch(profile.library.refresh(COURSE));
  expect(uids().slice(0, 2)).toEqual([savedLongAgo, 'NEVERSAVED']);
  // While there is a next page, a download older than the last saved row is held back, because
  // saved rows still to come may belong above it.
  expect(uids()).not.toContain('FORGOTTEN');
  while (list().next) await dispatch(profile.library.loadMore(COURSE));

  const others = saved.filter((uid) => uid !== savedLongAgo);
  // Without a next page the age limit drops to 0, so both old downloads appear. The saved course
  // that was also downloaded keeps its place at the top and isn't repeated.
  expect(uids()).toEqual([savedLongAgo, 'NEVERSAVED', ...others, 'FORGOTTEN', 'OLDEST']);
  expect(list().results[0]).toMatchObject({ isSaved: true, downloadedCount: 2 });
  // Compares identity: unchanged state must give the same object, or every selection would look
  // like a change.
  expect(list()).toBe(list());
});

it('leaves lessons that are only downloaded out of "All", unless there is nothing else', () => {
  const lesson = (uid: string, bookmarked: boolean) =>
    new Lesson({ uid, bookmarked, downloadTimeStamp: now });
  const downloads = [lesson('KEPT', true), lesson('LOOSE', false)];
  const saved = new Course({ uid: 'C1', bookmarked_at: '2026-01-02T10:00:00Z' });
  const merged = (items: readonly Course[]) =>
    profile.mergeLibraryAndDownload(items, downloads, false, 'all').map(({ uid }) => uid);
  // LOOSE is neither saved nor a course, so a single saved row is enough to leave it out. KEPT
  // precedes C1 because its download time, now, is later than C1's save date.
  expect(merged([saved])).toEqual(['KEPT', 'C1']);
  expect(merged([])).toEqual(['KEPT', 'LOOSE']);
});

it('updates with the phone’s downloads, also for a course’s first one', async () => {
  const { dispatch, getState, list, uids } = open();
  await dispatch(profile.library.load(COURSE));
  const [known = '', other = ''] = uids();
  const course = (uid: string) => list().results.find((item) => item.uid === uid);
  dispatch(profile.setUpDownloadedContent([courseDownload(known, 0)], COURSE));

  // The new state comes before the previous one. This course has no download record yet, so its
  // counts must start from nothing.
  dispatch(profile.updateLessonDownloadStatus(other, 'L1', QUEUED, NOT_DOWNLOADED));
  expect(course(other)).toMatchObject({ lessonsQueued: 1, downloadedCount: 1 });
  dispatch(profile.updateLessonDownloadStatus(known, 'L2', DOWNLOADED, DOWNLOADING));
  expect(course(known)).toMatchObject({ lessonsDownloaded: 3 });
  // The match also checks the length: the other course got counts, but it doesn't join the
  // downloads that the host listed.
  expect(profile.selectDownloads(getState(), COURSE)).toMatchObject([{ lessonsDownloaded: 3 }]);

  dispatch(profile.updateDownloadState(COURSE, known, COURSE));
  expect(course(known)).toMatchObject({ lessonsDownloaded: 0 });
  expect(profile.selectDownloads(getState(), COURSE)).toEqual([]);
  // The download must be gone by now, otherwise the merge would bring the course back as a
  // download that isn't saved.
  dispatch(profile.updateRemoveItemFromLibrary(COURSE, known, COURSE));
  expect(uids()).not.toContain(known);
});

it('takes the phone’s own records for a download whose events come in another order', async () => {
  const { dispatch, getState } = open();
  const lesson = {
    target_type: STORY_TYPES.STORY_TYPE_LESSON,
    object: { uid: 'L1', download_state: DOWNLOADED },
  };
  // Calls back before it returns, so the records are in the store by the next step and the loop
  // needs no waiting.
  vi.spyOn(nativeHelper, 'getCombinedDownloadLessonsAndCourses').mockImplementation(async (_, tell) =>
    tell([courseDownload('C1', 0)], [lesson, { ...lesson, object: { uid: 'L2' } }]),
  );
  // The second step starts from DOWNLOADING although the lesson was last QUEUED, and the third
  // arrives when it is already DOWNLOADED. Counting alone would leave the lesson unfinished.
  const steps = [
    [NOT_DOWNLOADED, QUEUED],
    [DOWNLOADING, DOWNLOADED],
    [QUEUED, DOWNLOADING],
  ] as const;
  for (const [previousDownloadState, currentDownloadState] of steps)
    dispatch(
      profile.followDownload({
        courseUid: 'C1',
        lessonUid: 'L1',
        previousDownloadState,
        currentDownloadState,
      }),
    );
  expect(getState().downloads).toMatchObject({
    C1: { lessonsDownloaded: 2, lessonsDownloading: 0 },
    L1: { downloadState: DOWNLOADED },
  });
  // The host's answer covers everything on the phone, but a step takes over just its own lesson
  // and course.
  expect(getState().downloads).not.toHaveProperty('L2');
});

it('restores a course to its position when its removal from "Continue watching" fails', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(profile.continueWatching.load());
  const uids = () => profile.continueWatching.select(getState()).results.map(({ uid }) => uid);
  const before = uids();
  const leave = () => dispatch(profile.discontinue(String(before[3])));
  service.faults.add({ path: '/discontinue/', response: 500 });
  // Not awaited yet, because the next line checks that the row leaves the list before the service
  // answers.
  const refused = leave();
  expect(uids()).toEqual(before.toSpliced(3, 1));
  await refused;
  expect(uids()).toEqual(before);
  // Without this, the second attempt would be refused as well.
  service.faults.clear();
  await leave();
  // Asks the service again, so that the row's absence shows more than the change made in the
  // store.
  await dispatch(profile.continueWatching.refresh());
  expect(uids()).not.toContain(before[3]);
});
