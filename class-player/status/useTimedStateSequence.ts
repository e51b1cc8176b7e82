import { useEffect, useState } from 'react';

/** Each state with the milliseconds, counted from the view's appearance, at which it begins. */
export type TimedStateSequence<State> = readonly [
  readonly [State, 0],
  ...(readonly (readonly [State, number])[]),
];

/** The state that the view has reached. Pass a constant: a new sequence starts its timers again. */
export function useTimedStateSequence<State>(sequence: TimedStateSequence<State>): State {
  const [step, setStep] = useState(0);
  useEffect(() => {
    const timers = sequence.slice(1).map(([, time], at) => setTimeout(() => setStep(at + 1), time));
    return () => timers.forEach(clearTimeout);
  }, [sequence]);
  return (sequence[step] ?? sequence[0])[0];
}
