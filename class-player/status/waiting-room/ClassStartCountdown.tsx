/*
 * Draws the time left before a class as a pie with a text below it. From a day away the text gives
 * the date of the start; closer than that, it gives minutes and seconds. The component holds no
 * state or timer, so the parent has to count down and pass two props that describe the same start.
 */
import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { formatDayAndTime } from '@kovani/class-player/utils/clockTexts';
import { getMinutes, padZero } from '@kovani/class-player/utils/texts';
import { StyleSheet } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { PRE_CLASS } from '../statusMessages';

/** The pie empties during the last fifteen minutes. */
const PIE_SECONDS = 900;
const PIE_SIZE = moderateScale(30);
/** A stroke twice as wide as its circle's radius draws a slice. */
const SLICE_RADIUS = 6;
/**
 * About 37.7 view box units, so that dash lengths can be given as shares of a turn.
 */
const FULL_TURN = 2 * Math.PI * SLICE_RADIUS;

/** From here on, the day says more than a count of minutes. */
const DAY_SECONDS = 86_400;

interface Props {
  /** In seconds. */
  readonly timeRemaining: number;
  /** In milliseconds. */
  readonly startsAt: number;
}

export function ClassStartCountdown({ timeRemaining, startsAt }: Props) {
  const { BLUE, BG_MAIN, TEXT_PRIMARY, TEXT_TERTIARY } = usePlayerTheme();
  // The share of the pie that is gone: 0 with 900 s or more left, 0.5 at 450 s and 1 at the start.
  // The dash covers this share and the gap after it is a full turn, so only one slice is cut. The
  // slice reaches 12 units out in a circle of 15, which leaves a blue rim.
  const emptied = Math.max(0, 1 - timeRemaining / PIE_SECONDS);
  // Exactly 86,400 s still shows the date; 86,399 s shows the timer.
  const isDaysAway = timeRemaining >= DAY_SECONDS;
  const unit = [STYLES.unit, { color: TEXT_TERTIARY }];
  return (
    <>
      <Svg aria-hidden width={PIE_SIZE} height={PIE_SIZE} viewBox="0 0 30 30">
        <Circle cx={15} cy={15} r={15} fill={BLUE} />
        <Circle
          cx={15}
          cy={15}
          r={SLICE_RADIUS}
          fill="none"
          stroke={BG_MAIN}
          strokeWidth={2 * SLICE_RADIUS}
          strokeDasharray={[emptied * FULL_TURN, FULL_TURN]}
          transform="rotate(-90 15 15)"
        />
      </Svg>
      <ThemedText weight="semibold" color="TEXT_TERTIARY" style={STYLES.label}>
        {isDaysAway ? PRE_CLASS.STARTS_ON : PRE_CLASS.STARTS_IN}
      </ThemedText>
      {isDaysAway ? (
        <KvTextUnscaled weight="bold" style={[STYLES.date, { color: TEXT_PRIMARY }]}>
          {formatDayAndTime(new Date(startsAt))}
        </KvTextUnscaled>
      ) : (
        <KvTextUnscaled role="timer" weight="bold" style={[STYLES.digits, { color: TEXT_PRIMARY }]}>
          {padZero(getMinutes(timeRemaining))}
          <KvTextUnscaled style={unit}>{'m  '}</KvTextUnscaled>
          {padZero(timeRemaining % 60)}
          <KvTextUnscaled style={unit}>s</KvTextUnscaled>
        </KvTextUnscaled>
      )}
    </>
  );
}

const STYLES = StyleSheet.create({
  label: { marginTop: moderateScale(10), textTransform: 'uppercase', letterSpacing: 0.8 },
  digits: { fontSize: moderateScale(36), lineHeight: moderateScale(46), fontVariant: ['tabular-nums'] },
  date: { fontSize: moderateScale(24), lineHeight: moderateScale(46) },
  unit: { fontSize: moderateScale(16) },
});
