import { useTimeout } from '@kovani/platform/useTimeout';
import { useEffect, useState } from 'react';

const NOWHERE = Symbol('nowhere');

/** Each state with the milliseconds, counted from the view's appearance, at which it begins. */
export type TimedStateSequence<State> = readonly [
  readonly [State, 0],
  ...(readonly (readonly [State, number])[]),
];

/**
 * The state that the view has reached. Pass a constant: a new sequence starts its timers again. The last state's time
 * counts from the latest change of `progress`, if there is any.
 */
export function useTimedStateSequence<State>(sequence: TimedStateSequence<State>, progress?: unknown): State {
  const [step, setStep] = useState(0);
  const [stuckAt, setStuckAt] = useState<unknown>(NOWHERE);
  const [lastState, lastTime] = sequence[sequence.length - 1] ?? sequence[0];
  useEffect(() => {
    const timers = sequence.slice(1, -1).map(([, time], at) => setTimeout(() => setStep(at + 1), time));
    return () => timers.forEach(clearTimeout);
  }, [sequence]);
  useTimeout(() => setStuckAt(progress), lastTime, progress);
  return stuckAt === progress ? lastState : (sequence[step] ?? sequence[0])[0];
}
