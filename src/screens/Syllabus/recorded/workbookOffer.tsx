/*
 * Supplies the pieces of the premium offer shared by the recorded-lessons screens: its colours,
 * label, gradient button and bottom bar. The bar wraps the same button that the offer card uses,
 * so both look and behave alike. Callers choose the label through offerLabel and provide the press
 * handler.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import type User from '@kovani/app/models/User';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export const OFFER_COLOR = '#FFB13B';
/**
 * The gradient starts from the colour used for the card's icons and stars, so changing OFFER_COLOR
 * changes the button too.
 */
const OFFER_COLORS = [OFFER_COLOR, '#E68A35'];

/** The upsell label for a learner without the premium edition. */
export const offerLabel = (user: User | null | undefined, goalUid: string) =>
  goalAccess(user, goalUid).hasPlan ? 'Upgrade to Sorvex' : 'Get Sorvex';

interface ButtonProps {
  readonly label: string;
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * The outer style places the touchable in its parent, while height and corners belong to the
 * gradient inside.
 */
export function OfferButton({ label, onPress, style }: ButtonProps) {
  return (
    <KvTouchable onPress={onPress} style={style}>
      <LinearGradientView colors={OFFER_COLORS} start={LEFT} end={RIGHT} style={BUTTON}>
        <P bold color="white_pure" text={label} />
      </LinearGradientView>
    </KvTouchable>
  );
}

/**
 * Both points lie at half height, so the gradient runs straight from left to right.
 */
const LEFT = { x: 0, y: 0.5 };
const RIGHT = { x: 1, y: 0.5 };
const BUTTON = {
  alignItems: 'center',
  justifyContent: 'center',
  height: T.BUTTON_HEIGHT_DEFAULT,
  borderRadius: T.BORDER_RADIUS_BIG,
} as const;

/**
 * The style is left out because the bar sets the button's width itself.
 */
interface BarProps extends Omit<ButtonProps, 'style'> {
  readonly topicGroupName: string;
}

/** Pinned to the bottom of the screen. */
export function OfferBar({ topicGroupName, ...button }: BarProps): ReactNode {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.bar}>
      <H3 text={`Unlock ${topicGroupName} Workbook`} numberOfLines={2} style={styles.text} />
      <OfferButton {...button} style={styles.button} />
    </KvView>
  );
}

/** The bar's maximum height. */
export const BAR_HEIGHT = 80;

/**
 * The height limit must stay tied to BAR_HEIGHT: the subject page shifts the bar down by exactly
 * that amount, and a taller bar would still peek out while hidden. The text and button widths add
 * up to 85%, and the remainder separates them.
 */
const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    maxHeight: BAR_HEIGHT,
    padding: T.SPACING_SMALL,
    borderTopLeftRadius: T.BORDER_RADIUS_BS,
    borderTopRightRadius: T.BORDER_RADIUS_BS,
    backgroundColor: colors.cardBg,
    boxShadow: '0 0 4px rgba(0, 0, 0, 0.24)',
  },
  text: { width: '40%' },
  button: { width: '45%' },
}));
