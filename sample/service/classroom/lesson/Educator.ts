/*
 * Turns calls such as pen(), write() and draw() into a timed list of board messages. The public
 * methods return the educator itself, so a lesson can be one chain, and the clock, the current
 * slide and the stroke number carry over from call to call. Each entry keeps its data as a
 * function of the round, so one recording can be played again at another place in the slide list.
 * Canvas messages go to the slide shown last, so show() comes before the strokes meant for it.
 */
import { DRAWING_MODE, EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { UnknownRecord } from '@kovani/platform/read';
import { choices } from '../../world/random';
import { handwrite, line, type Spot, type Stroke } from './handwriting';

/** Where one round of the lesson begins in the class's slide list. */
interface Round {
  readonly number: number;
  readonly firstSlide: number;
}

export interface ScriptEntry {
  /** Milliseconds from the start of the lesson. */
  readonly at: number;
  readonly plugin: string;
  readonly data: (round: Round) => UnknownRecord;
}

export const INK = {
  red: '#E0352B',
  blue: '#1558D6',
  green: '#0B8A4B',
  yellow: '#FFD83D',
  chalk: '#F4F6F0',
  sky: '#8FD8FF',
} as const;

const SAMPLE_TIME = 22;
const PEN_LIFT_TIME = 70;
/** Five units of the page; the wire counts thousandths of its width. */
const PEN_WIDTH = 4800;

/** Records what an educator does at the board, at the pace of a hand. */
export class Educator {
  readonly entries: ScriptEntry[] = [];
  readonly #random = choices('handwriting');
  readonly #page: Spot;
  #now = 0;
  #slide = 0;
  #strokes = 0;

  /** Spots are given on a page of this width and height. */
  constructor(page: Spot = [1600, 900]) {
    this.#page = page;
  }

  /** Waits until this second of the lesson. */
  at(seconds: number): this {
    // The clock never runs back: after strokes that lasted until 12 s, at(10) leaves it at 12 s.
    this.#now = Math.max(this.#now, seconds * 1000);
    return this;
  }

  show(slide: number): this {
    this.#slide = slide;
    return this.#send(PLUGINS.DrawingBoardControls, ({ firstSlide }) => ({
      e: EVENTS.SLIDE_CHANGE,
      s: firstSlide + slide,
    }));
  }

  pen(color: string, mode: string = DRAWING_MODE.MARKER, width = PEN_WIDTH / this.#page[0]): this {
    for (const data of [
      { e: EVENTS.MODE_CHANGE, m: mode },
      { e: EVENTS.CHANGE_COLOR, c: color },
      { e: mode === DRAWING_MODE.ERASER ? EVENTS.ERASER_STROKE_CHANGE : EVENTS.PEN_STROKE_CHANGE, s: width },
    ]) {
      this.#send(PLUGINS.DrawingBoardControls, () => data);
    }
    return this;
  }

  draw(...strokes: readonly Stroke[]): this {
    for (const stroke of strokes) {
      const number = ++this.#strokes;
      // A stroke of 5 spots takes 70 + 4 × 22 = 158 ms, and one of 3 spots takes 70 + 2 × 44 = 158
      // ms as well.
      const pace = stroke.length > 4 ? SAMPLE_TIME : 2 * SAMPLE_TIME;
      stroke.forEach((spot, at) => {
        const p = this.#toPoint(spot);
        this.#now += at === 0 ? PEN_LIFT_TIME : pace;
        // The round is part of the id, so stroke 7 is "1.7" in round 1 and "2.7" in round 2, and
        // the two don't clash.
        if (at === 0) this.#onCanvas((round) => ({ e: EVENTS.DOWN, p, oid: `${round.number}.${number}` }));
        else this.#onCanvas(() => ({ e: at === stroke.length - 1 ? EVENTS.UP : EVENTS.MOVE, p }));
      });
    }
    return this;
  }

  write(text: string, spot: Spot, size = 42): this {
    return this.draw(...handwrite(text, spot, size, this.#random));
  }

  /**
   * Leaves the yellow highlighter in hand; call pen() before writing on.
   */
  highlight([x, y]: Spot, length: number): this {
    return this.pen(INK.yellow, DRAWING_MODE.MARKER_HIGHLIGHTER, 26).draw(
      line([x, y], [x + length, y - 2], 0.006),
    );
  }

  point(path: Stroke): this {
    for (const spot of path) {
      this.#now += 3 * SAMPLE_TIME;
      this.#onCanvas(() => ({ e: EVENTS.POINTER, p: this.#toPoint(spot) }));
    }
    return this;
  }

  undo(): this {
    return this.#onCanvas(() => ({ e: EVENTS.UNDO }));
  }

  #toPoint([x, y]: Spot) {
    const [width, height] = this.#page;
    return { x: Math.round((x / width) * 1e4) / 1e4, y: Math.round((y / height) * 1e4) / 1e4 };
  }

  #onCanvas(data: ScriptEntry['data']): this {
    // Copied now, because the data function runs later, when show() may have moved on to another
    // slide.
    const slide = this.#slide;
    return this.#send(PLUGINS.CanvasWrapper, (round) => ({
      id: round.firstSlide + slide,
      data: data(round),
    }));
  }

  #send(plugin: string, data: ScriptEntry['data']): this {
    this.entries.push({ at: this.#now, plugin, data });
    return this;
  }
}
