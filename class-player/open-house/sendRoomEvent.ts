import type { OpenHouseEvent } from '@kovani/class-player/analytics/names/openHouseNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getOpenhouseWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import type { OpenHouseStore } from '@kovani/class-player/store/openHouseState';
import type { UnknownRecord } from '@kovani/platform/read';

/** Sends a product event under the user's role, with the room's watch data. */
export function sendRoomEvent(
  store: OpenHouseStore,
  name: OpenHouseEvent,
  properties: UnknownRecord = {},
): void {
  const { isEducator, duration, startTime } = store.getState().openHouse;
  SegmentEventManager.sendEvent(
    `OPENHOUSE_${isEducator ? 'EDUCATOR' : 'LEARNER'}_${name}`,
    { ...getOpenhouseWatchDataForSegment(duration, startTime), ...properties },
    [sourceTypes.LIVE],
  );
}
