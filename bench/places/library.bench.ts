import { mergeLibraryAndDownload } from '@kovani/app/store/slices/profile/library';
import { compare } from '../compare';

const now = Math.floor(Date.now() / 1000);

const saved = Array.from({ length: 1000 }, (_, index) => ({
  target: `C${index}`,
  target_type: 4,
  bookmarked_at: new Date((now - index * 3600) * 1000).toISOString(),
  object: { uid: `C${index}`, name: `Course ${index}`, bookmarked: true },
}));
const downloads = Array.from({ length: 1000 }, (_, index) => ({
  target_type: 4,
  object: { uid: `C${index * 2}`, latestDownloadTimeStamp: now - index * 1800, downloadedCount: 3 },
}));

compare('1,000 downloads among 1,000 saved courses, against sorting their times', {
  run: () => mergeLibraryAndDownload(saved, downloads, true, 4),
  baseline: () =>
    [
      ...saved.map(({ bookmarked_at }) => Date.parse(bookmarked_at) / 1000),
      ...downloads.map(({ object }) => object.latestDownloadTimeStamp),
    ].sort((one, other) => other - one),
});
