import type Course from '@kovani/app/models/Course';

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

/** A course of the subscription is drawn as its programme, unless its owner wants it like all others. */
export function programmeToDraw({ course, isNewZelraCard }: CourseCardLayout) {
  return course.forZelra && !isNewZelraCard ? course.programme : null;
}

/** What stands under the title. */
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
