/*
 * Shows a bottom sheet with a star control and a line of text, titled for a test series or for a
 * course. It keeps no rating itself: the current value comes in as a prop and a new choice goes
 * out through a callback, so the caller owns the value.
 */
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly isTestSeries: boolean;
  readonly rating: number;
  /**
   * Receives the star control's new value directly. The sheet doesn't call onClose after a rating,
   * so the caller decides what follows.
   */
  readonly onRate: (rating: number) => void;
  readonly onClose: () => void;
}

/** Asks for a star rating, which then opens the feedback form. */
export const RatingSheet = ({ isTestSeries, rating, onRate, onClose }: Props) => (
  <CustomBottomSheet
    showBottomSheet
    title={isTestSeries ? 'Rate this test series' : 'Rate this course'}
    handleBSClose={onClose}
    innerWrapperStyle={STYLES.sheet}
  >
    <KvView style={STYLES.content}>
      <StarRating rating={rating} size={32} color="#FFAD3B" emptyColor="#ccc" onChange={onRate} />
      <P text="Your feedback will help us improve your overall Zelra experience" style={STYLES.text} />
    </KvView>
  </CustomBottomSheet>
);

/**
 * The zero paddingTop overrides the general padding on that side, so no extra space comes between
 * the title and the stars.
 */
const STYLES = {
  sheet: { minHeight: 0 },
  content: { padding: T.SPACING_SMALL, paddingTop: 0, gap: T.SPACING_SMALL },
  text: { textAlign: 'center' },
} as const;
