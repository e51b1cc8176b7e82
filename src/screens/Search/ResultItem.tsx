/*
 * Picks the card for one search result by the result's class and connects it to the matching
 * action. It is memoised, so `actions` should remain the same object between renders, or each row
 * renders again.
 */
import Course, { Lesson } from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import type { FoundItem } from '@kovani/app/store/slices/search';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { KvLessonItemCard } from '@kovani/app/ui-components/composite/cards/KvLessonItemCard';
import { memo } from 'react';
import { ProgrammeResult } from './ProgrammeResult';
import type { ResultActions } from './resultActions';

interface Props {
  readonly result: FoundItem;
  /**
   * Passed on only when a programme is opened; courses and lessons ignore it.
   */
  readonly index: number;
  readonly actions: ResultActions;
}

/** People have a section of their own. */
export const ResultItem = memo(function ResultItem({ result, index, actions }: Props) {
  // The checks use `instanceof`, so a plain object with the same fields as a course would not be
  // recognised.
  if (result instanceof Course) {
    return (
      <CourseCard
        isNewCourseCard
        showTopologySaveButton
        course={result}
        onPress={actions.handleCourseClick}
      />
    );
  }
  if (result instanceof Lesson) {
    return (
      <KvLessonItemCard
        isNewLessonCard
        showDownload={false}
        showBookmark={false}
        lesson={result}
        onPress={actions.handleLessonClick}
      />
    );
  }
  // A result of any other class renders nothing. Past this line the type is narrowed to a
  // programme.
  if (!(result instanceof Programme)) return null;
  return (
    <ProgrammeResult
      programme={result}
      onPress={() => actions.gotoZelraCoursePage(result, index)}
      onEducatorPress={actions.onPressZelraEducator}
    />
  );
});
