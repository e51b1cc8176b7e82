/*
 * Renders a rating as a row with a star, the value and, unless turned off, the number of ratings.
 * It formats nothing: both texts are shown as the caller supplies them.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import {
  AnalyticsComponent,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { Span } from '../primitives/texts';

interface Props extends ThemedProps {
  /** Such as "4.5"; 0 without ratings. */
  readonly rating?: string | number;
  /** Such as "(120 ratings)". */
  readonly numberOfRating?: string;
  /**
   * Defaults to true, so the count has to be switched off explicitly.
   */
  readonly showRatingsCount?: boolean;
  readonly showStarFirst?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

class RatingsView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'ratings', 'Component Name': 'Ratings' };
  }

  override render() {
    const { theme, rating, numberOfRating, showRatingsCount = true, showStarFirst, style } = this.props;
    // Built once and placed on one side of the star: the two opposite conditions below let exactly
    // one copy through. Leaving out `showStarFirst` puts the value before the star.
    const value = <Span text={rating} style={[VALUE, { color: theme.colors.orangeVariant }]} />;
    return (
      <KvView style={[ROW, style]}>
        {!showStarFirst && value}
        <Icon kvIcon name="star-filled" size="tiny" color="highlight" />
        {showStarFirst && value}
        {showRatingsCount && <Span text={numberOfRating} />}
      </KvView>
    );
  }
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM } as const;
const VALUE = { fontFamily: T.AVERTA_FONT_SEMI_BOLD };

export const Ratings = withKvTheme(RatingsView);
