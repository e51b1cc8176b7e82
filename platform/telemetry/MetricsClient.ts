/*
 * Holds metrics back until an `EventManager` exists, then hands each one over for batching and
 * posting. `initialize` waits for the stored browser id, creates the manager and replays what was
 * held, oldest first. `setToken` must follow it: without a manager it does nothing, and it is what
 * starts the posting loop. A different `userId` replaces the manager, while the browser id is
 * shared by all clients through one module-level promise.
 */
import { generateUUID, getOSVersion, rawOSPlatform } from '../device/idUtils';
import { settings } from '../settings';
import { getItem, setItem } from '../storage/deviceStorage';
import { EventManager } from './EventManager';

type Fields = Readonly<Record<string, unknown>>;

export const MeasureFields = {
  Card: 'card',
  Measure1: 'measure1',
  Measure2: 'measure2',
  Measure3: 'measure3',
} as const;

/**
 * `sendData` spreads the caller's measures over these, so `{ measure1: 5 }` still goes out with
 * `card` 1 and the other two at 0.
 */
const NO_MEASURES: Fields = {
  [MeasureFields.Card]: 1,
  [MeasureFields.Measure1]: 0,
  [MeasureFields.Measure2]: 0,
  [MeasureFields.Measure3]: 0,
};

const BROWSER_ID = '@KOStore:keys_browser_id';
const MAX_WAITING = 50;

let browserId: Promise<string> | undefined;

/** A stable id for this installation; empty if it can't be stored. */
function readBrowserId(): Promise<string> {
  // Concurrent callers share one promise, so they can't each generate and store a different id. A
  // failure clears it, so the next call tries again.
  browserId ??= keepBrowserId().catch(() => {
    browserId = undefined;
    return '';
  });
  return browserId;
}

async function keepBrowserId(): Promise<string> {
  const stored = await getItem(BROWSER_ID);
  if (stored) return stored;
  const made = generateUUID();
  // The id is returned only once it is stored. If the write fails, callers get an empty id instead
  // of one that would change at the next launch.
  await setItem(BROWSER_ID, made);
  return made;
}

function createManager(meta: Fields, id: string): EventManager | undefined {
  // The nest's `name` is also part of the key under which `EventManager` caches unsent events:
  // after renaming it, events stored under the old name are no longer picked up.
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
    browserId: id,
    browserName: '',
    browserVersion: '',
    evtVersion: '5.0.0',
  });
  return manager.isNoop ? undefined : manager;
}

/** Sends metrics to the event server for the learner passed to the latest `initialize`. */
export class MetricsClient<Name extends string = string> {
  #manager: EventManager | undefined;
  #userId: unknown;
  #isReady = false;
  #waiting: readonly (() => void)[] = [];

  /** Starts sending; call it again when the learner changes. */
  async initialize(meta: Fields): Promise<boolean> {
    return (await this.getInstance(meta)) !== undefined;
  }

  async getInstance(meta: Fields): Promise<EventManager | undefined> {
    // Has to run before `#userId` is overwritten, or a change of learner would go unnoticed.
    if (this.#manager && this.#userId !== meta.userId) this.dispose();
    this.#userId = meta.userId;
    if (!this.#manager) {
      const id = await readBrowserId();
      this.#manager ??= createManager(meta, id);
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

  /** Until the client is ready, the latest fifty metrics are queued. */
  sendData(name: Name, label: unknown = '', measures: Fields = {}): void {
    // Looks up `#manager` when it runs, because a queued metric is older than the manager that
    // will send it.
    const send = () => this.#manager?.sendData(name, label, { ...NO_MEASURES, ...measures });
    if (this.#isReady) send();
    else this.#waiting = [...this.#waiting, send].slice(-MAX_WAITING);
  }

  dispose(): void {
    // Not awaited: the old manager goes on posting with its own headers after the reference is
    // dropped, and stops at the first failed post.
    this.#manager?.flushAll();
    this.#manager = undefined;
  }
}
