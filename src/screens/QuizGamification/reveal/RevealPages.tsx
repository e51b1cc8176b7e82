/*
 * Lays out the lower part of the result screens and the shapes shown while they load. RevealPages
 * keeps no flags itself: it reads what RevealFlow reported, slides a row of two pages by one
 * screen width when the leaderboard is due, and hands each bar its duration. The two placeholders
 * share AnswerPlaceholder, which uses the same height and the same style for the bars as the real
 * pages, so that little moves when the data arrives.
 */
import { AnimatedFillBar, useProgress } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import {
  type KvAnimated,
  KvAnimatedView,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import type { ViewStyle } from 'react-native';
import type { RevealState } from './RevealFlow';

const TURN_TIME = 300;

interface Props {
  readonly reveal: RevealState;
  /**
   * A minimum for the pages, which may grow with their content; the placeholder card takes it as
   * its exact height.
   */
  readonly height: number;
  readonly answerPage: ReactNode;
  /**
   * Mounted only once showsLeaderboard is set, so its animations can't run unseen behind the
   * answer page.
   */
  readonly leaderboardPage: ReactNode;
}

/** The answer and the leaderboard as two pages that can't be swiped, with a time bar for each. */
export function RevealPages({ reveal, height, answerPage, leaderboardPage }: Props) {
  // A duration is undefined until a response for its section has been timed, and is passed to its
  // bar as it is.
  const {
    showsLeaderboard = false,
    answerPollTimerAnimationDuration,
    leaderboardTimerAnimationDuration,
  } = reveal;
  const width = deviceUtils.getScreenWidth();
  // Without a duration the progress rests at 0 and the answer page shows.
  const turn = useProgress(showsLeaderboard ? TURN_TIME : undefined);
  // On a screen 400 wide the row is 800 and each page 400. Halfway through the turn the row stands
  // at -200, at the end at -400, where the second page fills the window.
  const translateX = turn.interpolate({ inputRange: [0, 1], outputRange: [0, -width] });
  // The window clips the page that is off the screen. The answer page stays mounted after the
  // turn, so it is hidden from screen readers by aria-hidden instead.
  return (
    <KvView style={STYLES.window}>
      <KvAnimatedView
        style={[STYLES.pages, { width: 2 * width, minHeight: height, transform: [{ translateX }] }]}
      >
        <KvView aria-hidden={showsLeaderboard} style={STYLES.page}>
          {answerPage}
        </KvView>
        <KvView style={STYLES.page}>{showsLeaderboard && leaderboardPage}</KvView>
      </KvAnimatedView>
      <KvView style={STYLES.bars}>
        <AnimatedFillBar animationDuration={answerPollTimerAnimationDuration} />
        <AnimatedFillBar animationDuration={leaderboardTimerAnimationDuration} />
      </KvView>
    </KvView>
  );
}

interface PlaceholderProps {
  readonly height: number;
}

/**
 * The caller passes its own shimmer position, so that these blocks move in step with those above
 * them.
 */
function AnswerPlaceholder({
  height,
  position,
}: PlaceholderProps & { readonly position?: KvAnimated.Value }) {
  const { bg } = useKvTheme().colors;
  // The letters serve as keys for four columns and are not drawn. The bars get no duration because
  // the time left isn't known yet.
  return (
    <>
      <KvView style={[STYLES.card, { height, backgroundColor: bg }]}>
        {['A', 'B', 'C', 'D'].map((letter) => (
          <Shimmer key={letter} shimmerPosition={position} style={[STYLES.block, STYLES.column]} />
        ))}
      </KvView>
      <KvView style={STYLES.bars}>
        <AnimatedFillBar />
        <AnimatedFillBar />
      </KvView>
    </>
  );
}

/** A player's screen between two questions while it loads. */
export function QuizResultsShimmer({ height }: PlaceholderProps) {
  const position = useShimmerPosition();
  // The given style comes last, so it can override the shared one: the round block replaces the
  // corner radius this way.
  const block = (style: ViewStyle) => <Shimmer shimmerPosition={position} style={[STYLES.block, style]} />;
  return (
    <KvView role="progressbar" aria-label="Loading" style={STYLES.placeholder}>
      <KvView style={[STYLES.top, STYLES.faint]}>
        {block(STYLES.heading)}
        {block(STYLES.round)}
      </KvView>
      <KvView style={[STYLES.meter, STYLES.faint]}>{block({ height: T.SPACING_MID })}</KvView>
      <AnswerPlaceholder height={height} position={position} />
    </KvView>
  );
}

/**
 * The host's version has a line of text where the player's has a round animation and a meter, and
 * its blocks aren't faded.
 */
export function EducatorResultsPlaceholder({ height }: PlaceholderProps) {
  const position = useShimmerPosition();
  return (
    <KvView role="progressbar" aria-label="Loading" style={STYLES.placeholder}>
      <KvView style={STYLES.top}>
        <Shimmer shimmerPosition={position} style={[STYLES.block, STYLES.heading]} />
        <Shimmer shimmerPosition={position} style={[STYLES.block, STYLES.line]} />
      </KvView>
      <AnswerPlaceholder height={height} position={position} />
    </KvView>
  );
}

/**
 * The two bars share the width of 160 and the gap between them. A radius as large as its side
 * makes the round block a circle.
 */
const STYLES = {
  window: { overflow: 'hidden' },
  pages: { flexDirection: 'row' },
  page: { flex: 1, paddingHorizontal: T.SPACING_SMALL },
  bars: {
    alignSelf: 'center',
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    width: scaledSize(160),
    marginVertical: T.SPACING_SMALL,
  },
  placeholder: { flex: 1, paddingHorizontal: T.SPACING_SMALL },
  top: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_MEDIUM },
  faint: { opacity: 0.3 },
  meter: { marginBottom: T.SPACING_XLARGE },
  heading: { width: scaledSize(200), height: T.SPACING_MEDIUM },
  line: { width: scaledSize(164), height: T.SPACING_MID },
  block: { borderRadius: T.BORDER_RADIUS_BIG },
  round: { width: T.ICON_SIZE_GINORMOUS, height: T.ICON_SIZE_GINORMOUS, borderRadius: T.ICON_SIZE_GINORMOUS },
  card: {
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  column: { flex: 1, height: '100%' },
} as const;
