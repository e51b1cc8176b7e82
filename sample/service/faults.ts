import { isRecord, readOptionalNumber, readOptionalText, readRecord } from '@kovani/platform/read';

const LOGIN_PAGE = '<!doctype html><html><body><h1>Log in to this network</h1></body></html>';

/** What responds in place of the service, which the request doesn't reach. */
const STRANGERS = {
  /** A network's login page. */
  html: { status: 200, text: LOGIN_PAGE },
  /** An operator's notice. */
  text: { status: 200, text: 'Your data pack is used up' },
  nothing: { status: 200, text: '' },
  /** The same as from a login page, for apps. */
  json: { status: 200, text: '{"captive":true,"portal_url":"https://login.network.example/"}' },
  /** A proxy that blocks a page. */
  proxy: { status: 403, text: '<html><head><title>403 Forbidden</title></head></html>' },
} as const;

export type Stranger = keyof typeof STRANGERS;

const isStranger = (response: unknown): response is Stranger =>
  typeof response === 'string' && Object.hasOwn(STRANGERS, response);

/**
 * The connection breaks (`lost`), nothing comes back (`silent`), or the response is corrupted. With `nulls`,
 * records keep only their ids and types, with `noUids` everything else. With `emptyPages`, lists begin with a page
 * without rows, as from a server that filters after paging.
 */
const KINDS = ['lost', 'silent', 'half', 'otherHalf', 'nulls', 'noUids', 'emptyPages', 'cut'] as const;

/** Where a value is missing, readers look for fields that other records have. */
const FIELD_REMOVERS: readonly Fault['response'][] = ['half', 'otherHalf', 'noUids', 'nulls', 'json'];

/** A fault that delays, corrupts or drops responses. */
interface Fault {
  /** Applies only to URLs that contain this text; by default, to all. */
  readonly path?: string;
  /** The number of requests it applies to; by default, all. */
  readonly times?: number;
  /** How many milliseconds the request takes, half of them on its way back. */
  readonly delay?: number;
  /** An error status, or another way in which the response fails. */
  readonly response?: number | (typeof KINDS)[number] | Stranger;
  /** What the server says with the error status; empty if it gives no reason. */
  readonly message?: string;
  /** The field that is null in every record of the response. */
  readonly nullField?: string;
  /** The response comes from the phone's HTTP cache, with a `Date` that is this many milliseconds old. */
  readonly age?: number;
}

const isStatus = (value: unknown): value is number =>
  typeof value === 'number' && value >= 200 && value <= 599;

/** Reads a fault from JSON; undefined if it isn't one. */
export function readFault(value: unknown): Fault | undefined {
  const { path, times, delay, response, message, nullField, age } = readRecord(value);
  const fault = {
    path: readOptionalText(path),
    times: readOptionalNumber(times),
    delay: readOptionalNumber(delay),
    response: isStatus(response) || isStranger(response) ? response : KINDS.find((kind) => kind === response),
    message: typeof message === 'string' ? message : undefined,
    nullField: readOptionalText(nullField),
    age: readOptionalNumber(age),
  };
  return fault.delay || fault.response || fault.nullField || fault.age ? fault : undefined;
}

export interface Faults {
  add(fault: Fault): void;
  clear(): void;
  list(): readonly Fault[];
  /** Whether a response lacked fields on purpose. */
  haveRemovedFields(): boolean;
  /** Returns the fault for this URL and counts it as used. */
  next(url: string): Fault | undefined;
}

export function createFaults(): Faults {
  let faults: { readonly fault: Fault; left: number }[] = [];
  let haveRemovedFields = false;
  return {
    add(fault) {
      faults.push({ fault, left: fault.times ?? Number.POSITIVE_INFINITY });
    },
    clear() {
      faults = [];
    },
    list: () => faults.map(({ fault }) => fault),
    haveRemovedFields: () => haveRemovedFields,
    next(url) {
      const due = faults.find(({ fault }) => url.includes(fault.path ?? ''));
      if (!due) return undefined;
      due.left -= 1;
      if (due.left <= 0) faults = faults.filter((other) => other !== due);
      haveRemovedFields ||= FIELD_REMOVERS.includes(due.fault.response);
      return due.fault;
    },
  };
}

export const pause = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(() => resolve(), milliseconds));

/** Applies the fault's delay, and rejects if it breaks the connection. */
export async function applyFault({ delay, response }: Fault, signal: AbortSignal) {
  if (delay) await pause(delay);
  if (response === 'lost') throw new TypeError('Failed to fetch');
  if (response === 'silent') {
    signal.throwIfAborted();
    await new Promise((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason));
    });
  }
}

/** What comes instead of the service's response. */
export function replacementOf(fault: Fault): { readonly status: number; readonly text: string } | undefined {
  const { response, message = 'This failure was asked for' } = fault;
  if (isStranger(response)) return STRANGERS[response];
  if (typeof response !== 'number') return undefined;
  return { status: response, text: JSON.stringify(message ? { message } : {}) };
}

/** Returns the response's text as the fault changes it. */
export function corrupt({ response, nullField }: Fault, text: string, url: URL): string {
  if (typeof response === 'number' || isStranger(response)) return text;
  if (nullField)
    return JSON.stringify(JSON.parse(text), (name, value) => (name === nullField ? null : value));
  switch (response) {
    case 'half':
    case 'otherHalf':
      return JSON.stringify(withoutHalf(JSON.parse(text), response === 'half' ? 0 : 1));
    case 'nulls':
      return JSON.stringify(JSON.parse(text), (name, value) =>
        typeof value === 'object' || /^(uid|id|.*type)$/.test(name) ? value : null,
      );
    case 'noUids':
      return JSON.stringify(JSON.parse(text), (name, value) => (name === 'uid' ? undefined : value));
    case 'emptyPages':
      return JSON.stringify(withEmptyPage(JSON.parse(text), url));
    case 'cut':
      return text.slice(0, text.length / 2);
    case 'lost':
    case 'silent':
    case undefined:
      return text;
  }
}

/** The first page of a list loses its rows to the second. */
function withEmptyPage(response: unknown, url: URL): unknown {
  if (!isRecord(response) || !('next' in response) || url.searchParams.has('offset')) return response;
  const next = new URL(url);
  next.searchParams.set('offset', '0');
  return { ...response, results: [], next: next.href };
}

/** Every record keeps every second field, starting with field `first`. */
function withoutHalf(value: unknown, first: number): unknown {
  if (Array.isArray(value)) return value.map((item) => withoutHalf(item, first));
  if (!isRecord(value)) return value;
  const kept = Object.entries(value).filter((_, index) => index % 2 === first);
  return Object.fromEntries(kept.map(([name, inner]) => [name, withoutHalf(inner, first)]));
}
