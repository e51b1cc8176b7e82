/*
 * Keeps the built sections in React state and rebuilds them from the store, at a pace set by the
 * urgency of each change. Changes that don't concern the sections cause no render.
 */
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { useRoomStore } from '@kovani/class-player/store/openHouseState';
import { watch } from '@kovani/class-player/store/watch';
import { Throttle } from '@kovani/class-player/utils/Throttle';
import { useEffect, useState } from 'react';
import { buildSections, type SectionListData, urgencyOf } from '../sections';

/** The three lists of tiles. The user's own changes show at once; those of others are throttled. */
export function useSections(): SectionListData {
  const store = useRoomStore();
  const [{ sections }, setBuilt] = useState(() => buildSections(store.getState()));
  useEffect(() => {
    // Reads the store when it runs, not when it was scheduled, so one rebuild covers all changes
    // up to then. The last result is passed on so that an unchanged audience can be reused.
    const rebuild = () => setBuilt((last) => buildSections(store.getState(), last));
    // Both intervals are read here, so remote values that arrive later apply from the next mount.
    const priority = new Throttle(RemoteConstants.OPENHOUSE.GRID_PRIORITY_THROTTLE_TIME);
    const regular = new Throttle(RemoteConstants.OPENHOUSE.GRID_THROTTLE_TIME);
    const changes = watch(
      store,
      (root) => root,
      (now, before) => {
        const urgency = urgencyOf(before, now);
        if (urgency === 'regular') return regular.run(rebuild);
        if (!urgency) return;
        // The priority rebuild includes whatever the regular one was waiting to show.
        regular.cancel();
        // Drops a waiting rebuild first, so that it doesn't hold back the user's own change.
        if (urgency === 'immediate') priority.cancel();
        priority.run(rebuild);
      },
    );
    return () => {
      changes.remove();
      priority.cancel();
      regular.cancel();
    };
  }, [store]);
  return sections;
}
