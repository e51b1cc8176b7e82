import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { KvAnimated, KvEasing } from '../../primitives/KvPrimitives';

interface Options {
  /** How far below its place the sheet starts. */
  readonly depth: number;
  readonly easesOut?: boolean;
}

/** Moves a sheet up into its place and down out of it. */
export class SheetMotion {
  readonly offset: KvAnimated.Value;
  readonly #depth: number;
  readonly #easing: (time: number) => number;

  constructor({ depth, easesOut }: Options) {
    this.offset = new KvAnimated.Value(depth);
    this.#depth = depth;
    this.#easing = easesOut ? KvEasing.out(KvEasing.quad) : KvEasing.linear;
  }

  rise() {
    this.#slide(0, 300, this.#easing).start();
  }

  /** Calls back when the sheet is down, unless something else has moved it meanwhile. */
  sink(onDown: () => void) {
    this.#slide(this.#depth, 200, KvEasing.linear).start(({ finished }) => {
      if (finished) onDown();
    });
  }

  #slide(toValue: number, duration: number, easing: (time: number) => number) {
    return KvAnimated.timing(this.offset, { toValue, duration, easing, useNativeDriver: hasNativeDriver });
  }
}
