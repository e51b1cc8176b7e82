import type Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import { readRecords } from '@kovani/platform/read';
import { toWebUrl } from '../../richText/markup';

export interface KvPlayerProps {
  /** The lesson to play, or the course in which `distKey` and `distUid` find it. */
  readonly lesson?: Lesson;
  readonly course?: Course;
  /** The distribution key and the uid of the lesson. */
  readonly distKey: string;
  readonly distUid?: string | false;
  readonly play?: boolean;
}

/** The lesson's video URL; undefined if the course data doesn't include the lesson. */
export function lessonVideoUrl(props: KvPlayerProps): string | undefined {
  const lesson = props.lesson ?? findLesson(props);
  return toWebUrl(lesson?.cdnUrl || lesson?.url);
}

function findLesson({ course, distKey, distUid }: KvPlayerProps): Lesson | undefined {
  if (!course) return undefined;
  const lessons = [...Lesson.listFrom(readRecords(course.posts)), ...course.lessons];
  return lessons.find(({ distributionKey, uid }) => distributionKey === distKey || uid === distUid);
}
