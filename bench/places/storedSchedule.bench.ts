/*
 * Times two readings of a schedule of 500 items: selecting it after one lesson's download has
 * advanced, and finding the ongoing week and the first item after a date. The lessons are read
 * from a raw response once, outside the timed calls.
 */
import { CLASS_STATES } from '@kovani/app/models/course/classStates';
import { getFirstUidAfter, getOngoingWeek } from '@kovani/app/models/course/courseSchedule';
import { selectLessons, updateZelraLessonDownloadStatus, zelraReducer } from '@kovani/app/store/slices/zelra';
import { readLessons } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { compare } from '../compare';

const DAY = 86_400_000;
/**
 * Items are a day apart. Index 495 goes live now, as 495 - 500 + 5 is 0; those before it have
 * ended, and week 50 holds 490 to 499.
 */
const ITEMS = 500;

/** Ten items a week, and the course is in its last one. */
const response = Array.from({ length: ITEMS }, (_, index) => ({
  type: 'post',
  rank: index + 1,
  week: Math.floor(index / 10) + 1,
  value: {
    uid: `LESSON${index}`,
    name: `Laws of motion, part ${index}`,
    live_at: new Date(Date.now() + (index - ITEMS + 5) * DAY).toISOString(),
    state: index < ITEMS - 5 ? CLASS_STATES.ENDED : CLASS_STATES.NOT_STARTED,
    author: { uid: 'EDUCATOR', first_name: 'Asha' },
    programme: { uid: 'COURSE', goal: { uid: 'GOAL', name: 'Medical entrance' } },
  },
}));

const lessons = readLessons(response);
const state = { ...zelraReducer(undefined, { type: 'start' }), lessons: { COURSE: lessons } };
const items = lessons.all ?? [];
const marks = {};

const { DOWNLOADING } = DOWNLOAD_STATES;
const progress = updateZelraLessonDownloadStatus('COURSE', 'LESSON250', DOWNLOADING, DOWNLOADING, 40);
compare('a download’s progress in a schedule of 500, against copying the schedule with one row changed', {
  // Neither state nor marks changes between calls, so each run applies the same progress to the
  // same schedule.
  run: () => selectLessons({ zelra: zelraReducer(state, progress), marks }, 'COURSE'),
  baseline: () =>
    items.map((item) => (item.properties.uid === 'LESSON250' ? { ...item, downloadProgress: 40 } : item)),
});

/**
 * Index 498 also goes live three days on, by a clock read no later than this one, so 499 is the
 * first that surely comes after.
 */
const end = new Date(Date.now() + 3 * DAY).toISOString();
compare('the ongoing week and the first item after a plan’s end among 500, against reading their dates', {
  run: () => [getOngoingWeek(items), getFirstUidAfter(items, end)],
  baseline: () => items.map((item) => Date.parse(String(item.properties.live_at))),
});
