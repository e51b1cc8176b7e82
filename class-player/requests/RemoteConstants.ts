import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics } from '@kovani/class-player/analytics/names/openHouseNames';
import { readRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { PlayerFetchClient } from './PlayerFetchClient';

/** Times are in milliseconds. */
const DEFAULTS = {
  FEEDBACK_MAX_LENGTH: 500,
  GRID_WINDOW_SIZE: 5,
  /** Spelled as in the remote file. */
  GRID_AUDIENCE_SECTON_MAX_SIZE: 500,
  GRID_THROTTLE_TIME: 4000,
  GRID_PRIORITY_THROTTLE_TIME: 800,
  REACTIONS_BATCH_SIZE: 4,
  REACTIONS_BATCH_DISPLAY_INTERVAL: 4000,
  REACTIONS_SUBSEQUENT_REACTION_GAP: 5000,
};

/** The open house's tunable numbers. Merged values stay for the rest of the app's run. */
export const RemoteConstants = {
  OPENHOUSE: DEFAULTS as Readonly<typeof DEFAULTS>,

  merge(remote: unknown): void {
    const valid = Object.entries(readRecord(readRecord(remote).OPENHOUSE)).filter(
      ([name, value]) =>
        Object.hasOwn(DEFAULTS, name) && typeof value === 'number' && Number.isFinite(value) && value > 0,
    );
    RemoteConstants.OPENHOUSE = { ...RemoteConstants.OPENHOUSE, ...Object.fromEntries(valid) };
  },

  reset(): void {
    RemoteConstants.OPENHOUSE = DEFAULTS;
  },

  async fetchConstants(): Promise<void> {
    try {
      const response = await PlayerFetchClient.fetch(`${settings.configServer}/app/config.json`);
      if (!response.ok) throw new Error('fetchConstants: Response not OK');
      RemoteConstants.merge(await response.json());
      EventSender.sendData(OpenHouseMetrics.CONFIG_FETCHED, { success: true });
    } catch {
      EventSender.sendData(OpenHouseMetrics.CONFIG_FETCHED, { success: false });
    }
  },
};
