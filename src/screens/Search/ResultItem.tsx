import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import Programme from '@kovani/app/models/course/Programme';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { KvLessonItemCard } from '@kovani/app/ui-components/composite/cards/KvLessonItemCard';
import { isRecord, readRecord } from '@kovani/platform/read';
import { memo } from 'react';
import { ProgrammeResult } from './ProgrammeResult';
import type { ResultActions } from './resultActions';

interface Props {
  /** The raw server record: `type` and `value`. */
  readonly result: unknown;
  readonly index: number;
  readonly actions: ResultActions;
}

/** Renders nothing for unknown result types. */
export const ResultItem = memo(function ResultItem({ result, index, actions }: Props) {
  const { type, value } = readRecord(result);
  if (!isRecord(value)) return null;
  if (type === 'collection') {
    return (
      <CourseCard
        isNewCourseCard
        showTopologySaveButton
        course={new Course(value)}
        onPress={actions.handleCourseClick}
        onBookmarkPress={actions.onSavePress}
      />
    );
  }
  if (type === 'post') {
    return (
      <KvLessonItemCard
        isNewLessonCard
        showDownload={false}
        showBookmark={false}
        lesson={new Lesson(value)}
        onPress={actions.handleLessonClick}
      />
    );
  }
  if (type !== 'zelra_course' || !isRecord(value.programme)) return null;
  const programme = new Programme(value.programme);
  return (
    <ProgrammeResult
      programme={programme}
      onPress={() => actions.gotoZelraCoursePage(programme, index)}
      onEducatorPress={actions.onPressZelraEducator}
    />
  );
});
