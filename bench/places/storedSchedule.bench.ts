import { CLASS_STATES } from '@kovani/app/models/course/classStates';
import { getFirstUidAfter, getOngoingWeek } from '@kovani/app/models/course/courseSchedule';
import { programmeItemOf } from '@kovani/app/models/modelOf';
import { zelraWithDownloads } from '@kovani/app/store/downloads';
import { selectLessons, updateZelraLessonDownloadStatus } from '@kovani/app/store/slices/zelra';
import { FETCH_LESSONS_SUCCESS } from '@kovani/app/store/slices/zelra/actionTypes';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { compare } from '../compare';

const DAY = 86_400_000;
const ITEMS = 500;

/** Ten items a week, and the course is in its last one. */
const answer = Array.from({ length: ITEMS }, (_, index) => ({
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

const loaded = { type: FETCH_LESSONS_SUCCESS, uid: 'COURSE', result: answer };
const state = zelraWithDownloads(undefined, loaded);
const items = selectLessons({ zelra: state }, 'COURSE')?.all ?? [];

const { DOWNLOADING } = DOWNLOAD_STATES;
const progress = updateZelraLessonDownloadStatus('COURSE', 'LESSON250', DOWNLOADING, DOWNLOADING, 40);
compare('a download’s progress in a schedule of 500, against copying the schedule with one row changed', {
  run: () => zelraWithDownloads(state, progress),
  baseline: () =>
    items.map((item) => (item.properties.uid === 'LESSON250' ? { ...item, downloadProgress: 40 } : item)),
});

const end = new Date(Date.now() + 3 * DAY).toISOString();
compare('the ongoing week and the first item after a plan’s end among 500, against reading their dates', {
  run: () => [getOngoingWeek(items), getFirstUidAfter(items, end)],
  baseline: () => items.map((item) => Date.parse(String(item.properties.live_at))),
});

compare('the models of 500 rows that did not change, against reading the rows', {
  run: () => answer.map(programmeItemOf),
  baseline: () => answer.map(({ value }) => value.uid),
});
