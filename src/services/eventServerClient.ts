import { EventManager } from '@kovani/platform/EventManager';
import { generateUUID, getOSVersion, rawOSPlatform } from '@kovani/platform/idUtils';
import { settings } from '@kovani/platform/settings';
import { storage } from './storage';

/** The metrics that the app itself sends to the event server; classes send their own. */
export const MetricName = { PPT_DOWNLOAD: 'PPT_DOWNLOAD' } as const;

type Metric = keyof typeof MetricName;

export const MeasureFields = {
  Card: 'card',
  Measure1: 'measure1',
  Measure2: 'measure2',
  Measure3: 'measure3',
} as const;

type Measures = Readonly<Record<string, unknown>>;

const NO_MEASURES: Measures = {
  [MeasureFields.Card]: 1,
  [MeasureFields.Measure1]: 0,
  [MeasureFields.Measure2]: 0,
  [MeasureFields.Measure3]: 0,
};

/** Who sends the metrics, and from where in the app. */
type Meta = Readonly<Record<string, unknown>>;

const BROWSER_ID = '@KOStore:keys_browser_id';
const MOST_WAITING = 50;

/** One id for this installation; empty while the phone can't keep it. */
async function readBrowserId(): Promise<string> {
  let browserId = '';
  const isKept = await storage.change(BROWSER_ID, (stored) => {
    browserId = stored || generateUUID();
    return browserId;
  });
  return isKept ? browserId : '';
}

function createManager(meta: Meta, browserId: string): EventManager | undefined {
  const options = {
    headers: {},
    isNestedStructure: true,
    keyOfNesting: 'data',
    defaultNest: { name: 'Liveclass Product Events', version: 1 },
    shouldEnableLocalCachingByDefault: true,
    isUnixTime: true,
  };
  const manager = new EventManager(`${settings.eventServer}/bulk/collect`, options, {
    ...meta,
    os_platform: rawOSPlatform(),
    device: getOSVersion(),
    playerId: generateUUID(),
    browserId,
    browserName: '',
    browserVersion: '',
    evtVersion: '5.0.0',
  });
  return manager.isNoop ? undefined : manager;
}

class EventServerClient {
  #manager: EventManager | undefined;
  #isReady = false;
  #waiting: readonly (() => void)[] = [];

  /** Starts sending for a learner; later calls say that another one is signed in. */
  async initialize(meta: Meta): Promise<boolean> {
    return (await this.getInstance(meta)) !== undefined;
  }

  async getInstance(meta: Meta): Promise<EventManager | undefined> {
    if (!this.#manager) {
      const browserId = await readBrowserId();
      this.#manager ??= createManager(meta, browserId);
    }
    this.#manager?.updateArgs(meta);
    this.#isReady = true;
    const waiting = this.#waiting;
    this.#waiting = [];
    for (const send of waiting) send();
    return this.#manager;
  }

  setToken(jwtToken: string): void {
    this.#manager?.updateMeta({ headers: { Authorization: `Bearer ${jwtToken}` } });
    this.#manager?.resumeEventLoop();
  }

  /** Metrics sent before the client is ready wait, the latest fifty of them. */
  sendData(name: Metric, label: unknown = '', measures: Measures = {}): void {
    const send = () => this.#manager?.sendData(name, label, { ...NO_MEASURES, ...measures });
    if (this.#isReady) send();
    else this.#waiting = [...this.#waiting, send].slice(-MOST_WAITING);
  }

  dispose(): void {
    this.#manager?.flushAll();
    this.#manager = undefined;
  }
}

/** The app's one client of the event server. */
export const eventServerClient = new EventServerClient();
