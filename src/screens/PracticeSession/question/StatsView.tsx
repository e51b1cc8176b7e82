/*
 * Lays out the summary of a finished practice: a ring for the share of correct answers, a row of
 * figures and a button to leave. Values that the report lacks are dropped one by one, so a partial
 * report still gives a usable page. If the report says that nothing was answered, a picture and a
 * short message take the place of the ring, the figures and the children.
 */
import type { SessionReport } from '@kovani/app/models/practice/session';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, HeadingAppbar, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { twoDigits } from '@kovani/app/utils/calendar';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { ReactNode } from 'react';
import { BUTTON_ROW, PRACTICE_BUTTON } from './questionSheets';

interface Props {
  readonly report: SessionReport;
  /**
   * Fills the ring only; the figures for correct and incorrect answers use the theme's colours.
   */
  readonly color: string;
  readonly onDone: () => void;
  /** Follows the figures; left out if there are none. */
  readonly children?: ReactNode;
}

export function StatsView({
  report: { name, correct, incorrect, timeTaken, xp },
  color,
  onDone,
  children,
}: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Stays undefined if either count is missing, which is different from 0. Undefined leaves out
  // just the ring, while 0 switches to the message for an unanswered practice and so also keeps
  // the ring from dividing by zero.
  const answered = correct === undefined || incorrect === undefined ? undefined : correct + incorrect;
  // The filter tests for undefined and not for falsy values, so a count of 0 is still shown. XP
  // appears only when positive: 20 becomes '+20', while 0 is left out. With 7 correct and 3
  // incorrect answers the ring is filled to 100 * 7 / 10 = 70 percent and reads '7 / 10'.
  const figures = [
    { label: 'Correct', value: correct, color: theme.colors.success },
    { label: 'Incorrect', value: incorrect, color: theme.colors.error },
    { label: 'Time', value: timeTaken === undefined ? undefined : timeText(timeTaken) },
    { label: 'XP', value: xp > 0 ? `+${xp}` : undefined },
  ].filter(({ value }) => value !== undefined);
  return (
    <ScreenWrapper hideToolbar>
      <KvScrollView contentContainerStyle={styles.content}>
        <KvView>
          <Beginning label="Practice summary" of="page">
            <HeadingAppbar isTitle={false} text="Practice summary" style={styles.centred} />
          </Beginning>
          <P text={name} style={styles.centred} />
        </KvView>
        {answered === 0 ? (
          <>
            <Picture name="practice" />
            <P text="You didn't answer any questions this time." style={styles.centred} />
          </>
        ) : (
          <>
            {correct !== undefined && answered !== undefined && (
              <AnimatedProgressRing
                hasRoundEnds
                size={160}
                strokeWidth={12}
                fillColor={color}
                fillPercentage={(100 * correct) / answered}
              >
                <H1 text={`${correct} / ${answered}`} />
                <Span text="correct answers" />
              </AnimatedProgressRing>
            )}
            <KvView style={styles.figures}>
              {figures.map((figure) => (
                <KvView
                  key={figure.label}
                  accessible
                  aria-label={`${figure.label}: ${figure.value}`}
                  style={styles.figure}
                >
                  <H2 text={figure.value} style={{ color: figure.color ?? theme.colors.heading }} />
                  <Span text={figure.label} />
                </KvView>
              ))}
            </KvView>
            {children}
          </>
        )}
      </KvScrollView>
      <ButtonRow style={BUTTON_ROW}>
        <Button {...PRACTICE_BUTTON} label="Done" onPress={onDone} testId="practice_stats_done_button" />
      </ButtonRow>
    </ScreenWrapper>
  );
}

/**
 * Both parts are rounded down, so 59.9 seconds count as 59 and the seconds part never reaches 60.
 * For example, 125 gives 2 minutes and 5 seconds. Minutes aren't carried into hours: 3725 gives 62
 * minutes and 5 seconds.
 */
const timeText = (seconds: number) => `${Math.floor(seconds / 60)}m ${twoDigits(Math.floor(seconds % 60))}s`;

/**
 * With flexGrow the content fills at least the height of the scroll view, which is what lets
 * justifyContent centre a short page; a longer one still scrolls. Each figure has flex 1, so those
 * left after filtering share the row equally.
 */
const sheets = themedSheets((colors) => ({
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_LARGE,
    padding: T.SPACING_SMALL,
  },
  centred: { textAlign: 'center' },
  figures: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    paddingVertical: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV2,
  },
  figure: { flex: 1, alignItems: 'center' },
}));
