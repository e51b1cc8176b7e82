/*
 * Times merging 1,000 saved courses with 1,000 downloads, against a newest-first sort of their
 * 2,000 times.
 */
import Course from '@kovani/app/models/course/Course';
import { mergeLibraryAndDownload } from '@kovani/app/store/slices/profile';
import { compare } from '../compare';

const now = Math.floor(Date.now() / 1000);

const saved = Array.from(
  { length: 1000 },
  (_, index) =>
    new Course({
      uid: `C${index}`,
      name: `Course ${index}`,
      bookmarked: true,
      bookmarked_at: new Date((now - index * 3600) * 1000).toISOString(),
    }),
);
/**
 * Only even numbers: C0 to C998 are saved as well, while C1000 to C1998 are downloads alone. Their
 * half-hour steps against the saved courses' hours mix the two lists in time.
 */
const downloads = Array.from(
  { length: 1000 },
  (_, index) =>
    new Course({ uid: `C${index * 2}`, latestDownloadTimeStamp: now - index * 1800, downloadedCount: 3 }),
);

compare('1,000 downloads among 1,000 saved courses, against sorting their times', {
  run: () => mergeLibraryAndDownload(saved, downloads, true, 4),
  baseline: () =>
    [
      ...saved.map(({ bookmarkedAt }) => Date.parse(bookmarkedAt) / 1000),
      ...downloads.map(({ latestDownloadTimeStamp }) => Number(latestDownloadTimeStamp)),
    ].sort((one, other) => other - one),
});
