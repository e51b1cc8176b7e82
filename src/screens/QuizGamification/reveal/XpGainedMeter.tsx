/*
 * Draws the points for one question as a bar with zero in its middle, the amount in a bubble above
 * it and a caption below. The points become a signed distance from the centre, tip, which places
 * the fill, the knob and the bubble alike. The bar fills first, then the bubble appears, and last
 * the coins, which a contest leaves out. As the component is memoised, it renders again only when
 * one of its props changes.
 */
import { useProgress } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import { Coin } from '@kovani/app/components/liveQuiz/Coin';
import { FILL_PARENT, ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type KvAnimated,
  KvAnimatedView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { ordinalSuffixOf } from '@kovani/app/utils/ordinalSuffixOf';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';

/** The XP that fills one side of the bar. */
const MAX_XP = 120;

interface Props {
  /**
   * Negative for a loss. The fill and the knob aren't limited, so the value should lie between
   * -MAX_XP and MAX_XP.
   */
  readonly xpGained: number;
  readonly credits: number;
  /**
   * Counted from zero: 2 gives the third question in the caption, and an absent index counts as
   * the first.
   */
  readonly questionIndex?: number;
  readonly isContest: boolean;
}

/**
 * One progress value drives both effects: the content becomes opaque while it rises by
 * SPACING_MINIMUM to its place.
 */
const fadeIn = (progress: KvAnimated.Value) => ({
  opacity: progress,
  transform: [
    { translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [T.SPACING_MINIMUM, 0] }) },
  ],
});

/** A bar that fills from its centre: to the right for a gain, to the left for a loss. */
export const XpGainedMeter = memo(function XpGainedMeter({
  xpGained,
  credits,
  questionIndex = 0,
  isContest,
}: Props) {
  // The times form a chain: the bubble's 1000 is the length of the fill, and the coins' 1500 adds
  // the bubble's 500. All three hooks run in a contest too, since hooks can't be conditional.
  const [fill, bubble, coin] = [useProgress(1000), useProgress(500, 1000), useProgress(500, 1500)];
  // Half the width of the track: the meter's padding of SPACING_SMALL on either side is taken off,
  // so the two must change together.
  const half = deviceUtils.getScreenWidth() / 2 - T.SPACING_SMALL;
  // With a half of 180, a gain of 60 gives 90 and a loss of 30 gives -45.
  const tip = (half * xpGained) / MAX_XP;
  const unit = isContest ? '' : ' XP';
  // The bubble stays on the screen at the ends of the bar.
  const bubbleLeft = Math.max(0, Math.min(half + tip - BUBBLE / 2, 2 * half - BUBBLE));
  // The knob follows the end of the fill because both use the same progress: for a tip of 90,
  // halfway through, the knob is 45 from the centre and the fill is scaled to 45.
  const translateX = fill.interpolate({ inputRange: [0, 1], outputRange: [0, tip] });
  // A tip of -45 with a half of 180 puts the fill at 135 with a width of 45. Scaling from its
  // right edge makes it grow away from the centre, and the angle of 270 keeps the white end of the
  // gradient at the tip.
  return (
    <KvView style={STYLES.meter}>
      <KvView style={[STYLES.group, { marginLeft: bubbleLeft }]}>
        {!isContest && (
          <KvAnimatedView style={[STYLES.row, fadeIn(coin)]}>
            <Coin />
            <H3Bold text={String(credits)} style={ON_BLUE} />
          </KvAnimatedView>
        )}
        <KvAnimatedView style={[STYLES.bubble, fadeIn(bubble)]}>
          <H3Bold text={`${xpGained > 0 ? '+' : ''}${xpGained}${unit}`} numberOfLines={1} style={STYLES.xp} />
        </KvAnimatedView>
      </KvView>
      <KvView style={STYLES.track}>
        <KvAnimatedView
          style={[
            STYLES.fill,
            {
              left: half + Math.min(0, tip),
              width: Math.abs(tip),
              transformOrigin: tip < 0 ? 'right' : 'left',
              transform: [{ scaleX: fill }],
            },
          ]}
        >
          <LinearGradientView
            colors={FILL_COLORS}
            locations={FILL_STOPS}
            angle={tip < 0 ? 270 : 90}
            style={FILL_PARENT}
          />
        </KvAnimatedView>
        <KvView style={[STYLES.centre, { left: half }]} />
        <KvAnimatedView style={[STYLES.knob, { left: half - KNOB / 2, transform: [{ translateX }] }]} />
      </KvView>
      <KvView style={STYLES.row}>
        <Icon kvIcon name="star-filled" size="mid_save" color="white_pure" />
        <H4
          text={`${isContest ? 'Score' : 'XP'} gained for ${ordinalSuffixOf(questionIndex + 1)} question`}
          style={STYLES.caption}
        />
        <Span text={`max ${MAX_XP}${unit}`} style={ON_BLUE} />
      </KvView>
    </KvView>
  );
});

/**
 * Half of this is taken off to centre the bubble over the tip. With a half of 180 and a bubble of
 * 84, a tip of 90 puts it at 228, while a tip of 180 would give 318 and is held at 276.
 */
const BUBBLE = scaledSize(84);
const KNOB = T.SPACING_MEDIUM;
const FILL_COLORS = [T.COLOR_APP_BACK_CLEAR, T.COLOR_WHITE];
/**
 * The gradient is fully white from 80% of its length on.
 */
const FILL_STOPS = [0, 0.8];

/**
 * The track doesn't clip its content, so at a full gain or loss half of the knob can stand out
 * beyond its end.
 */
const STYLES = {
  meter: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingTop: 0 },
  group: { width: BUBBLE, alignItems: 'center', gap: T.SPACING_MINIMUM },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  bubble: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: T.COLOR_WHITE,
  },
  xp: { color: T.COLOR_BLUE_VARIANT },
  track: {
    height: T.SPACING_MID,
    justifyContent: 'center',
    borderRadius: T.SPACING_MID,
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
  },
  fill: { position: 'absolute', top: 0, bottom: 0 },
  centre: { position: 'absolute', top: 0, bottom: 0, width: T.BORDER_WIDTH, backgroundColor: T.COLOR_WHITE },
  knob: {
    position: 'absolute',
    width: KNOB,
    height: KNOB,
    borderRadius: KNOB,
    backgroundColor: T.COLOR_WHITE,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.3)',
  },
  caption: { ...ON_BLUE, flex: 1 },
} as const;
