import { type ClassData, UpdateType } from '@kovani/class-player/store/slices/classData';
import { readOptionalNumber } from '@kovani/platform/read';

/** A mandatory update is asked for at every visit, an optional one once per version. */
export function shouldAskForUpdate(version: ClassData['canvasVersionData'], lastAskedFor: unknown): boolean {
  if (version?.updateType !== UpdateType.SKIPPABLE_UPDATE) {
    return version?.updateType === UpdateType.MANDATORY_UPDATE;
  }
  return (readOptionalNumber(lastAskedFor) ?? -1) < version.latestCanvasVersion;
}
