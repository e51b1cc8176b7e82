import { isRecord, readList, readRecord } from '../../src/utils/read';

/** What goes wrong: a status, a lost connection, no answer at all, or an answer that isn't what it should be. */
export type FaultKind = number | 'lost' | 'silent' | 'html' | 'half' | 'cut';

export interface Fault {
  /** A part of the addresses that it concerns; all of them without it. */
  readonly path?: string;
  /** How many requests it concerns; all of them without it. */
  readonly times?: number;
  /** Milliseconds before the answer. */
  readonly delay?: number;
  readonly answer?: FaultKind;
}

export interface Faults {
  add(fault: Fault): void;
  clear(): void;
  list(): readonly Fault[];
  /** The fault that concerns the address, counted down. */
  next(address: string): Fault | undefined;
}

export function createFaults(): Faults {
  let faults: { readonly fault: Fault; left: number }[] = [];
  return {
    add(fault) {
      faults.push({ fault, left: fault.times ?? Number.POSITIVE_INFINITY });
    },
    clear() {
      faults = [];
    },
    list: () => faults.filter(({ left }) => left > 0).map(({ fault }) => fault),
    next(address) {
      const due = faults.find(({ fault, left }) => left > 0 && address.includes(fault.path ?? ''));
      if (due) due.left--;
      return due?.fault;
    },
  };
}

/** Waits, and breaks the connection where the fault asks for it. */
export async function suffer(fault: Fault | undefined, signal?: AbortSignal | null) {
  if (fault?.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
  if (fault?.answer === 'lost') throw new TypeError('Failed to fetch');
  if (fault?.answer === 'silent') {
    await new Promise((_, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason));
    });
  }
}

const HTML = '<!doctype html><html><body><h1>502 Bad Gateway</h1></body></html>';

/** The answer as the fault spoils it. */
export function spoil(
  fault: Fault | undefined,
  status: number,
  body: unknown,
): { status: number; text: string } {
  const text = JSON.stringify(body);
  switch (fault?.answer) {
    case 'html':
      return { status, text: HTML };
    case 'half':
      return { status, text: JSON.stringify(withoutHalf(body)) };
    case 'cut':
      return { status, text: text.slice(0, text.length / 2) };
    default:
      return { status, text };
  }
}

/** Every record loses every second field. */
function withoutHalf(value: unknown): unknown {
  if (Array.isArray(value)) return readList(value).map(withoutHalf);
  if (!isRecord(value)) return value;
  const kept = Object.entries(readRecord(value)).filter((_, index) => index % 2 === 0);
  return Object.fromEntries(kept.map(([name, inner]) => [name, withoutHalf(inner)]));
}
