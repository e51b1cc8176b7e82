/*
 * Holds the metrics client of the current class and the stopwatches that parts of the player
 * share. `init` creates the client and starts the class's clock, `initialize` tells the client
 * whose class it is, and `dispose` drops the client again. Without a client, calls to send data or
 * set a token do nothing.
 */
import { settings } from '@kovani/platform/settings';
import { MeasureFields, MetricsClient } from '@kovani/platform/telemetry/MetricsClient';
import { TimingProfile } from './TimingProfile';

export { MeasureFields } from '@kovani/platform/telemetry/MetricsClient';

type Fields = Readonly<Record<string, unknown>>;

interface ClassMetrics {
  readonly userId: string;
  readonly classId: string;
  readonly isEducator: boolean;
  readonly playerVersion: number;
  readonly deviceType: string;
  readonly classType: string;
}

const profiles = new Map<string, TimingProfile>();
let client: MetricsClient | undefined;
let startedAt = 0;

/** Sends the current class's metrics, fire and forget. */
export const EventSender = {
  /** Events sent before this call are dropped; later ones are queued until `initialize`. */
  init(): void {
    client = new MetricsClient();
    startedAt = Date.now();
  },

  async initialize(metrics: ClassMetrics): Promise<boolean> {
    // False also when there is no client, before `init` or after `dispose`.
    return (await client?.initialize({ ...metrics })) ?? false;
  },

  setToken(jwt: string): void {
    client?.setToken(jwt);
  },

  // The version and the milliseconds since `init` are written last, so they replace fields of the
  // same name in `measures`.
  sendData(name: string, data: unknown = '', measures: Fields = {}): void {
    if (settings.blockedClassEvents.includes(name)) return;
    client?.sendData(name, data, {
      ...measures,
      zrn_version: settings.playerAppVersion,
      [MeasureFields.Measure3]: Date.now() - startedAt,
    });
  },

  /** Profiles are shared by name. */
  getOrCreateProfile(name: string): TimingProfile {
    const profile = profiles.get(name) ?? new TimingProfile();
    profiles.set(name, profile);
    return profile;
  },

  dispose(): void {
    client?.dispose();
    client = undefined;
    // Profiles are reset in place and stay in the map, so references that callers hold keep
    // working for the next class.
    for (const profile of profiles.values()) profile.reset();
  },
};
