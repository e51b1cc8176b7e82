import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import type { World } from '../world';
import { findScheduleItem, phaseOf, type ScheduleItem } from '../world/schedule';

const TICK_MS = 25;

/** A running class: its clock, and the commands that change it. Times are in milliseconds. */
export class Classroom {
  /** The network between the learners and the class broke; it stays broken while `isCut`. */
  readonly onCut = new Listeners();
  readonly onEnd = new Listeners();
  #startedAt: number;
  #skew = 0;
  #heldAt: number | undefined;
  #minimumSeconds = 0;
  #cutUntil = 0;
  #endedAt: number | undefined;
  readonly #ticks = new Set<() => void>();

  constructor(
    readonly world: World,
    /** The lesson's uid, or that of a mentoring room. */
    readonly uid: string,
    /** For a mentoring room, which isn't scheduled: it starts with the first request. */
    readonly item: ScheduleItem | undefined = findScheduleItem(uid),
  ) {
    this.#startedAt = item ? world.clock.at(item.begins) : world.clock.now();
  }

  /** The class clock, which `advance` puts ahead of the world's. */
  now(): number {
    return (this.#heldAt ?? this.world.clock.now()) + this.#skew;
  }

  get startedAt(): number {
    return this.#startedAt;
  }

  /** How much has been taught; negative before the start. */
  get elapsed(): number {
    return Math.min((this.#endedAt ?? this.now()) - this.#startedAt, this.seconds * 1000);
  }

  /** The planned length. */
  get seconds(): number {
    return Math.max(this.item?.seconds ?? 1800, this.#minimumSeconds);
  }

  /** As the servers number it: not started, live or ended. */
  get state(): 0 | 10 | 20 {
    if (this.elapsed < 0 || (this.item && phaseOf(this.item, this.world.clock) === 'cancelled')) return 0;
    return this.#endedAt === undefined && this.elapsed < this.seconds * 1000 ? 10 : 20;
  }

  get isCut(): boolean {
    return Date.now() < this.#cutUntil;
  }

  /** Calls back as the class goes on: everything in the span (from, to] of `elapsed` is now due. */
  follow(listener: (from: number, to: number) => void): Stop {
    let last = this.elapsed;
    const tick = () => {
      const from = last;
      last = this.elapsed;
      if (last > from) listener(from, last);
    };
    const timer = setInterval(tick, TICK_MS);
    this.#ticks.add(tick);
    return () => {
      clearInterval(timer);
      this.#ticks.delete(tick);
    };
  }

  advance(milliseconds: number): void {
    this.#skew += milliseconds;
    for (const tick of this.#ticks) tick();
  }

  /** From now on only `advance` moves the class clock. */
  hold(): void {
    this.#heldAt ??= this.world.clock.now();
  }

  /** Moves the start so that this much of the class is over. At least ten minutes remain. */
  setElapsed(milliseconds: number): void {
    this.#startedAt = this.now() - milliseconds;
    this.#minimumSeconds = milliseconds / 1000 + 600;
  }

  cut(milliseconds = 0): void {
    this.#cutUntil = Date.now() + milliseconds;
    this.onCut.emit();
  }

  end(): void {
    if (this.#endedAt !== undefined) return;
    this.#endedAt = this.now();
    this.world.clock.endedClasses.set(this.uid, this.world.clock.now());
    for (const tick of this.#ticks) tick();
    this.onEnd.emit();
  }
}

const classrooms = new WeakMap<World, Map<string, Classroom>>();

/** Accepts the lesson's uid, with or without the prefix of a class id or chat room id. */
export function classroomOf(world: World, id: string): Classroom {
  const uid = id.replace(/^(ROOM|CHAT)/, '');
  const rooms = classrooms.get(world) ?? new Map<string, Classroom>();
  const classroom = rooms.get(uid) ?? new Classroom(world, uid);
  classrooms.set(world, rooms.set(uid, classroom));
  return classroom;
}

/** Gives each class its own copy of some state, made when it is first needed. */
export function perClass<State>(create: (classroom: Classroom) => State): (classroom: Classroom) => State {
  const states = new WeakMap<Classroom, State>();
  return (classroom) => {
    const state = states.get(classroom) ?? create(classroom);
    states.set(classroom, state);
    return state;
  };
}
