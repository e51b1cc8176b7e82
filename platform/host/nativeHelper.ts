import {
  type ActivityModule,
  activity,
  answersOf,
  downloadHelper,
  type HostCallback,
  withTimeLimit,
} from '.';

const DOWNLOADS_TIME_LIMIT = 5000;

/** A host without an answer has no downloads. */
async function hand(
  lists: Promise<readonly unknown[]> | undefined,
  answer: (...lists: unknown[]) => void,
): Promise<void> {
  answer(...((await withTimeLimit(lists, DOWNLOADS_TIME_LIMIT)) ?? [[], []]));
}

type ShareLinkArgs = Parameters<NonNullable<ActivityModule['getWhatsAppShareLinkForStory']>>;

/** The phone's download store, whose queries always answer, and a few things that the host app does. */
export const nativeHelper = {
  getDownloadCourses: (subscriptionOnly: boolean, answer: HostCallback<unknown>) =>
    hand(answersOf(downloadHelper.getDownloadCourses, subscriptionOnly), answer),
  getDownloadSpecialCourses: (answer: HostCallback<unknown>) =>
    hand(answersOf(downloadHelper.getDownloadSpecialCourses), answer),
  getDownloadedLessons: (subscriptionOnly: boolean, answer: HostCallback<unknown>) =>
    hand(answersOf(downloadHelper.getDownloadedLessons, subscriptionOnly), answer),
  getDownloadedLessonsForCourse: (courseUid: string, answer: HostCallback<unknown>) =>
    hand(answersOf(downloadHelper.getDownloadedLessonsForCourse, courseUid), answer),
  getCombinedDownloadLessonsAndCourses: (
    subscriptionOnly: boolean,
    answer: (courses: unknown, lessons: unknown) => void,
  ) => hand(answersOf(downloadHelper.getCombinedDownloadLessonsAndCourses, subscriptionOnly), answer),
  getSpecificDownloadCourse: (courseUid: string, answer: HostCallback<unknown>) =>
    hand(answersOf(downloadHelper.getSpecificDownloadCourse, courseUid), answer),
  updateCourseInDB: (courseUid: string, isSaved: boolean) =>
    downloadHelper.updateCourseInDB?.(courseUid, isSaved),
  updateLessonInDB: (lessonUid: string, isSaved: boolean) =>
    downloadHelper.updateLessonInDB?.(lessonUid, isSaved),
  resumeUxCam: () => activity.resumeUXCamRecording?.(),
  pauseUxCam: () => activity.pauseUXCamRecording?.(),
  getWhatsAppShareLinkForStory: (...args: ShareLinkArgs) => activity.getWhatsAppShareLinkForStory?.(...args),
  openInBrowser: (address: string) => activity.openInBrowser?.(address),
  updateUserDetialsInLocal: () => activity.updateUserDetailsInLocal?.(),
};
