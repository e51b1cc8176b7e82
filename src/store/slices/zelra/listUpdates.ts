import { COURSE_BLOCKS } from '@kovani/app/models/feed/homeBlocks';
import { isRecord, readList, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { PlainAction } from '../../requestAction';
import { type ChangeRow, failureOf, successOf, updateRows } from '../../sliceTools';
import * as types from './actionTypes';

/** Applies the action's enrolment to the course if the ids match. */
export const withEnrolment = (course: UnknownRecord, { courseId, enroll }: PlainAction): UnknownRecord =>
  course.uid === courseId ? { ...course, is_enrolled: enroll } : course;

/** Enrolment is optimistic, so a failure rolls it back. */
export const refused = (action: PlainAction): PlainAction => ({ ...action, enroll: !action.enroll });

/** A block of a feed holds its courses or batches as `data`. */
function withEnrolmentInside(block: UnknownRecord, action: PlainAction): UnknownRecord {
  const courses = readList(block.data);
  if (!courses.some((course) => readRecord(course).uid === action.courseId)) return block;
  return {
    ...block,
    data: courses.map((course) => (isRecord(course) ? withEnrolment(course, action) : course)),
  };
}

/** A row is either a course or a feed block containing courses. */
const changeCourse: ChangeRow = (row, action) =>
  COURSE_BLOCKS.includes(row.type) ? withEnrolmentInside(row, action) : withEnrolment(row, action);

const isAboutLesson = (row: UnknownRecord, { lessonUid }: PlainAction) =>
  readRecord(row.data).uid === lessonUid;

const changes: Readonly<Record<string, ChangeRow>> = {
  [types.UPDATE_ENROLL_STATUS]: changeCourse,
  [successOf(types.requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: changeCourse,
  [failureOf(types.requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: (row, action) =>
    changeCourse(row, refused(action)),
  [types.UPDATE_BATCH_ENROLL_STATUS]: (row, action) =>
    row.type === 'batches' ? withEnrolmentInside(row, action) : row,
  [types.UPDATE_TOPIC_ENROLL_STATUS]: (row, action) =>
    readRecord(row.extra_block_info).uid === action.topicChildUid ? withEnrolmentInside(row, action) : row,
  [types.REMOVE_LESSON]: (row, action) => (isAboutLesson(row, action) ? undefined : row),
  [types.MARK_LESSON_WATCHED]: (row, action) =>
    isAboutLesson(row, action) ? { ...row, data: { ...readRecord(row.data), has_watched: true } } : row,
};

export const updateTypes = Object.keys(changes);

/** Updates individual courses and lessons in a loaded list. */
export const updateReducer = updateRows(changes);
