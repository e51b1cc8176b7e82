import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { KvAnimated, KvEasing } from '../../primitives/KvPrimitives';

interface Options {
  /** The offset that the sheet slides in from. */
  readonly depth: number;
  readonly easesOut?: boolean;
}

/** A sheet's slide-in and slide-out animation. */
export class SheetMotion {
  readonly offset: KvAnimated.Value;
  readonly #depth: number;
  readonly #easing: (time: number) => number;

  constructor({ depth, easesOut }: Options) {
    this.offset = new KvAnimated.Value(depth);
    this.#depth = depth;
    this.#easing = easesOut ? KvEasing.out(KvEasing.quad) : KvEasing.linear;
  }

  slideIn() {
    this.#slide(0, 300, this.#easing).start();
  }

  /** Calls back when the animation finishes, unless it was interrupted. */
  slideOut(onFinished: () => void) {
    this.#slide(this.#depth, 200, KvEasing.linear).start(({ finished }) => {
      if (finished) onFinished();
    });
  }

  #slide(toValue: number, duration: number, easing: (time: number) => number) {
    return KvAnimated.timing(this.offset, { toValue, duration, easing, useNativeDriver: hasNativeDriver });
  }
}
