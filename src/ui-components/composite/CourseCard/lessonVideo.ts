import type Course from '@kovani/app/models/Course';
import Lesson from '@kovani/app/models/Lesson';
import { readRecords } from '@kovani/platform/read';
import { webAddress } from '../../richText/markup';

export interface KvPlayerProps {
  readonly course: Course;
  /** The distribution key and the uid of the lesson. */
  readonly distKey: string;
  readonly distUid?: string | false;
  readonly play?: boolean;
}

/** Where the lesson's video lies; nothing for a lesson that the course doesn't bring along. */
export function videoAddress({ course, distKey, distUid }: KvPlayerProps): string | undefined {
  const lessons = [...Lesson.listFrom(readRecords(course.posts)), ...course.lessons];
  const lesson = lessons.find(({ distributionKey, uid }) => distributionKey === distKey || uid === distUid);
  return webAddress(lesson?.cdnUrl || lesson?.url);
}
