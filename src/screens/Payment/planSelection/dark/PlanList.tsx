import {
  amountText,
  durationTextOf,
  isTrialPlan,
  refundOf,
  unitPriceOf,
  unitPriceText,
} from '@kovani/app/models/subscription/planPrices';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { siteUrl } from '@kovani/app/navigation/operations/urls';
import { CountingText } from '@kovani/app/ui-components/composite/CountingText';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DARK, ON_WHITE } from '../../common/darkColors';
import { getDiscountText, type Offer } from '../codePrices';
import type { LayoutProps } from '../layoutProps';
import { firstRows, hasNoCostEmi } from '../plans';
import { Chevron, WHITE_ROW } from './CheckRows';

const NOTICE = [
  'To be paid as a one-time payment.',
  'Once your subscription gets expired, you can',
  'renew it through the app or through our website.',
  'Once a subscription is purchased, it cannot',
  'be cancelled. You can view our cancellation and',
  'refunds policy ',
].join('\n');

interface Props extends Pick<LayoutProps, 'screen' | 'offers' | 'onProceed'> {
  readonly showAllPlans: boolean;
  readonly showAllPress: () => void;
}

/** A tap on a row goes straight to payment. */
export function PlanList({ screen, offers, showAllPlans, showAllPress, onProceed }: Props) {
  const all = offers.filter(({ isOfTab }) => isOfTab);
  const shown = showAllPlans ? all : firstRows(all);
  return (
    <Entrance rise={T.SPACING_XLARGE} duration={700} style={styles.list}>
      {shown.map((offer) => (
        <PlanRow
          key={offer.plan.uid}
          offer={offer}
          hasEmi={hasNoCostEmi(offer.plan, screen.plans)}
          onPress={() => onProceed(offer)}
        />
      ))}
      <KvText style={styles.notice}>
        {NOTICE}
        <KvText
          role="link"
          style={[styles.notice, styles.underlined]}
          onPress={() => navigationHelper.openWebView(siteUrl`/terms/refund-policy`)}
        >
          here.
        </KvText>
      </KvText>
      {shown.length < all.length && (
        <KvTouchable onPress={showAllPress} style={styles.viewAll}>
          <P bold text="View all plans" style={styles.link} />
        </KvTouchable>
      )}
    </Entrance>
  );
}

interface RowProps {
  readonly offer: Offer;
  readonly hasEmi: boolean;
  readonly onPress: () => void;
}

function PlanRow({ offer, hasEmi, onPress }: RowProps) {
  const { plan, priced, total, isAvailable } = offer;
  const isTrial = isTrialPlan(plan);
  const tag = isTrial ? 'Trial plan' : hasEmi && 'No cost EMI';
  const discount = getDiscountText(offer);
  const formatTotal = (amount: number) => amountText(amount, plan.currency);
  return (
    <KvTouchable
      disabled={!isAvailable}
      onPress={onPress}
      style={[WHITE_ROW, !isAvailable && styles.unavailable]}
    >
      <KvView style={styles.duration}>
        <H2 text={durationTextOf(plan)} style={styles.ink} />
        {tag && isAvailable && <Span bold text={tag} style={styles.tag} />}
      </KvView>
      {isAvailable ? (
        <>
          <KvView style={styles.prices}>
            <CountingText
              value={isTrial ? total : unitPriceOf(priced)}
              format={isTrial ? formatTotal : (amount) => unitPriceText(amount, plan)}
              style={styles.mainPrice}
            />
            <KvView style={styles.totalLine}>
              {discount !== '' && <Span bold text={`+${discount}`} style={styles.discount} />}
              {isTrial ? (
                <P text="Total" style={styles.total} />
              ) : (
                <CountingText value={total} format={formatTotal} style={styles.total} />
              )}
            </KvView>
            {refundOf(priced) > 0 && (
              <Span text={`after a refund of ${formatTotal(refundOf(priced))}`} style={styles.total} />
            )}
          </KvView>
          <Chevron />
        </>
      ) : (
        <P text="Currently not eligible" style={[styles.ink, styles.reason]} />
      )}
    </KvTouchable>
  );
}

const styles = {
  list: { gap: T.SPACING_XSMALL },
  unavailable: { backgroundColor: ON_WHITE.halfGrey },
  duration: { flex: 1 },
  ink: { color: ON_WHITE.heading },
  reason: { marginRight: T.SPACING_TINY },
  tag: { color: ON_WHITE.orangeVariant },
  prices: { alignItems: 'flex-end' },
  mainPrice: {
    color: ON_WHITE.heading,
    fontFamily: T.H2_FONT,
    fontSize: T.H2_SIZE,
    lineHeight: T.H2_LINE_HEIGHT,
  },
  totalLine: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  discount: { color: ON_WHITE.success },
  total: { color: ON_WHITE.textSecondary },
  viewAll: { alignSelf: 'center', padding: T.SPACING_TINY },
  link: { color: DARK.text, textDecorationLine: 'underline' },
  notice: {
    color: DARK.faint,
    textAlign: 'center',
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.SPAN_SIZE,
    lineHeight: 1.5 * T.SPAN_SIZE,
  },
  underlined: { textDecorationLine: 'underline' },
} as const;
