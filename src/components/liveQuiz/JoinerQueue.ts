import type { Joiner } from '@kovani/app/models/liveQuiz';

interface Tile {
  readonly key: string;
  readonly learner: Partial<Joiner>;
}

/** The first joiners replace blanks, from the middle outwards. */
const CENTRED_JOINERS = 4;
/** More than fit on a screen. */
const MAX_TILES = 12;

/** Releases a lobby's joiners to its strip one at a time, each once. */
export class JoinerQueue {
  readonly #seen = new Set<string>();
  #shown = 0;
  /** The newest first. */
  tiles: readonly Tile[];

  constructor(blanks: number) {
    this.tiles = Array.from({ length: blanks }, (_, index) => ({ key: String(index), learner: {} }));
  }

  /** Shows the first of these learners who hasn't been shown yet, if any. */
  displayNewLearnerJoined(learners: readonly Joiner[]): readonly Tile[] {
    const learner = learners.find((each) => (each.name || each.avatar) && !this.#seen.has(keyOf(each)));
    if (!learner) return this.tiles;
    const tile = { key: keyOf(learner), learner };
    const slot = CENTRED_JOINERS - 1 - this.#shown;
    this.#seen.add(tile.key);
    this.#shown += 1;
    this.tiles =
      slot >= 0
        ? this.tiles.map((old, index) => (index === slot ? tile : old))
        : [tile, ...this.tiles].slice(0, MAX_TILES);
    return this.tiles;
  }
}

const keyOf = ({ name, avatar }: Joiner) => `${name}\n${avatar}`;
