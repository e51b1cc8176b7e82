import { getTimeFormat, getTimeFormatInShortForm } from '@kovani/app/utils/durations';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { secondsLeft, useSecondsLeft } from '@kovani/platform/ui/useSecondsLeft';
import { useMemo, useRef, useState } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon, type IconProps } from '../icons/Icon';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../primitives/KvPrimitives';
import { H3 } from '../primitives/texts';

interface Props {
  /** Seconds to count down from. A new value restarts the count, also after it has run out. */
  readonly remainingTime?: number;
  /** In place of `remainingTime`: when the time is up, on the clock of `steadyNow`. */
  readonly deadline?: number;
  /** A new value restarts the count from `remainingTime`. */
  readonly parentId?: string | number;
  readonly onTimerEnds?: () => void;
  /** Called with the seconds left at 30, 20, 10 and 5. */
  readonly onEndWarning?: (seconds: number) => void;
  /** Has screen readers say when the last minute begins. */
  readonly warns?: boolean;
  /** Selects the short form, such as "1h : 2m : 5s". */
  readonly separator?: string;
  readonly prefixText?: string;
  readonly addSpaceBetweenUnits?: boolean;
  readonly appendRemainingLabel?: boolean;
  readonly hideIcon?: boolean;
  readonly icon?: KvGlyph;
  readonly IconColor?: IconProps['color'];
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

const WARNING_MARKS = [30, 20, 10, 5];

/** The whole seconds until a deadline on the clock of `steadyNow`. Re-renders its caller as they pass. */
export const useSecondsUntil = (deadline: number, onTick?: (seconds: number) => void) =>
  useSecondsLeft(deadline, { now: steadyNow, onTick });

function TimeText(props: Props & { readonly deadline: number }) {
  const { deadline, separator, prefixText = '', addSpaceBetweenUnits, appendRemainingLabel } = props;
  const lastReported = useRef<number>(undefined);
  const seconds = useSecondsUntil(deadline, (left) => {
    if (left === 0) props.onTimerEnds?.();
    else if (WARNING_MARKS.includes(left) && left !== lastReported.current) props.onEndWarning?.(left);
    lastReported.current = left;
  });
  const time = separator
    ? getTimeFormatInShortForm(seconds, `${separator} `)
    : prefixText + getTimeFormat(seconds, addSpaceBetweenUnits);
  return (
    <>
      <H3
        testId="clock_timer_text"
        text={appendRemainingLabel ? `${time}remaining ` : time}
        style={[DIGITS, props.textStyle]}
      />
      {props.warns && <Spoken text={seconds <= 60 && seconds > 45 ? 'One minute left' : ''} />}
    </>
  );
}

/** Counts down to a deadline, so a stall or a changed phone clock can't put it off. A tick renders one text. */
export function CountdownTimerText(props: Props) {
  const { remainingTime = 0, parentId, hideIcon, icon = 'time', IconColor = 'heading' } = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `parentId` restarts the count.
  const ownDeadline = useMemo(() => steadyNow() + remainingTime * 1000, [remainingTime, parentId]);
  const deadline = props.deadline ?? ownDeadline;
  const [endedDeadline, setEndedDeadline] = useState<number>();
  const styles = sheets(useKvTheme());
  const onTimerEnds = () => {
    setEndedDeadline(deadline);
    props.onTimerEnds?.();
  };
  if (endedDeadline === deadline) return null;
  return (
    <KvView
      style={[styles.row, props.containerStyle, secondsLeft(deadline, steadyNow()) === 0 && styles.hidden]}
    >
      {!hideIcon && <Icon kvIcon name={icon} size="belowMid" color={IconColor} />}
      <TimeText {...props} deadline={deadline} onTimerEnds={onTimerEnds} />
    </KvView>
  );
}

const DIGITS: TextStyle = { fontVariant: ['tabular-nums'] };

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    padding: T.SPACING_TINY,
    backgroundColor: colors.timerBg,
  },
  hidden: { display: 'none' },
}));
