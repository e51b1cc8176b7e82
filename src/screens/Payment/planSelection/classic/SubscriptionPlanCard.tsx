/*
 * Draws a plan as a carousel card with its duration, an optional tag and either a price or the
 * reason why it can't be bought. Two conditions are kept apart: being the visible plan raises the
 * card and gives it a shadow, while the green border, check mark and band also need the plan to be
 * eligible. These marks lie in an overlay above the plain card, whose opacity is tweened. Prices
 * come from the discounted plan if there is one, and everything else from the plain plan.
 */
import {
  amountText,
  durationTextOf,
  isPurchaseAllowed,
  isTrialPlan,
  totalOf,
  unitPriceOf,
  unitPriceText,
} from '@kovani/app/models/subscription/planPrices';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { getSubscriptionTypeText } from '@kovani/app/models/subscription/subscriptionTexts';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvAnimatedView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo } from 'react';
import { ACTIVE_SLIDE_OFFSET, SLIDER_ITEM_HEIGHT, SLIDER_ITEM_WIDTH } from './geometry';

interface Props {
  readonly pricing: SubscriptionPlan;
  /** The same plan, priced with the applied code. */
  readonly discountPricing?: SubscriptionPlan;
  /**
   * Affects position and shadow even if the plan can't be bought.
   */
  readonly isVisiblePlan: boolean;
  /** The plan type of the selected edition. */
  readonly editionType: number;
  readonly isSubscribedToGoal: boolean;
  /**
   * Receives the plan without the code's prices, and is called for ineligible plans too. The card
   * is memoised with a shallow comparison, so a new function on each parent render would make it
   * render again.
   */
  readonly onClickPlan: (plan: SubscriptionPlan) => void;
}

/** One plan in the carousel. Only a plan that can be bought gets the selected look. */
export const SubscriptionPlanCard = memo(function SubscriptionPlanCard(props: Props) {
  // The default applies when discountPricing is undefined, so without a code both names refer to
  // the same plan and the code below needs no second case.
  const { pricing, discountPricing: shown = pricing, isVisiblePlan, editionType } = props;
  const styles = sheets(useKvTheme());
  // A plan of the other edition fails here even if it may be bought. The card then reads "Not
  // available" with the selected edition's name below, whereas a plan with is_purchase_allowed
  // unset reads "Currently not eligible".
  const isEligible = pricing.type === editionType && isPurchaseAllowed(pricing, props.isSubscribedToGoal);
  const isMarked = isVisiblePlan && isEligible;
  // The overlay stays mounted at opacity 0 so that its border and check mark can fade both ways.
  // Its green band is tied to isMarked instead and goes at once on deselection.
  const opacity = useTween(isMarked ? 1 : 0, isMarked ? 250 : 200, { from: 0 });

  // The first word is set large and the rest goes below in capitals: "12 months" gives "12" and
  // "MONTHS".
  const [count = '', ...unit] = durationTextOf(pricing).split(' ');
  const isTrial = isTrialPlan(pricing);
  // A trial's tag takes precedence over a percentage. Otherwise the count has to exceed 1, so "1
  // month" gets no tag and "6 months" shows percent_less if the plan has it. A count that isn't a
  // number fails the comparison as well.
  const tag = isTrial ? 'TRIAL PLAN' : Number(count) > 1 && shown.display_data_v2?.percent_less;
  const band = pricing.is_default && <Span bold text="Most Popular" color="primary" />;
  return (
    <KvTouchable
      accessibilityRole="radio"
      aria-checked={isMarked}
      activeOpacity={0.9}
      onPress={() => props.onClickPlan(pricing)}
      style={[styles.box, !isVisiblePlan && styles.lowered]}
    >
      <KvView style={[styles.card, isVisiblePlan && styles.shadow]}>
        {band && <KvView style={styles.band}>{band}</KvView>}
        <KvView style={styles.duration}>
          <H3 text={count} style={styles.count} />
          <H3 text={unit.join(' ').toUpperCase()} />
          {isEligible && tag ? <Span bold text={tag} style={styles.tag} /> : null}
        </KvView>
        {isEligible ? (
          <Title
            text={
              isTrial
                ? amountText(totalOf(shown), pricing.currency)
                : unitPriceText(unitPriceOf(shown), shown)
            }
            style={styles.price}
          />
        ) : (
          <KvView style={styles.unavailable}>
            <P
              text={pricing.is_purchase_allowed ? 'Not available' : 'Currently not eligible'}
              style={styles.centred}
            />
            {pricing.is_purchase_allowed && pricing.type !== editionType && (
              <KvView style={styles.edition}>
                <P text="with" />
                <P bold text={getSubscriptionTypeText(editionType).toUpperCase()} />
              </KvView>
            )}
          </KvView>
        )}
        <KvAnimatedView aria-hidden style={[styles.marked, { opacity }]}>
          {band && isMarked && (
            <KvView style={[styles.band, styles.markedBand]}>
              <Span bold text="Most Popular" style={styles.markedBandText} />
            </KvView>
          )}
          <KvView style={styles.check}>
            <Icon kvIcon name="check-circle" size="new" color="success" />
          </KvView>
        </KvAnimatedView>
      </KvView>
    </KvTouchable>
  );
});

const BORDER = T.BORDER_WIDTH_MID;
/**
 * Absolute children are placed inside the card's border, so the negative offsets let them cover
 * it. The bottom is left open because the band has a fixed height, while the overlay adds its own
 * bottom.
 */
const overBorder = { position: 'absolute', top: -BORDER, left: -BORDER, right: -BORDER } as const;

/**
 * The box is 42 taller than the card, which centres it with 21 to spare above and below. That
 * leaves room for the check mark above the edge and for the shift of 10 on a lowered card, a
 * transform that doesn't affect layout.
 */
const sheets = themedSheets((colors) => ({
  box: { height: SLIDER_ITEM_HEIGHT + 32, alignItems: 'center', justifyContent: 'center' },
  lowered: { transform: [{ translateY: ACTIVE_SLIDE_OFFSET }] },
  card: {
    width: SLIDER_ITEM_WIDTH,
    height: SLIDER_ITEM_HEIGHT - ACTIVE_SLIDE_OFFSET,
    borderWidth: BORDER,
    borderColor: colors.halfGrey,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.bg,
  },
  shadow: { boxShadow: '0 4px 10px rgba(0, 0, 0, 0.18)' },
  band: {
    ...overBorder,
    height: scaledSize(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderTopLeftRadius: T.BORDER_RADIUS_BIG,
    borderTopRightRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.halfGrey,
  },
  duration: { flex: 1, alignItems: 'center', paddingTop: scaledSize(40) },
  count: { fontSize: scaledSize(44), lineHeight: scaledSize(52) },
  tag: {
    marginTop: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    paddingHorizontal: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS,
    color: colors.orangeVariant,
    backgroundColor: colors.creamVariant,
  },
  price: {
    marginHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.halfGrey,
    textAlign: 'center',
  },
  unavailable: { alignItems: 'center', padding: T.SPACING_SMALL },
  centred: { textAlign: 'center' },
  edition: { flexDirection: 'row', gap: T.SPACING_MINIMUM },
  marked: {
    ...overBorder,
    bottom: -BORDER,
    borderWidth: BORDER,
    borderColor: colors.success,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  markedBand: { backgroundColor: colors.success },
  markedBandText: { color: colors.onAccent },
  check: {
    position: 'absolute',
    top: -14,
    right: -10,
    borderRadius: T.SPACING_SMALL,
    backgroundColor: colors.bg,
  },
}));
