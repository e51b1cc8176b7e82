/*
 * Shows the learner's standing in contests: avatar, level, distance to the next level, and a chart
 * of past ratings if there are any. The current rating is first matched against the levels, and
 * the result supplies the label, its colour and the level bar. The info icon and the standing
 * itself both lead to the same callback.
 */
import { CARD_WIDTH, cardFrame, ROW } from '@kovani/app/components/contest/contestParts';
import { VantorRatingChart } from '@kovani/app/components/contest/VantorRatingChart';
import type { ContestRating } from '@kovani/app/models/contest/contest';
import { getLevelDetails, type RatingLevel } from '@kovani/app/models/contest/contestLevels';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { memo } from 'react';
import { RatingLevelBar } from './RatingLevelBar';

/**
 * The current rating decides the level, and the graph feeds the chart; the levels are needed by
 * both.
 */
interface Props {
  readonly rating: ContestRating;
  readonly levels: readonly RatingLevel[];
  /**
   * Used to find the current level and passed to the chart as well.
   */
  readonly avatar?: string;
  readonly onPress: () => void;
}

/**
 * Takes off the border on both sides: a card 300 wide with a border of 1 leaves 298.
 */
const INNER_WIDTH = CARD_WIDTH - 2 * T.BORDER_WIDTH;

/**
 * Memoised, so a new render of the screen skips this section while its props keep the same
 * references; an inline `onPress` would undo that.
 */
export const MyRatingSection = memo(function MyRatingSection({ rating, levels, avatar, onPress }: Props) {
  const styles = sheets(useKvTheme());
  // Without a matching level the whole section is left out, title included. Details without a next
  // level only drop the line about levelling up.
  const details = getLevelDetails(rating.currentRating, levels);
  if (!details) return null;
  return (
    <KvView>
      <KvView style={styles.title}>
        <H2 text="My rating" />
        <KvTouchable role="button" aria-label="About my rating" hitSlop={T.SPACING_SMALL} onPress={onPress}>
          <Icon kvIcon name="info" size="mid_save" color="heading" />
        </KvTouchable>
      </KvView>
      <KvView style={styles.card}>
        <KvTouchable style={styles.standing} onPress={onPress}>
          <Avatar size="large" uri={avatar} />
          <H2 text={details.current.label.toUpperCase()} style={{ color: details.current.color }} />
          {details.next && <Span text={`${details.nextLevelRatingDiff} more to level up`} />}
          <RatingLevelBar componentWidth={INNER_WIDTH} points={rating.currentRating} details={details} />
        </KvTouchable>
        {rating.graph.length > 0 && (
          <>
            <Divider />
            <H3 text="Lifetime Progress in Contests" style={styles.progress} />
            <VantorRatingChart
              levels={levels}
              graphData={rating.graph}
              componentWidth={INNER_WIDTH - T.SPACING_SMALL}
            />
          </>
        )}
      </KvView>
    </KvView>
  );
});

/**
 * The title row spreads the shared row first, so its own fields win where both set the same one.
 */
const sheets = themedSheets((colors) => ({
  title: { ...ROW, justifyContent: 'space-between', padding: T.SPACING_SMALL, marginTop: T.SPACING_TINY },
  card: cardFrame(colors),
  standing: { alignItems: 'center', gap: T.SPACING_MINIMUM, paddingVertical: T.SPACING_SMALL },
  progress: { marginTop: T.SPACING_SMALL, marginHorizontal: T.SPACING_SMALL },
}));
