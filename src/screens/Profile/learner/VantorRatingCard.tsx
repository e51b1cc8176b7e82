import { VantorRatingChart } from '@kovani/app/components/contest/VantorRatingChart';
import type { RatingPoint } from '@kovani/app/models/contest/contest';
import type { RatingLevel } from '@kovani/app/models/contest/contestLevels';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { memo } from 'react';

interface Props {
  readonly goalName?: string;
  readonly graphData: readonly RatingPoint[];
  readonly levels?: readonly RatingLevel[];
  readonly ratingPointsDifference?: number;
  /** In days. */
  readonly duration?: number;
  readonly onBlockPress?: () => void;
}

/** A learner's contest rating in one goal, as the profile shows it. */
export const VantorRatingCard = memo(function VantorRatingCard(props: Props) {
  const { goalName = 'IIT JEE', graphData, levels, ratingPointsDifference: change, duration = 30 } = props;
  return (
    <KvView style={styles.card}>
      <KvTouchable style={styles.header} onPress={props.onBlockPress}>
        <KvView style={styles.texts}>
          <H2 text={`${goalName} Vantor rating`} />
          {change !== undefined && (
            <Span text={`${change > 0 ? '+' : ''}${change} rating points in the last ${duration} days`} />
          )}
        </KvView>
        <Icon kvIcon name="info" size="mid_save" color="heading" />
      </KvTouchable>
      <VantorRatingChart alignYAxisTextToTop levels={levels} graphData={graphData} timePeriod={duration} />
    </KvView>
  );
});

const styles = {
  card: { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_SMALL },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;
