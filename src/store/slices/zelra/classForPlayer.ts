import type Programme from '@kovani/app/models/course/Programme';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { CourseLesson } from './lessons';

/** Adds the course data that the player needs to a scheduled class. */
export function classForPlayer(
  item: CourseLesson,
  course: Programme | undefined,
  isEnrolled: boolean,
  lpss: string,
): UnknownRecord {
  const { properties } = item;
  // A class without a recording yet uses its live class data.
  const live = properties.video_url ? {} : readRecord(properties.live_class);
  return {
    ...item,
    lpss,
    properties: { ...properties, ...live },
    is_course_enrolled: isEnrolled,
    is_saved: item.is_saved,
    programme_type: course?.programmeType,
    goal_uid: course?.goal.uid,
    goal_name: course?.goal.name,
  };
}
