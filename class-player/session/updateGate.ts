import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { type ClassData, UpdateType } from '@kovani/class-player/store/slices/classData';
import { setCanSetupSocket } from '@kovani/class-player/store/slices/replay';
import { readOptionalNumber } from '@kovani/platform/read';
import type { ClassSession } from './ClassSession';

/** A mandatory update is asked for at every visit, an optional one once per version. */
function shouldAskForUpdate(version: ClassData['canvasVersionData'], lastAskedFor: unknown): boolean {
  if (version?.updateType !== UpdateType.SKIPPABLE_UPDATE) {
    return version?.updateType === UpdateType.MANDATORY_UPDATE;
  }
  return (readOptionalNumber(lastAskedFor) ?? -1) < version.latestCanvasVersion;
}

/** Resolves with false if the class closes first. */
async function waitUntil(session: ClassSession, condition: (state: ClassState) => boolean): Promise<boolean> {
  await new Promise<void>((resolve) => {
    session.scope.add(resolve);
    session.when(condition, resolve);
  });
  return !session.scope.isDisposed;
}

/**
 * Call it once the token is applied. Resolves with true when the class may load: at once, or when the
 * learner skips an optional update. Resolves with false if the class closes first.
 */
export async function passUpdateGate(session: ClassSession): Promise<boolean> {
  if (!(await waitUntil(session, ({ classData }) => classData.isAsyncStorageDataFetched === true)))
    return false;
  const key = ASYNC_STORAGE_KEYS.FORCE_UPDATE_SCREEN_FOR_CANVAS_VERSION;
  const { canvasVersionData, isLive } = session.state.classData;
  if (shouldAskForUpdate(canvasVersionData, getItem(key))) {
    session.update({ isForceUpdateScreenVisible: true });
    session.closeSplashScreen();
    // If the write fails, the learner is merely asked again.
    setItem(key, canvasVersionData?.latestCanvasVersion).catch(() => {});
    if (!(await waitUntil(session, ({ screen }) => !screen.isForceUpdateScreenVisible))) return false;
  }
  if (isLive) session.store.dispatch(setCanSetupSocket(true));
  return true;
}

export function skipUpdate(session: ClassSession): void {
  if (session.state.classData.canvasVersionData?.updateType === UpdateType.MANDATORY_UPDATE) return;
  session.update({ isForceUpdateScreenVisible: false });
}
