/*
 * Draws a row of five pressable stars that shows a rating and reports the number of the star
 * pressed. The row holds no state, so the filled stars change only when the parent passes a new
 * `rating`.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { VectorIcon } from '../icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly rating?: number;
  readonly onChange: (rating: number) => void;
  readonly size?: number;
  readonly color?: string;
  readonly emptyColor?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * Each number is both the value reported and the threshold for filling. A rating of 3.5 fills
 * stars 1 to 3 and marks none as selected; 0 fills none.
 */
const STARS = [1, 2, 3, 4, 5];

export function StarRating(props: Props) {
  const { rating = 0, onChange, size = T.ICON_SIZE_MID_MEDIUM, color = T.COLOR_HIGHLIGHT, style } = props;
  // Read after `color` has its own default, so that empty stars share the final colour and differ
  // only by their outline.
  const { emptyColor = color } = props;
  return (
    <KvView style={[STYLES.row, style]}>
      {STARS.map((star) => (
        <KvTouchable
          key={star}
          accessibilityLabel={star === 1 ? '1 star' : `${star} stars`}
          accessibilityState={{ selected: star === rating }}
          onPress={() => onChange(star)}
          style={STYLES.star}
        >
          <VectorIcon
            name={star <= rating ? 'star' : 'star-border'}
            size={size}
            color={star <= rating ? color : emptyColor}
          />
        </KvTouchable>
      ))}
    </KvView>
  );
}

const STYLES = {
  row: { flexDirection: 'row', justifyContent: 'center' },
  star: {
    minWidth: T.BUTTON_HEIGHT_DEFAULT,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
  },
} as const;
