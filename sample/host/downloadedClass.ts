import type { ActivityModule, DownloadHelperModule } from '@kovani/platform/host';
import { readFlag, readPath, readRecords, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { phone } from './phoneState';

const DOWNLOADED = 2;

/** Opens a class from the phone if it was downloaded. With the launch property `downloaded`, all recordings are. */
export function createLessonOpener(downloads: DownloadHelperModule): ActivityModule['openZelraLesson'] {
  return (lesson, _goal, _throughSubscription, _flagA, _flagB, opened) =>
    downloads.getDownloadedLessons?.(true, (entries) => {
      const uid = readText(readPath(lesson, 'properties.uid'));
      const isInStore = readRecords(entries).some(
        ({ object }) => readPath(object, 'uid') === uid && readPath(object, 'download_state') === DOWNLOADED,
      );
      const isAskedFor =
        readFlag(phone.current().launch.downloaded) && readPath(lesson, 'properties.video_url');
      if (!isInStore && !isAskedFor) return opened(false, '', false, null, null);
      // A browser has no files of its own, so a folder of the sample service stands for the phone's.
      const folder = `${settings.classServer}/media/downloads/${uid}`;
      opened(true, folder, false, JSON.stringify({ class_type: 1 }), null);
    });
}
