/*
 * Draws the bar with the start button, and decides from the test's status whether it can be
 * pressed, what it says and how it looks. The status comes from the props on each render, so the
 * running times passed in can turn a waiting button into a start button without any event. A first
 * start also needs a ticked checkbox, which is the only state kept here. A locked test shows a
 * subscription notice above a button that still works, as the parent's press handler then leads to
 * the plans.
 */
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemeColors,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { type StartFacts, type StartStatus, startLabel, startStatus } from './startStatus';

interface Props extends StartFacts {
  /**
   * Passed on with the other props to the label, while the status rests on the inherited facts.
   */
  readonly testStartTime: string;
  readonly shouldShowCompletePayment: boolean;
  readonly programmeType: number | undefined;
  readonly isSorvex: boolean;
  /** Such a goal asks for no confirmation. */
  readonly isGtpGoal: boolean;
  /**
   * Disables the button and shows a spinner, which takes the place of the live icon.
   */
  readonly isStarting: boolean;
  readonly onPress: () => void;
  /** Reported only when the button opens the plans. */
  readonly eventData: EventProps;
}

/**
 * The order counts: whatever can be pressed is green, so 'start' reaches the grey case only while
 * the box is unticked. The statuses left at the end, such as 'joinAt' or 'cancelled', look like
 * plain text on no background.
 */
function buttonColors(status: StartStatus, canPress: boolean, colors: ThemeColors) {
  if (canPress) return { backgroundColor: colors.success, color: colors.onAccent };
  if (status === 'startsSoon') return { backgroundColor: colors.lightGreen, color: colors.success };
  if (status === 'start' || status === 'startLive')
    return { backgroundColor: colors.halfGreyVariant, color: colors.textSecondary };
  return { backgroundColor: 'transparent', color: colors.heading };
}

export function TestIntroStatusFooter(props: Props) {
  const { isGtpGoal, isSorvex, isStarting, programmeType, eventData, onPress } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Lives as long as the footer is mounted, so the tick survives the redraws of the countdown but
  // not a footer that was removed, for example while the page shows its loading state.
  const [isChecked, setChecked] = useState(false);
  const status = startStatus(props);
  const isFirstStart = status === 'start' || status === 'startLive';
  // With 'start' and an unticked box this is false, and a tick or a GTP goal makes it true.
  // 'startAgain' and 'locked' need no tick, and statuses such as 'startsSoon' or 'resultAfterLive'
  // can't be pressed whatever the box says.
  const canPress = isFirstStart ? isChecked || isGtpGoal : status === 'startAgain' || status === 'locked';
  const { backgroundColor, color } = buttonColors(status, canPress, theme.colors);
  return (
    <KvView style={styles.bar}>
      {isFirstStart && !isGtpGoal && (
        <KvTouchable
          role="checkbox"
          aria-label="I've read the test instructions"
          aria-checked={isChecked}
          testId="test_instruction_checkbox"
          style={styles.row}
          onPress={() => setChecked(!isChecked)}
        >
          <TickBox checked={isChecked} />
          <P color="primary" text=" I've read the " style={styles.lead} />
          <KvView>
            <P color="primary" text="test instructions" />
            <DashedLine
              dashThickness={T.BORDER_WIDTH}
              dashColor={theme.colors.heading}
              style={styles.underline}
            />
          </KvView>
        </KvTouchable>
      )}
      {status === 'locked' && (
        <KvView style={[styles.row, styles.centred]}>
          <Icon kvIcon name="lock" size="mid" color="heading" />
          <P color="primary" text="This test requires " style={styles.lead} />
          <P bold color="primary" text={`${isSorvex ? 'Sorvex' : 'Kovani'} Subscription`} />
        </KvView>
      )}
      <KvTouchable
        {...(status === 'locked' && eventData)}
        role="button"
        disabled={!canPress || isStarting}
        testId="test_start_button"
        style={[styles.button, { backgroundColor }]}
        onPress={onPress}
      >
        {isStarting && <ActivityIndicator color={color} />}
        {status === 'startLive' && !isStarting && (
          <Icon kvIcon name="updates" size="mid_save" color={color} />
        )}
        <H3
          text={startLabel(status, { ...props, isQuiz: programmeType === T.QUIZ })}
          style={[styles.label, { color }]}
        />
      </KvTouchable>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  bar: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    gap: T.SPACING_TINY,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.white,
  },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: T.SPACING_LARGE },
  underline: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  centred: { justifyContent: 'center' },
  lead: { marginLeft: T.SPACING_MINIMUM },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    minHeight: scaledSize(48),
    borderRadius: T.BORDER_RADIUS,
  },
  label: { flexShrink: 1, textAlign: 'center' },
}));
