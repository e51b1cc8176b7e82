/*
 * Decides whether a free course opens as a lesson or as its course page, then asks the host to
 * show it. The experiment variation arrives through an event bus callback, so `gotoCourse` opens
 * nothing until that callback runs.
 */
import { EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, eventBus } from '@kovani/app/services/eventBus';
import type { HostRecord } from '@kovani/platform/host';
import { readNumber, readPath, readRecord, readRecords } from '@kovani/platform/read';
import { openInHost } from './opens';
import { siteUrl } from './urls';

interface FreeCourse {
  readonly uid: string;
  readonly progress?: unknown;
  readonly posts?: unknown;
}

/** The video type that the host's player can open directly. */
const PLAYER_VIDEO = 1;

/** The lesson to open instead of the course, depending on the experiment variation. */
function lessonToOpen({ progress, posts }: FreeCourse, variation: string) {
  const { post, distribution_key } = readRecord(readPath(progress, 'video_data'));
  // Both parts are needed to open a lesson, so if either is missing there is no next lesson.
  const next = post && distribution_key ? { post, distribution_key } : undefined;
  // In 'Test1', zero watched lessons give undefined, and so the course page, even if `next`
  // exists.
  if (variation === 'Test1') return readNumber(readPath(progress, 'lessonsWatched')) > 0 ? next : undefined;
  const [first] = readRecords(posts);
  // Without posts, `first` is undefined and this is false.
  const isPlayable = first?.video_type === PLAYER_VIDEO;
  return next ?? (isPlayable ? { post: first, distribution_key: first.distribution_key } : undefined);
}

/** Free courses and lessons: the host has their screens. */
export const lessonOperations = {
  // Returns what `publish` returns, not the boolean of `openInHost`.
  gotoCourse: (_navigation: unknown, course: FreeCourse, extra: HostRecord = {}) =>
    eventBus.publish(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (variation) => {
      const lesson = lessonToOpen(course, variation);
      if (lesson) {
        openInHost('gotoLessonWithDistributionAndExtraData', lesson.post, lesson.distribution_key, extra);
      } else {
        openInHost('gotoCourse', course.uid, extra);
      }
    }),
  gotoLesson: (
    _navigation: unknown,
    lesson: { readonly distributionKey?: string | null },
    extra: HostRecord = {},
  ) => openInHost('gotoLessonWithDistributionAndExtraData', lesson, lesson.distributionKey, extra),
  gotoLessonWithUid: (uid: string) => openInHost('gotoScreen', siteUrl`/lesson/free/${uid}`),
};
