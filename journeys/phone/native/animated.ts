/**
 * Simulates native animations with timers alone. A started animation stays in a map under its id
 * until its timer or a stop removes it, and whichever comes first calls its end callback, with
 * finished telling the two apart.
 */
type OnEnd = (result: { finished: boolean; value: number; offset: number }) => void;

interface Animation {
  readonly frames?: readonly number[];
  readonly toValue?: number;
  readonly iterations?: number;
}

const FRAME = 1000 / 60;
/** How long a spring or a decay takes to rest, roughly. */
const REST_TIME = 400;

/** React Native's NativeAnimatedModule. Nothing moves, but each animation ends in its time. */
export function createAnimated() {
  const running = new Map<number, { readonly end: OnEnd; readonly timer?: ReturnType<typeof setTimeout> }>();
  return {
    startAnimatingNode(id: number, _node: number, animation: Animation, end: OnEnd) {
      const { frames, toValue = 0, iterations = 1 } = animation;
      const isEndless = iterations < 0;
      // Without a timer, an endless animation ends only through stopAnimation.
      if (isEndless) return void running.set(id, { end });
      // With 30 frames this is 30 * 1000 / 60 = 500 ms, and two iterations make it 1000 ms.
      const duration = (frames ? frames.length * FRAME : REST_TIME) * iterations;
      const finish = () => {
        // Removed before the callback runs, so that an animation which the callback starts under
        // the same id stays in the map.
        running.delete(id);
        end({ finished: true, value: toValue, offset: 0 });
      };
      running.set(id, { end, timer: setTimeout(finish, duration) });
    },
    stopAnimation(id: number) {
      const animation = running.get(id);
      if (!animation) return;
      clearTimeout(animation.timer);
      running.delete(id);
      animation.end({ finished: false, value: 0, offset: 0 });
    },
    getValue: (_node: number, tell: (value: number) => void) => tell(0),
  };
}
