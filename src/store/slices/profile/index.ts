export {
  updateLessonDownloadStatus,
  updateLessonDownloadStatus as updateLessonDownloadStatusInDownloads,
} from '../user';
export * from './continueWatching';
export * from './details';
export * from './downloads';
export * from './educators';
export * from './learners';
export * from './library';
export * from './ownLists';
export * from './people';
export * from './peopleLists';
export { profileReducer } from './reducer';
export { getReportOptions, type ReportReason, reportIssue } from './reports';
export * from './selectors';
export type { ProfileRootState } from './state';
