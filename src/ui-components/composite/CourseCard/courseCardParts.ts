import type Course from '@kovani/app/models/course/Course';

export interface CourseCardLayout {
  readonly course: Course;
  readonly type?: 'default' | 'progress';
  readonly isNewCourseCard?: boolean;
  readonly isMyLibraryCourseCard?: boolean;
  readonly isContinueLearningCourseCard?: boolean;
  readonly isNewZelraCard?: boolean;
  readonly showSaveButton?: boolean;
  readonly hideSmallThumbnail?: boolean;
}

/** A subscription course renders as a programme card, unless the parent asks for the standard card. */
export function programmeToRender({ course, isNewZelraCard }: CourseCardLayout) {
  return course.forZelra && !isNewZelraCard ? course.programme : null;
}

/** Which metadata line to show under the title. */
export function metadataOf(card: CourseCardLayout): 'none' | 'lessons' | 'facts' | 'ratings' {
  if (card.type === 'progress' || card.course.forZelra) return 'none';
  if (card.isMyLibraryCourseCard) return 'lessons';
  return card.isNewCourseCard ? 'facts' : 'ratings';
}

export function hasProgressBar(card: CourseCardLayout): boolean {
  const { percentage } = card.course.progress;
  if (card.type === 'progress' || card.isContinueLearningCourseCard) return true;
  return Boolean(card.isNewCourseCard) && percentage > 0 && percentage < 100;
}
