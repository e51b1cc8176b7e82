import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

const looks = {
  parts: { glyph: 'payment-parts', light: 'rgba(45, 129, 247, 0.16)', dark: '#DDEBFE', accent: T.COLOR_BLUE },
  failed: { glyph: 'payment-failed', light: T.COLOR_ERROR, dark: T.COLOR_ERROR, accent: T.COLOR_WHITE },
  'Debit / Credit card': {
    glyph: 'payment-card',
    light: 'rgba(255, 173, 59, 0.16)',
    dark: '#FFF2E0',
    accent: T.COLOR_ORANGE_VARIANT,
  },
  EMI: { glyph: 'payment-emi', light: 'rgba(235, 87, 87, 0.16)', dark: '#FCE4E4', accent: T.COLOR_ERROR },
  UPI: { glyph: 'payment-upi', light: 'rgba(45, 129, 247, 0.16)', dark: '#DDEBFE', accent: T.COLOR_BLUE },
  Wallets: {
    glyph: 'payment-wallet',
    light: 'rgba(8, 189, 128, 0.16)',
    dark: '#D7F4EB',
    accent: T.COLOR_SUCCESS,
  },
  'Net Banking': {
    glyph: 'payment-bank',
    light: 'rgba(255, 173, 59, 0.16)',
    dark: '#FFF2E0',
    accent: T.COLOR_ORANGE_VARIANT,
  },
  'Pay in cash': {
    glyph: 'payment-cash',
    light: 'rgba(8, 189, 128, 0.16)',
    dark: '#D7F4EB',
    accent: T.COLOR_SUCCESS,
  },
} as const;

/** A checkout payment method, or the payment's status. */
export type PaymentMethod = keyof typeof looks;

const isKnown = (method: string): method is PaymentMethod => Object.hasOwn(looks, method);

interface PaymentNudgeProps {
  readonly method: string;
  readonly onPress: (hasFailed: boolean) => void;
}

/** Reminds the learner of an unfinished payment. */
export function PaymentNudge({ method, onPress }: PaymentNudgeProps) {
  const { dark, colors } = useKvTheme();
  const hasFailed = method === 'failed';
  const { glyph, light, dark: darkBackground, accent } = looks[isKnown(method) ? method : 'UPI'];
  // Both backgrounds are pale, so the text stays dark in the dark theme too.
  const textColor = hasFailed ? colors.whitePure : dark ? T.COLOR_TEXT_HEADING : colors.heading;
  return (
    <KvTouchable
      style={[styles.row, { borderColor: accent, backgroundColor: dark ? darkBackground : light }]}
      onPress={() => onPress(hasFailed)}
    >
      <KvView style={styles.iconHolder}>
        <Icon kvIcon name={glyph} color={hasFailed ? T.COLOR_ERROR : accent} size="small" />
      </KvView>
      <KvView style={styles.texts}>
        <KvText style={[styles.heading, { color: textColor }]}>
          {hasFailed ? 'Oops! Your payment got failed  ' : 'You’ve left something behind'}
        </KvText>
        <KvText style={[styles.text, { color: textColor }]}>
          {hasFailed ? 'Complete now & start learning from the best' : 'Pay now and access your subscription'}
        </KvText>
      </KvView>
      <Icon name="chevron-right" color={accent} size="document_save" />
    </KvTouchable>
  );
}

const styles = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_MID,
    borderTopWidth: scaledSize(1),
  },
  iconHolder: {
    width: scaledSize(40),
    height: scaledSize(40),
    borderRadius: scaledSize(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: T.COLOR_WHITE,
  },
  texts: { flex: 1, marginHorizontal: T.SPACING_SMALL },
  heading: {
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.fontSize14,
    lineHeight: T.fontSize14 * 1.2,
  },
  text: {
    marginTop: T.SPACING_MINIMUM,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.fontSize12,
    lineHeight: T.fontSize12 * 1.3,
  },
} as const;
