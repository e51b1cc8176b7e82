import { entryOf } from '../../sliceTools';
import type { LibraryType } from './library';
import type { ProfileRootState } from './state';

/** The phone's entries of one type; nothing before they were read. */
export const selectDownloads = ({ profile }: ProfileRootState, contentType: LibraryType) =>
  entryOf(profile.downloads, String(contentType));
/** The server's record of a person, as far as it was asked for. */
export const selectOverview = ({ profile }: ProfileRootState, username: string) =>
  entryOf(profile.overview, username);
export const selectProfileUser = ({ profile }: ProfileRootState, username: string) =>
  entryOf(profile.users, username);
export const selectReportOptions = ({ profile }: ProfileRootState, reportType: string) =>
  entryOf(profile.reportOptions, reportType);
export const selectMyRank = ({ profile }: ProfileRootState, goalUid: string) =>
  entryOf(profile.myRank, goalUid);
