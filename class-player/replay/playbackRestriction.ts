import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { hostConstants } from '@kovani/platform/host';
import { readText, readTexts } from '@kovani/platform/read';

const KEY = ASYNC_STORAGE_KEYS.DEVICE_PLAYBACK_RESTRICTED;

/** The server lists the phone models that can't keep up at high speeds. The result is kept for downloads. */
export function applyPlaybackRestriction(session: ClassSession, restrictedDevices: unknown): void {
  const model = readText(hostConstants().deviceModel).toLowerCase();
  const isRestricted =
    model !== '' && readTexts(restrictedDevices).some((name) => name.toLowerCase() === model);
  session.update({ isPlaybackRestricted: isRestricted });
  setItem(KEY, isRestricted).catch(() => {});
}

export function restorePlaybackRestriction(session: ClassSession): void {
  session.when(
    ({ classData }) => classData.isAsyncStorageDataFetched === true,
    () => session.token || session.update({ isPlaybackRestricted: getItem(KEY) === true }),
  );
}
