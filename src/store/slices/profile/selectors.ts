import { entryOf } from '../../sliceTools';
import type { LibraryType } from './library';
import type { ProfileRootState } from './state';

/** The downloads of one type; undefined until loaded. */
export const selectDownloads = ({ profile }: ProfileRootState, contentType: LibraryType) =>
  entryOf(profile.downloads, String(contentType));
/** The parts of a person's overview that have been loaded so far. */
export const selectOverview = ({ profile }: ProfileRootState, username: string) =>
  entryOf(profile.overview, username);
export const selectProfileUser = ({ profile }: ProfileRootState, username: string) =>
  entryOf(profile.users, username);
export const selectReportOptions = ({ profile }: ProfileRootState, reportType: string) =>
  entryOf(profile.reportOptions, reportType);
export const selectMyRank = ({ profile }: ProfileRootState, goalUid: string) =>
  entryOf(profile.myRank, goalUid);
