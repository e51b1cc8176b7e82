import { AnimatedFillBar, useProgress } from '@kovani/app/ui-components/composite/live/AnimatedFillBar';
import {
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
  readonly height: number;
  readonly answerPage: ReactNode;
  readonly leaderboardPage: ReactNode;
}

/** The answer and the leaderboard as two pages that only the quiz turns, with a time bar for each. */
export function RevealPages({ reveal, height, answerPage, leaderboardPage }: Props) {
  const { showsLeaderboard = false, answerTime, leaderboardTime } = reveal;
  const width = deviceUtils.getScreenWidth();
  const turn = useProgress(showsLeaderboard ? TURN_TIME : undefined);
  const translateX = turn.interpolate({ inputRange: [0, 1], outputRange: [0, -width] });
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
        <AnimatedFillBar animationDuration={answerTime} />
        <AnimatedFillBar animationDuration={leaderboardTime} />
      </KvView>
    </KvView>
  );
}

/** The screen between two questions while it loads. A host's has no meter. */
export function QuizResultsShimmer({
  height,
  isHost,
}: {
  readonly height: number;
  readonly isHost?: boolean;
}) {
  const position = useShimmerPosition();
  const { bg } = useKvTheme().colors;
  const block = (style: ViewStyle) => <Shimmer shimmerPosition={position} style={[STYLES.block, style]} />;
  return (
    <KvView role="progressbar" aria-label="Loading" style={STYLES.placeholder}>
      <KvView style={STYLES.top}>
        {block({ width: scaledSize(200), height: T.SPACING_MEDIUM })}
        {block(isHost ? { width: scaledSize(164), height: T.SPACING_MID } : STYLES.round)}
      </KvView>
      {!isHost && <KvView style={STYLES.faint}>{block({ height: T.SPACING_MID })}</KvView>}
      <KvView style={[STYLES.card, { height, backgroundColor: bg }]}>
        {['A', 'B', 'C', 'D'].map((letter) => (
          <Shimmer key={letter} shimmerPosition={position} style={[STYLES.block, STYLES.column]} />
        ))}
      </KvView>
      <KvView style={STYLES.bars}>
        <AnimatedFillBar />
        <AnimatedFillBar />
      </KvView>
    </KvView>
  );
}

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
  top: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_MEDIUM, opacity: 0.3 },
  faint: { marginBottom: T.SPACING_XLARGE, opacity: 0.3 },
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
