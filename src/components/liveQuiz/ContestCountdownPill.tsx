import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursMinutesSeconds } from '@kovani/app/utils/durations';
import { getRemainingTimeForCurrentSection } from '@kovani/app/utils/serverTime';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { PILL_TEXT, QuizTimerPill } from './QuizTimerPill';
import { TABULAR } from './quizStyles';

/** Seconds until a time on the server's clock, negative after it. Re-renders its caller every second. */
export const useSecondsToStart = (startTime: number, timeDiffServer: number) =>
  useTimed(() => Math.round(getRemainingTimeForCurrentSection(startTime, timeDiffServer) / 1000));

/** "1m 5s"; zero once the time has passed. */
export const timeLeftText = (seconds: number) => getHoursMinutesSeconds(Math.max(0, seconds)).trimStart();

interface Props {
  /** On the server's clock. */
  readonly startTime: number;
  readonly timeDiffServer: number;
  /** Called every second from the target time on. */
  readonly timeRemainingZeroCallback?: () => void;
  readonly preText?: string;
  readonly style?: StyleProp<ViewStyle>;
}

function CountdownText({
  startTime,
  timeDiffServer,
  timeRemainingZeroCallback,
  preText = 'Starts in',
}: Props) {
  const seconds = useSecondsToStart(startTime, timeDiffServer);
  const onZero = useEffectEvent(() => timeRemainingZeroCallback?.());
  // biome-ignore lint/correctness/useExhaustiveDependencies: checked at each tick.
  useEffect(() => {
    // A screen has no start time until its first poll. The rounded seconds are at zero too early.
    if (startTime > 0 && getRemainingTimeForCurrentSection(startTime, timeDiffServer) <= 0) onZero();
  }, [startTime, timeDiffServer, seconds]);
  return <Span text={`${preText.trimEnd()} ${timeLeftText(seconds)}`} style={[PILL_TEXT, TABULAR]} />;
}

export const ContestCountdownPill = (props: Props) => (
  <QuizTimerPill style={[CENTRED, props.style]}>
    <CountdownText {...props} />
  </QuizTimerPill>
);

const CENTRED = { alignSelf: 'center' } as const;
