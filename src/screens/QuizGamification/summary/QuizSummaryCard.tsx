/*
 * Draws the card at the top of the summary: a header with the rank or the number of learners, and
 * below it four figures. A host gets the header alone. A learner gets either the figures or a
 * block to load them again, not both. Values are turned into text by the helpers of
 * summaryValues.ts, which write a hyphen for a missing one, so the layout stands before the data
 * arrives.
 */
import { Coin } from '@kovani/app/components/liveQuiz/Coin';
import { QuizTimerPill } from '@kovani/app/components/liveQuiz/QuizTimerPill';
import { ON_BLUE, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import {
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { GROWS } from '../BluePage';
import { MissingResultBackground } from '../backgrounds';
import { accuracyText, orHyphen, rankText, type SummaryValues } from './summaryValues';

interface ValueProps {
  readonly text: string;
  /**
   * The smaller part after the value, such as the total behind a slash or a percent sign.
   */
  readonly subText?: string;
  readonly color: string;
}

/**
 * The second text is nested in the first, so it flows on in the same line. `VALUE` and `SUB_TEXT`
 * are declared further down, which works because they are read only at rendering.
 */
const Value = ({ text, subText, color }: ValueProps) => (
  <KvText style={[VALUE, { color }]}>
    {text}
    <KvText style={[SUB_TEXT, { color }]}>{subText}</KvText>
  </KvText>
);

/**
 * The colour is left out because an item sets it from the theme. The header, on its blue ground,
 * passes white.
 */
interface ItemProps extends Omit<ValueProps, 'color'> {
  readonly icon: ReactNode;
  readonly summaryTitle: string;
}

function QuizSummaryItem({ icon, summaryTitle, ...value }: ItemProps) {
  // `accessible` on the outer view makes the icon, the value and its title one element for a
  // screen reader, so the number is not read without its meaning.
  const theme = useKvTheme();
  return (
    <KvView accessible style={sheets(theme).item}>
      {icon}
      <KvView style={GROWS}>
        <Value {...value} color={theme.colors.heading} />
        <Span text={summaryTitle} color="secondary" />
      </KvView>
    </KvView>
  );
}

interface Props {
  readonly values: SummaryValues;
  /**
   * Decides the icon, the texts and whether there are figures at all.
   */
  readonly isHost: boolean;
  readonly onShareClick: () => void;
  /** Given if the learner's figures could not be loaded. */
  readonly onRetry?: () => void;
}

/** Empty until all of it has arrived. */
function resultText({ rank, learners }: SummaryValues, isHost: boolean): string {
  // Only undefined counts as not yet arrived. A rank of -1 passes and is written as a hyphen by
  // `rankText`. A host has no rank, so the number of learners is enough.
  if (learners === undefined || (!isHost && rank === undefined)) return '';
  return isHost
    ? `Total learners joined: ${learners}`
    : `Awesome! Your rank is ${rankText({ rank })} of ${learners}`;
}

function QuizSummaryHeader({ values, isHost, onShareClick }: Props) {
  const styles = sheets(useKvTheme());
  // Used in two places: as the main value for a host, and behind the slash after a learner's rank.
  const learners = orHyphen(values.learners);
  // `Beginning` gets the result as one full sentence, since the visible text is split into a
  // title, a value and a smaller part. The label stays empty until that sentence is complete.
  return (
    <KvView style={styles.header}>
      <MissingResultBackground />
      <Icon name={isHost ? 'groups' : 'emoji-events'} size="large" color="#FFCF5C" />
      <Beginning label={resultText(values, isHost)} of="result" style={GROWS}>
        <Span text={isHost ? 'Total learners joined' : 'Awesome! 🙌🏻 Your rank is'} style={ON_BLUE} />
        <Value
          text={isHost ? learners : rankText(values)}
          subText={isHost ? '' : ` / ${learners}`}
          color={T.COLOR_WHITE}
        />
      </Beginning>
      <QuizTimerPill materialIcon="share" label="Share" onPress={onShareClick} />
    </KvView>
  );
}

export function QuizSummaryCard(props: Props) {
  // `onRetry` doubles as the sign of a failure: if it is given, the retry block takes the place of
  // the figures. The summary screen does not load own figures for a host, so a host gets neither.
  const { values, isHost, onRetry } = props;
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.card}>
      <QuizSummaryHeader {...props} />
      {onRetry && <MissingBlocks onRetry={onRetry} />}
      {!isHost && !onRetry && (
        <KvView style={styles.items}>
          <QuizSummaryItem
            icon={<Icon name="check-circle" color="success" />}
            text={orHyphen(values.correct)}
            subText={` / ${orHyphen(values.questions)}`}
            summaryTitle="Correct Answers"
          />
          <QuizSummaryItem
            icon={<Coin size={T.ICON_SIZE_SMALL} />}
            text={orHyphen(values.credits)}
            summaryTitle="Credits earned"
          />
          <QuizSummaryItem
            icon={<Icon name="stars" color="verified" />}
            text={orHyphen(values.score)}
            summaryTitle="Total XP"
          />
          <QuizSummaryItem
            icon={<Icon name="track-changes" color="error" />}
            text={accuracyText(values)}
            subText="%"
            summaryTitle="Accuracy"
          />
        </KvView>
      )}
    </KvView>
  );
}

/**
 * Kept out of the themed sheets because these two do not depend on the theme. The colour is added
 * in `Value`.
 */
const VALUE = { ...textSize(T.fontSize20), fontFamily: T.AVERTA_FONT_BOLD };
const SUB_TEXT = { fontSize: T.fontSize14, fontFamily: T.AVERTA_FONT_NORMAL };

/**
 * Each item takes half the width and the row wraps, so the four figures stand two by two.
 */
const sheets = themedSheets((colors) => ({
  card: {
    overflow: 'hidden',
    margin: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV2,
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    minHeight: scaledSize(80),
    paddingHorizontal: T.SPACING_SMALL,
  },
  items: { flexDirection: 'row', flexWrap: 'wrap', rowGap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  item: { width: '50%', flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
}));
