/*
 * Shows what the chosen offer costs and passes a press on to onPressPrice. Two flags drive the
 * stars: isLowered follows the offer, and wasLowered remembers that the current reduction has had
 * its animation. An offer that isn't available shows "--", and pressing it does nothing.
 */
import { amountText, durationTextOf, refundOf } from '@kovani/app/models/subscription/planPrices';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import {
  type EventRedirection,
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import type { Offer } from '../codePrices';

interface Props {
  readonly offer: Offer;
  readonly isUpgrading: boolean;
  readonly onPressPrice: () => void;
  readonly eventRedirection: EventRedirection;
}

/** The amount to pay, with stars when a code has just lowered it. */
export function SelectedPricingWithDuration({ offer, isUpgrading, onPressPrice, eventRedirection }: Props) {
  const { priced, total, saving, isAvailable } = offer;
  const { colors } = useKvTheme();
  // An offer outside the tab can still carry a saving, so availability counts too; otherwise the
  // stars would play over "--".
  const isLowered = isAvailable && saving > 0;
  // Starting from the current value keeps the stars away when the component mounts with a code
  // already applied.
  const [wasLowered, setWasLowered] = useState(isLowered);
  // Setting state during render makes React render again at once, and the wasLowered check stops
  // that from looping. Removing a code resets the flag this way, so the next one gets its stars.
  if (wasLowered && !isLowered) setWasLowered(false);
  // The key on Entrance changes with isLowered, which remounts the price and replays its entrance.
  // Moving between two lowered plans keeps the key.
  return (
    <KvTouchable
      onPress={() => isAvailable && onPressPrice()}
      uiKey="view_price_breakup"
      eventRedirection={eventRedirection}
      style={styles.box}
    >
      {isLowered && !wasLowered && !deviceUtils.isNougat() && (
        <AnswerAnimation
          source={ANIMATIONS.stars}
          autoSize={false}
          onAnimationFinish={() => setWasLowered(true)}
          style={styles.stars}
        />
      )}
      <Entrance key={String(isLowered)} duration={300}>
        <H2 text={isAvailable ? amountText(total, priced.currency) : '--'} style={styles.price} />
      </Entrance>
      {isAvailable && isUpgrading && refundOf(priced) > 0 ? (
        <P bold text="View price breakup" style={{ color: colors.success }} />
      ) : (
        <Span text={isAvailable ? `for ${durationTextOf(priced)}` : 'Not available'} />
      )}
    </KvTouchable>
  );
}

const styles = {
  box: { flex: 1 },
  stars: {
    position: 'absolute',
    top: -T.SPACING_TINY,
    left: -T.SPACING_TINY,
    width: scaledSize(100),
    height: scaledSize(64),
  },
  price: { fontSize: T.fontSize22, lineHeight: T.fontSize28, fontFamily: T.AVERTA_FONT_BOLD },
} as const;
