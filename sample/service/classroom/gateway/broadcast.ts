import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import type { UnknownRecord } from '@kovani/platform/read';
import { type Classroom, perClass } from '../Classroom';
import { countEventsUntil, eventAt } from '../script';

/** What can happen to an event on its way. */
export const FAULTS = ['lose', 'double', 'delay', 'garble'] as const;

/** What the educator sends through the gateway. */
class Broadcast {
  /** The educator's connection came or went. */
  readonly onPresence = new Listeners();
  /** Messages from the gateway itself to all who listen, such as a slow-link report. */
  readonly onNotice = new Listeners<[notice: UnknownRecord]>();
  readonly #faults = new Map<number, (typeof FAULTS)[number]>();
  readonly #absences: { readonly from: number; to: number }[] = [];

  constructor(private readonly classroom: Classroom) {}

  get isPublishing(): boolean {
    return this.classroom.state === 10 && this.#absences.at(-1)?.to !== Number.POSITIVE_INFINITY;
  }

  /** When the educator was away, by the class's clock. The recording lacks these times. */
  get absences(): readonly { readonly from: number; readonly to: number }[] {
    return this.#absences;
  }

  /** How many events have been sent; the last one of an ended class says so. */
  get count(): number {
    return this.#taught + Number(this.classroom.state === 20);
  }

  get #taught(): number {
    return this.classroom.item ? countEventsUntil(this.classroom.elapsed) : 0;
  }

  textOf(id: number): string {
    const { startedAt, elapsed } = this.classroom;
    if (id > this.#taught) {
      return JSON.stringify({
        id,
        plugin: PLUGINS.Control,
        d: { e: EVENTS.CLASS_END },
        ct: startedAt + elapsed,
      });
    }
    const { data, ...event } = eventAt(startedAt, id);
    return JSON.stringify({ ...event, d: data });
  }

  setEducatorAway(isAway: boolean): void {
    const now = this.classroom.now();
    const last = this.#absences.at(-1);
    if (last) last.to = Math.min(last.to, now);
    if (isAway) this.#absences.push({ from: now, to: Number.POSITIVE_INFINITY });
    this.onPresence.emit();
  }

  /** Applies a fault to the next event that has none. The history keeps the event intact. */
  plan(fault: (typeof FAULTS)[number]): void {
    let id = this.count + 1;
    while (this.#faults.has(id)) id += 2;
    this.#faults.set(id, fault);
  }

  /** Sends each event as it falls due, from now on. */
  follow(send: (text: string) => void): Stop {
    let sent = this.count;
    const catchUp = () => {
      const { count } = this;
      while (sent < count) for (const text of this.#deliver(++sent)) send(text);
    };
    const stop = this.classroom.follow(catchUp);
    const end = this.classroom.onEnd.add(catchUp);
    return () => {
      stop();
      end.remove();
    };
  }

  #deliver(id: number): readonly string[] {
    const text = this.textOf(id);
    const late = this.#faults.get(id - 1) === 'delay' ? [this.textOf(id - 1)] : [];
    const spoiled = { lose: [], delay: [], double: [text, text], garble: [text.slice(0, 9), '{}', 'null'] };
    const fault = this.#faults.get(id);
    return [...(fault ? spoiled[fault] : [text]), ...late];
  }
}

export const broadcastOf = perClass((classroom) => new Broadcast(classroom));
