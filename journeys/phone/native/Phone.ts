import type { OpenSocket } from '../../../sample/service/sockets';

/** Where the native side ends: the script above it, and the network below. */
export interface Connections {
  readonly emit: (name: string, payload?: unknown) => void;
  readonly fetch: (request: Request) => Promise<Response>;
  readonly openSocket: OpenSocket;
}

export interface Dialog {
  readonly title: string;
  readonly message: string;
  readonly buttons: readonly string[];
  readonly isCancelable: boolean;
  readonly press: (button: string) => void;
  readonly goBack: () => void;
}

// Taken before a test replaces the timers.
const { setTimeout: setRealTimeout } = globalThis;

/** How many real milliseconds the phone's clock stands still for a response. */
const LONGEST_STOP = 2000;

interface Player {
  /** Times are in seconds. */
  position(): number;
  seek(seconds: number): void;
  keepsScreenOn(): boolean;
}

/** The state of a phone that several native modules change and read. */
export class Phone {
  /** The contents of files by path. */
  readonly files = new Map<string, string>();
  /** The video players on the screen, by the tags of their views. */
  readonly players = new Map<number, Player>();
  /** What AsyncStorage holds. */
  readonly stored = new Map<string, string>();
  isStorageFull = false;
  /** Android's permissions that the learner has refused for good. */
  readonly refused = new Set<string>();
  readonly toasts: string[] = [];
  readonly dialogs: Dialog[] = [];
  /** Exceptions on native threads, which end the app. */
  readonly crashes: string[] = [];

  /** Called when the network is lost. */
  readonly lossListeners: (() => void)[] = [];

  #isOnline = true;
  #isScreenReaderOn = false;
  #windowKeepsScreenOn = false;
  readonly #unfinished = new Set<Promise<unknown>>();

  constructor(private readonly connections: Connections) {}

  get isOnline(): boolean {
    return this.#isOnline;
  }

  setOnline(isOnline: boolean): void {
    this.#isOnline = isOnline;
    this.emit('netInfo.networkStatusDidChange', networkState(isOnline));
    if (!isOnline) for (const listener of this.lossListeners) listener();
  }

  get isScreenReaderOn(): boolean {
    return this.#isScreenReaderOn;
  }

  setScreenReader(isOn: boolean): void {
    this.#isScreenReaderOn = isOn;
    this.emit('touchExplorationDidChange', isOn);
  }

  get isScreenKeptOn(): boolean {
    return this.#windowKeepsScreenOn || [...this.players.values()].some((player) => player.keepsScreenOn());
  }

  /** Sets or clears the window's flag. The host and the libraries share it. */
  keepScreenOn(isOn: boolean): void {
    this.#windowKeepsScreenOn = isOn;
  }

  /** Sends a device event, which reaches the script after what it is doing now. */
  emit(name: string, payload?: unknown): void {
    setTimeout(() => this.connections.emit(name, payload));
  }

  fetch(request: Request): Promise<Response> {
    if (this.#isOnline || isDownload(request.url)) return this.track(this.connections.fetch(request));
    return Promise.reject(new Error(`Unable to resolve host "${new URL(request.url).host}"`));
  }

  openSocket(...given: Parameters<OpenSocket>): ReturnType<OpenSocket> {
    return this.#isOnline ? this.connections.openSocket(...given) : undefined;
  }

  /** Notes work that takes real time, such as loading a part of the sample. */
  track<Result>(work: Promise<Result>): Promise<Result> {
    const end = () => void this.#unfinished.delete(work);
    this.#unfinished.add(work);
    work.then(end, end);
    return work;
  }

  /** Resolves once that work is done, so that a slow computer doesn't make a slow phone. */
  async settle(): Promise<void> {
    for (let waited = 0; this.#unfinished.size > 0 && waited < LONGEST_STOP; waited += 1) {
      await new Promise((resolve) => setRealTimeout(resolve, 1));
    }
    this.#unfinished.clear();
  }

  /** Goes on from what another start of the app has left on the phone. */
  restore({ files, stored }: Phone): void {
    for (const [path, content] of files) this.files.set(path, content);
    for (const [key, value] of stored) this.stored.set(key, value);
  }

  /** Creates a file, and returns its URL. */
  writeFile(path: string, content: string): string {
    if (this.isStorageFull && content) throw new Error('write failed: ENOSPC (No space left on device)');
    this.files.set(path, content);
    return `file://${encodeURI(path)}`;
  }
}

/** As the library for the network's state reports it. */
export const networkState = (isOnline: boolean) => ({
  type: isOnline ? 'wifi' : 'none',
  isConnected: isOnline,
  isInternetReachable: isOnline,
  isWifiEnabled: true,
  details: isOnline ? { isConnectionExpensive: false } : null,
});

/** The sample service also holds the files of downloaded classes. */
const isDownload = (url: string) => url.includes('/media/downloads/');

export const pathOf = (url: string) => decodeURIComponent(url.replace(/^file:\/\//, ''));

/** An error as React Native builds it from `promise.reject(code, message)`. */
export const nativeError = (code: string, message: string) => Object.assign(new Error(message), { code });

/** React Native refuses a call that lacks a number. */
export function requireNumbers(...values: readonly unknown[]): void {
  if (!values.every(Number.isFinite)) throw new TypeError(`Expected numbers, got ${values.join()}`);
}
