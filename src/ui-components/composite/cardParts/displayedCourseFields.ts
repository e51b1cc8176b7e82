import type Course from '@kovani/app/models/course/Course';

/** The fields that free course cards display. */
export const displayedCourseFields = (course: Course) => [
  course.uid,
  course.name,
  course.relativeLink,
  course.thumbnail,
  course.language,
  course.conceptTopology?.name,
  course.user.name,
  course.user.avatar,
  course.itemCount,
  course.totalTime,
  course.progress.percentage,
  course.avgRating,
  course.totalRatings,
  course.viewCount,
  course.saveCount,
  course.updatedAt,
  course.isSaved,
  course.forZelra,
  course.lessonsDownloaded,
  course.lessonsDownloading,
  course.lessonsQueued,
  course.lessonsFailedDownloading,
  course.downloadedCount,
];
