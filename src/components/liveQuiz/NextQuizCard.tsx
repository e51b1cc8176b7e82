import type { NextQuiz } from '@kovani/app/models/liveQuiz';
import {
  type KvAnimated,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { timeLeftText, useSecondsToStart } from './ContestCountdownPill';
import { QuizButton } from './QuizButton';
import { QuizFacts } from './QuizFacts';
import { FILL_PARENT, TABULAR, textSize } from './quizStyles';
import { randomWait } from './SpreadRequests';

/** Seconds after its start at which a quiz gives way to the next one. */
const STALE_AFTER = 300;

interface Props {
  readonly nextQuizDetails: NextQuiz;
  readonly timeDiffServer: number;
  readonly joinScheduledQuiz: (code: string) => void;
  /** Called once per quiz, when it has become stale. */
  readonly refreshScheduledQuizData: () => void;
  readonly isJoining?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

function Countdown({ nextQuizDetails: { startTime }, timeDiffServer, refreshScheduledQuizData }: Props) {
  const timeLeft = useSecondsToStart(startTime, timeDiffServer);
  const isStale = timeLeft < -STALE_AFTER;
  // The card becomes stale on every phone at once.
  const [wait] = useState(randomWait);
  useTimeout(refreshScheduledQuizData, isStale ? wait : undefined);
  return (
    <KvView style={GROWS}>
      <Span text={timeLeft > 0 ? 'Next scheduled quiz starts in' : 'Last quiz started'} color="secondary" />
      <H1
        isTitle={false}
        text={timeLeft < 0 ? `${timeLeftText(-timeLeft)} ago` : timeLeftText(timeLeft)}
        style={TIME}
      />
    </KvView>
  );
}

export function NextQuizCard(props: Props) {
  const { nextQuizDetails: quiz, joinScheduledQuiz, isJoining, style } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvView style={[styles.card, style]}>
      <KvView style={styles.header}>
        <LinearGradientView
          colors={[theme.colors.cardBg, theme.colors.cardBgV3]}
          locations={STOPS}
          style={FILL_PARENT}
        />
        <Countdown {...props} />
        <QuizButton
          label="Join quiz"
          busy={isJoining}
          style={styles.button}
          onPress={() => joinScheduledQuiz(quiz.code)}
        />
      </KvView>
      <QuizFacts topic={quiz.topic} questions={quiz.questions} secondsPerQuestion={quiz.secondsPerQuestion} />
    </KvView>
  );
}

const block = (position: KvAnimated.Value | undefined, width: number | '100%', height: number) => (
  <Shimmer
    shimmerPosition={position}
    style={{ width: width === '100%' ? width : scaledSize(width), height, borderRadius: T.BORDER_RADIUS }}
  />
);

interface ShimmerProps {
  readonly shimmerPosition?: KvAnimated.Value;
  readonly style?: StyleProp<ViewStyle>;
}

export function NextQuizCardShimmer({ shimmerPosition: at, style }: ShimmerProps) {
  const styles = sheets(useKvTheme());
  const fact = (width: number) => (
    <KvView style={styles.blocks}>
      {block(at, 64, T.SPACING_SMALL)}
      {block(at, width, 21)}
    </KvView>
  );
  return (
    <KvView style={[styles.card, style]}>
      <KvView style={styles.header}>
        <KvView style={styles.blocks}>
          {block(at, 158, T.SPACING_SMALL)}
          {block(at, 77, T.SPACING_MEDIUM)}
        </KvView>
        {block(at, 82, T.SPACING_LARGE)}
      </KvView>
      <KvView style={styles.header}>{fact(176)}</KvView>
      <KvView style={styles.header}>
        {fact(T.SPACING_XLARGE)}
        {fact(T.SPACING_XLARGE)}
      </KvView>
    </KvView>
  );
}

/** The Tests tab's touchpoints and next quiz while they load. */
export function UpcomingLiveQuizPageShimmer() {
  const at = useShimmerPosition();
  const styles = sheets(useKvTheme());
  return (
    <KvView role="progressbar" aria-label="Loading" style={styles.page}>
      {block(at, '100%', T.SPACING_XXXXLARGE)}
      {block(at, '100%', T.SPACING_XXXXLARGE)}
      <KvView style={styles.spread}>
        <KvView style={GROWS}>{block(at, '100%', T.ICON_SIZE_GINORMOUS)}</KvView>
        <KvView style={GROWS}>{block(at, '100%', T.ICON_SIZE_GINORMOUS)}</KvView>
      </KvView>
      <KvView style={[styles.spread, styles.heading]}>
        {block(at, 152, T.SPACING_MEDIUM)}
        {block(at, 40, T.SPACING_SMALL)}
      </KvView>
      <NextQuizCardShimmer shimmerPosition={at} />
    </KvView>
  );
}

const STOPS = [0.71, 1];
const GROWS = { flex: 1 };
const TIME = [textSize(T.fontSize24), TABULAR];

const sheets = themedSheets((colors) => ({
  card: {
    overflow: 'hidden',
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  button: { minWidth: scaledSize(100) },
  blocks: { flex: 1, gap: T.SPACING_MINIMUM },
  page: { flex: 1, overflow: 'hidden', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  spread: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: T.SPACING_SMALL,
  },
  heading: { paddingTop: T.SPACING_MEDIUM, borderTopWidth: T.BORDER_WIDTH, borderColor: colors.divider },
}));
