/*
 * Times three costs of a class's timeline: filing raw events, finding the position for a seek, and
 * drawing a crowded slide. All three rest on file, which turns raw events into an EventLists; for
 * the seek and the slide that happens once, outside the timed calls.
 */
import { Board } from '@kovani/class-player/canvas/Board';
import { EVENTS } from '@kovani/class-player/constants/wire';
import { EventLists } from '@kovani/class-player/timeline/EventLists';
import { readClassEvent } from '@kovani/class-player/timeline/events';
import { seekPositionAt } from '@kovani/class-player/timeline/seekPosition';
import { eventsBetween } from '@kovani/sample/service/classroom/script';
import { onCanvas } from '@kovani/sample/testTimeline';
import { compare } from '../compare';

const HOUR = 3_600_000;

function file(rawEvents: readonly unknown[]): EventLists {
  const lists = new EventLists({});
  for (const raw of rawEvents) {
    const event = readClassEvent(raw, false);
    // An event that readClassEvent gives nothing for is left out of the lists.
    if (event) lists.add(event);
  }
  return lists;
}

const hour = eventsBetween(0, -1, HOUR);
const hourAsText = JSON.stringify(hour);

compare("filing an hour of a class's events, against parsing them", {
  run: () => file(hour),
  baseline: () => JSON.parse(hourAsText),
});

const longClass = file(eventsBetween(0, -1, 3 * HOUR));

compare('a seek in a three-hour class, against scanning its events once', {
  run: () => seekPositionAt(longClass, 2.5 * HOUR),
  baseline: () => longClass.events.findIndex(({ time }) => time > 2.5 * HOUR),
});

const STROKE_LENGTH = 50;
/**
 * Dividing each remainder by its own modulus keeps both coordinates from 0 up to, but not
 * including, 1.
 */
const points = Array.from({ length: 20_000 }, (_, at) => ({ x: (at % 997) / 997, y: (at % 613) / 613 }));
const [crowdedSlide] = file(
  points.map((p, at) => {
    // Position 0 is a DOWN, 49 an UP and 50 the next DOWN; those between match no key and fall
    // back to MOVE, which makes 400 strokes.
    const e = { 0: EVENTS.DOWN, [STROKE_LENGTH - 1]: EVENTS.UP }[at % STROKE_LENGTH] ?? EVENTS.MOVE;
    return onCanvas(at, { e, p, oid: at });
  }),
).slides;

let height = 500;

compare('drawing a slide of 20,000 points for the first time, against listing them', {
  // Another height each time, or the outlines would come from the cache.
  run: () => crowdedSlide && new Board(crowdedSlide, ++height).figures,
  baseline: () => points.map(({ x, y }) => `${Math.round(x * 1e4) / 10} ${Math.round(y * height)}`).join('L'),
});
