import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { UnknownRecord } from '@kovani/platform/read';
import { PINNED_MESSAGE } from './lesson/chatLines';
import { CLIPS, solveClip } from './lesson/clips';
import type { ScriptEntry } from './lesson/Educator';
import { HANDOUT, LESSON_SECONDS, POLL, SLIDES, slideUid } from './lesson/outline';
import { teachLesson } from './lesson/teachLesson';

/** In milliseconds. A longer class repeats the lesson on fresh slides. */
export const LESSON_LENGTH = LESSON_SECONDS * 1000;

/** A timeline event as the educator's app sends it. */
interface StampedEvent {
  /** Counts the class's events from 1. */
  readonly id: number;
  readonly plugin: string;
  readonly data: UnknownRecord;
  readonly ct: number;
  readonly p_time: number;
}

const SYNC_INTERVAL = 10;
const PING_INTERVAL = 30;
const BLACKBOARD = '#1F2D2B';
const HANDOUT_COUNTDOWN = { e: EVENTS.HANDOUT_ANNOUNCEMENT, bs: 1, du: 5, hid: HANDOUT.uid };
const HANDOUT_BANNER_END = { ...HANDOUT_COUNTDOWN, bs: 0, du: 0 };

const entry = (seconds: number, plugin: string, data: ScriptEntry['data']): ScriptEntry => ({
  at: seconds * 1000,
  plugin,
  data,
});

/** The player replaces the host with its image server. */
const slideUrl = (name: string) => `https://slides.kovani.example/slides/${name}.svg`;

const every = (seconds: number) => Array.from({ length: LESSON_SECONDS / seconds }, (_, at) => at * seconds);

/** The deck is loaded at the start; the handout's slide is put into its middle when its time comes. */
function addSlides(): ScriptEntry[] {
  const handout = SLIDES.findIndex(({ name }) => name === 'handout');
  return SLIDES.map(({ name, at }, index) =>
    entry(index === handout ? at : 0, PLUGINS.DrawingBoardControls, ({ number, firstSlide }) => ({
      e: EVENTS.ADD_SLIDE,
      i: firstSlide + (index > handout ? index - 1 : index),
      uid: slideUid(index, number),
      ...(name === 'board' ? { bc: BLACKBOARD } : { u: slideUrl(name) }),
      ...(index === handout && { slideType: 'handout', meta: { hId: HANDOUT.uid } }),
    })),
  );
}

function askPoll(): ScriptEntry[] {
  const { at, id, pollId, seconds, answer } = POLL;
  const choices = POLL.labels.map((label, index) => ({
    id: index + 1,
    answer: label,
    count: POLL.counts[index],
  }));
  return [
    entry(at, PLUGINS.Poll, ({ number }) => ({
      e: EVENTS.OPEN_POLL,
      data: { id: id + number, a: POLL.labels[answer - 1], t: seconds },
    })),
    entry(at + seconds, PLUGINS.Poll, ({ number }) => ({
      e: EVENTS.CLOSE_POLL,
      data: { id: id + number, pid: pollId, data: choices },
    })),
  ];
}

function writeScript(): readonly ScriptEntry[] {
  return [
    ...every(PING_INTERVAL).map((at) =>
      entry(at, PLUGINS.Control, () => ({ data: { e: EVENTS.CLASS_PING } })),
    ),
    ...every(SYNC_INTERVAL).map((at) =>
      entry(at, PLUGINS.Control, ({ number }) => ({
        e: EVENTS.SYNC_TIME,
        v: (number * LESSON_SECONDS + at) / SYNC_INTERVAL + 1,
      })),
    ),
    ...addSlides(),
    ...teachLesson(),
    ...askPoll(),
    entry(PINNED_MESSAGE.at, PLUGINS.Chat, () => ({ type: 'message', text: PINNED_MESSAGE.text })),
    entry(HANDOUT.at - HANDOUT_COUNTDOWN.du, PLUGINS.DrawingBoardControls, () => HANDOUT_COUNTDOWN),
    entry(HANDOUT.at, PLUGINS.DrawingBoardControls, () => HANDOUT_BANNER_END),
  ].sort((one, other) => one.at - other.at);
}

let written: readonly ScriptEntry[] | undefined;

function script(): readonly ScriptEntry[] {
  written ??= writeScript();
  return written;
}

/** How many events the educator has sent this many milliseconds into a class. */
export function countEventsUntil(elapsed: number): number {
  if (elapsed < 0) return 0;
  const due = script().findLastIndex(({ at }) => at <= elapsed % LESSON_LENGTH) + 1;
  return Math.floor(elapsed / LESSON_LENGTH) * script().length + due;
}

function stamp({ at, plugin, data }: ScriptEntry, id: number, startedAt: number, number = 0): StampedEvent {
  const elapsed = number * LESSON_LENGTH + at;
  const round = { number, firstSlide: number * SLIDES.length };
  return { id, plugin, data: data(round), ct: startedAt + elapsed, p_time: elapsed * 1000 };
}

export function eventAt(startedAt: number, id: number): StampedEvent {
  const number = Math.floor((id - 1) / script().length);
  const found = script()[(id - 1) % script().length];
  if (!found) throw new Error(`A class has no event ${id}`);
  return stamp(found, id, startedAt, number);
}

/** The events sent after `from` and up to `to` milliseconds into a class; `from` −1 includes the first. */
export function eventsBetween(startedAt: number, from: number, to: number): StampedEvent[] {
  const before = countEventsUntil(from);
  return Array.from({ length: countEventsUntil(to) - before }, (_, at) =>
    eventAt(startedAt, before + at + 1),
  );
}

/** The events of a doubt's solution; none for a lesson that is no clip. */
export function clipEvents(startedAt: number, lessonUid: string): StampedEvent[] | undefined {
  const clip = CLIPS.find(({ uid }) => uid === lessonUid);
  if (!clip) return undefined;
  const slide = entry(0, PLUGINS.DrawingBoardControls, () => ({
    e: EVENTS.ADD_SLIDE,
    i: 0,
    u: slideUrl(clip.uid),
  }));
  return [slide, ...solveClip(clip)].map((step, at) => stamp(step, at + 1, startedAt));
}
