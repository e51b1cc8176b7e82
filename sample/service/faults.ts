import { isRecord, readOptionalNumber, readOptionalText, readRecord } from '@kovani/platform/read';

/**
 * A lost connection, no answer at all, or an answer that isn't what it should be. With `nulls`, records keep
 * only their ids and types.
 */
const KINDS = ['lost', 'silent', 'html', 'half', 'otherHalf', 'nulls', 'cut'] as const;

/** What goes wrong with requests: they are answered late, wrongly or never. */
interface Fault {
  /** A part of the addresses that it concerns; all of them without it. */
  readonly path?: string;
  /** How many requests it concerns; all of them without it. */
  readonly times?: number;
  /** Milliseconds before the answer. */
  readonly delay?: number;
  /** An error status, or another way in which the response fails. */
  readonly answer?: number | (typeof KINDS)[number];
}

/** The fault that a record from outside describes, if it describes one. */
export function readFault(value: unknown): Fault | undefined {
  const { path, times, delay, answer } = readRecord(value);
  const fault = {
    path: readOptionalText(path),
    times: readOptionalNumber(times),
    delay: readOptionalNumber(delay),
    answer: KINDS.find((kind) => kind === answer) ?? readOptionalNumber(answer),
  };
  return fault.delay || fault.answer ? fault : undefined;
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
    list: () => faults.map(({ fault }) => fault),
    next(address) {
      const due = faults.find(({ fault }) => address.includes(fault.path ?? ''));
      if (!due) return undefined;
      due.left -= 1;
      if (due.left <= 0) faults = faults.filter((other) => other !== due);
      return due.fault;
    },
  };
}

/** Waits, and breaks the connection where the fault asks for it. */
export async function applyFault({ delay, answer }: Fault, signal: AbortSignal) {
  if (delay) await new Promise<void>((resolve) => setTimeout(() => resolve(), delay));
  if (answer === 'lost') throw new TypeError('Failed to fetch');
  if (answer === 'silent') {
    signal.throwIfAborted();
    await new Promise((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason));
    });
  }
}

/** An answer's text as the fault spoils it. */
export function spoil({ answer }: Fault, text: string): string {
  switch (answer) {
    case 'html':
      return '<!doctype html><html><body><h1>502 Bad Gateway</h1></body></html>';
    case 'half':
    case 'otherHalf':
      return JSON.stringify(withoutHalf(JSON.parse(text), answer === 'half' ? 0 : 1));
    case 'nulls':
      return JSON.stringify(JSON.parse(text), (name, value) =>
        typeof value === 'object' || /^(uid|id|.*type)$/.test(name) ? value : null,
      );
    case 'cut':
      return text.slice(0, text.length / 2);
    default:
      return text;
  }
}

/** Every record keeps every second field, starting with field `first`. */
function withoutHalf(value: unknown, first: number): unknown {
  if (Array.isArray(value)) return value.map((item) => withoutHalf(item, first));
  if (!isRecord(value)) return value;
  const kept = Object.entries(value).filter((_, index) => index % 2 === first);
  return Object.fromEntries(kept.map(([name, inner]) => [name, withoutHalf(inner, first)]));
}
