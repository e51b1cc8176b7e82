/*
 * Wraps host calls so that callers needn't check whether a method exists. The download queries
 * turn the host's callback into a promise, put a time limit on it and then hand the result to the
 * caller's callback. The other calls go straight to the host and do nothing if it lacks the
 * method.
 */
import {
  type ActivityModule,
  activity,
  downloadHelper,
  type HostCallback,
  promisifyHostCall,
  withTimeLimit,
} from '.';

/**
 * In milliseconds: a silent host delays the caller's callback by five seconds.
 */
const DOWNLOADS_TIME_LIMIT = 5000;

/** Calls back with empty lists if the host doesn't respond. */
async function callBackWithLists(
  lists: Promise<readonly unknown[]> | undefined,
  callback: (...lists: unknown[]) => void,
): Promise<void> {
  // The awaited value is the array of the host's callback arguments, so one answer `['a course']`
  // arrives as `[['a course']]` and is spread back into a single argument. The fallback holds two
  // lists for the combined query; callbacks with one parameter ignore the second.
  callback(...((await withTimeLimit(lists, DOWNLOADS_TIME_LIMIT)) ?? [[], []]));
}

/**
 * `NonNullable` is needed because the host method is optional, and `Parameters` accepts only a
 * function type.
 */
type ShareLinkArgs = Parameters<NonNullable<ActivityModule['getWhatsAppShareLinkForStory']>>;

/** Download queries that always call back, and a few other host calls. */
export const nativeHelper = {
  // The method is passed uncalled and may be undefined; `promisifyHostCall` supplies the callback
  // after the given arguments.
  getDownloadCourses: (subscriptionOnly: boolean, callback: HostCallback<unknown>) =>
    callBackWithLists(promisifyHostCall(downloadHelper.getDownloadCourses, subscriptionOnly), callback),
  getDownloadSpecialCourses: (callback: HostCallback<unknown>) =>
    callBackWithLists(promisifyHostCall(downloadHelper.getDownloadSpecialCourses), callback),
  getDownloadedLessons: (subscriptionOnly: boolean, callback: HostCallback<unknown>) =>
    callBackWithLists(promisifyHostCall(downloadHelper.getDownloadedLessons, subscriptionOnly), callback),
  getDownloadedLessonsForCourse: (courseUid: string, callback: HostCallback<unknown>) =>
    callBackWithLists(promisifyHostCall(downloadHelper.getDownloadedLessonsForCourse, courseUid), callback),
  // The one query whose callback takes two lists, courses before lessons; without an answer both
  // are empty.
  getCombinedDownloadLessonsAndCourses: (
    subscriptionOnly: boolean,
    callback: (courses: unknown, lessons: unknown) => void,
  ) =>
    callBackWithLists(
      promisifyHostCall(downloadHelper.getCombinedDownloadLessonsAndCourses, subscriptionOnly),
      callback,
    ),
  // Without an answer the callback gets an empty array here too, even though a single course was
  // asked for.
  getSpecificDownloadCourse: (courseUid: string, callback: HostCallback<unknown>) =>
    callBackWithLists(promisifyHostCall(downloadHelper.getSpecificDownloadCourse, courseUid), callback),
  // Nothing reports back from here on down to the saved marks: the caller can't tell a missing
  // method from a completed update.
  updateCourseInDB: (courseUid: string, isSaved: boolean) =>
    downloadHelper.updateCourseInDB?.(courseUid, isSaved),
  updateLessonInDB: (lessonUid: string, isSaved: boolean) =>
    downloadHelper.updateLessonInDB?.(lessonUid, isSaved),
  resumeUxCam: () => activity.resumeUXCamRecording?.(),
  pauseUxCam: () => activity.pauseUXCamRecording?.(),
  getWhatsAppShareLinkForStory: (...args: ShareLinkArgs) => activity.getWhatsAppShareLinkForStory?.(...args),
  openInBrowser: (url: string) => activity.openInBrowser?.(url),
  updateUserDetialsInLocal: () => activity.updateUserDetailsInLocal?.(),
};
