/*
 * Holds tunable numbers that a remote JSON file can override while the app runs. A fetch hands the
 * parsed answer to the merge, which drops unusable entries and lays the rest over the current
 * values. Readers see the result through the getter. Either outcome of the fetch is reported as an
 * event.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics } from '@kovani/class-player/analytics/names/openHouseNames';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { PlayerFetchClient } from './PlayerFetchClient';

/** Times are in milliseconds. */
const DEFAULTS = {
  FEEDBACK_MAX_LENGTH: 500,
  GRID_WINDOW_SIZE: 5,
  /** Spelled as in the remote file. 0 for no limit. */
  GRID_AUDIENCE_SECTON_MAX_SIZE: 0,
  GRID_THROTTLE_TIME: 4000,
  GRID_PRIORITY_THROTTLE_TIME: 800,
  REACTIONS_BATCH_SIZE: 4,
  REACTIONS_BATCH_DISPLAY_INTERVAL: 4000,
  REACTIONS_SUBSEQUENT_REACTION_GAP: 5000,
};

type Constants = Readonly<typeof DEFAULTS> & UnknownRecord;

const KNOWN = new Map<string, number>(Object.entries(DEFAULTS));

/** A known key takes only positive numbers, or its default. */
function isUsable([name, value]: readonly [string, unknown]): boolean {
  // A key without a default passes with any value. For a known key, 0 is dropped for
  // GRID_WINDOW_SIZE but accepted for GRID_AUDIENCE_SECTON_MAX_SIZE, whose default is 0.
  const initial = KNOWN.get(name);
  return initial === undefined || value === initial || (Number.isFinite(value) && Number(value) > 0);
}

/** Tunable numbers by feature. Merged values stay for the rest of the app's run. */
export const RemoteConstants = {
  all: { OPENHOUSE: DEFAULTS } as { readonly OPENHOUSE: Constants },

  get OPENHOUSE(): Constants {
    return RemoteConstants.all.OPENHOUSE;
  },

  merge(remote: unknown): void {
    const changes = Object.entries(readRecord(readRecord(remote).OPENHOUSE)).filter(isUsable);
    // Builds a new object instead of changing the current one, which may be DEFAULTS itself and
    // must stay intact for the reset.
    RemoteConstants.all = { OPENHOUSE: { ...RemoteConstants.OPENHOUSE, ...Object.fromEntries(changes) } };
  },

  reset(): void {
    RemoteConstants.all = { OPENHOUSE: DEFAULTS };
  },

  async fetchConstants(): Promise<void> {
    try {
      const response = await PlayerFetchClient.fetch(`${settings.configServer}/app/config.json`);
      // Lands in the catch below, so an error status merges nothing and is reported as a failure.
      if (!response.ok) throw new Error('fetchConstants: Response not OK');
      RemoteConstants.merge(await response.json());
      EventSender.sendData(OpenHouseMetrics.CONFIG_FETCHED, { success: true });
    } catch {
      EventSender.sendData(OpenHouseMetrics.CONFIG_FETCHED, { success: false });
    }
  },
};
