import { steadyNow } from '@kovani/platform/device/steadyNow';
import { useLayoutEffect, useRef, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { P } from '../primitives/texts';

interface Props {
  readonly value: number;
  readonly format: (value: number) => string;
  readonly style?: StyleProp<TextStyle>;
}

const STEPS = 25;
/** Milliseconds. A slow phone skips steps rather than show a wrong number for longer. */
const DURATION = 500;

/** A number that counts from its old value to a new one, slowing down towards the end. */
export function CountingText({ value, format, style }: Props) {
  const [passing, setPassing] = useState<number>();
  const previous = useRef(value);

  useLayoutEffect(() => {
    const from = previous.current;
    previous.current = value;
    const size = Math.round((value - from) / STEPS);
    if (size === 0) return undefined;
    let timer: ReturnType<typeof setTimeout>;
    const since = steadyNow();
    const show = () => {
      const timeLeft = Math.max(0, 1 - (steadyNow() - since) / DURATION);
      const passed = size * Math.round(STEPS * (1 - timeLeft ** 2));
      const isLast = timeLeft === 0 || Math.abs(passed) >= Math.abs(value - from);
      setPassing(isLast ? undefined : from + passed);
      if (!isLast) timer = setTimeout(show, DURATION / STEPS);
    };
    show();
    return () => {
      clearTimeout(timer);
      setPassing(undefined);
    };
  }, [value]);

  return <P text={format(passing ?? value)} style={style} />;
}
