import { type SourceType, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import type { ClassDataRoot } from '@kovani/class-player/store/slices/classData';
import type { UnknownRecord } from '@kovani/platform/read';

/** Sends a product event with the lesson's watch data; by default only from a live or a replayed class. */
export function sendLessonEvent(
  { classData: { lessonData, isDownloaded, isLive } }: ClassDataRoot,
  name: string,
  properties: UnknownRecord = {},
  sources: readonly SourceType[] = [isLive ? sourceTypes.LIVE : sourceTypes.REPLAY],
): void {
  const watchData = getLessonWatchDataForSegment(lessonData, isDownloaded, isLive);
  SegmentEventManager.sendEvent(name, { ...properties, ...watchData }, sources);
}
