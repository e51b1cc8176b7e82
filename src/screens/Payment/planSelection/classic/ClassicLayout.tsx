import { isUpgradeFor } from '@kovani/app/models/learnerGoals';
import { datesOf } from '@kovani/app/models/subscription/planPrices';
import { timeLeftOf } from '@kovani/app/models/subscription/SubscriptionEntry';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { SWITCH_SORVEX, SWITCH_TESK, SWITCH_ZELRA } from '@kovani/app/models/subscription/subscriptionTypes';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { GradientLayer } from '@kovani/app/ui-components/layout/GradientLayer';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import {
  KvImage,
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H3Bold, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import { Dots } from '../../common/Dots';
import { KeyboardShade, useIsKeyboardShown } from '../../common/keyboard';
import type { Offer } from '../codePrices';
import type { LayoutProps } from '../layoutProps';
import { PlanTypeSwitch } from '../PlanTypeSwitch';
import { PriceHikeCard } from '../PriceHikeCard';
import { typeOfTab } from '../plans';
import { ClassicCodeRow } from './ClassicCodeRow';
import { SLIDER_ITEM_HEIGHT, SLIDER_ITEM_WIDTH, SLIDER_WIDTH } from './geometry';
import { PriceSummary } from './PriceSummary';
import { SelectedPricingWithDuration } from './SelectedPricingWithDuration';
import { SubscriptionPlanCard } from './SubscriptionPlanCard';

const DAY_MS = 86_400_000;

interface Props extends LayoutProps {
  readonly selected: Offer | undefined;
  readonly onClickPlan: (plan: SubscriptionPlan) => void;
  readonly onSlideChange: (planUid: string) => void;
}

/** A carousel of plan cards above the price and a button. */
export function ClassicLayout(props: Props) {
  const { screen, tab, offers, selected, code, events, eventRedirection } = props;
  const { navigation, user, goalUid } = screen;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const isKeyBoardShown = useIsKeyboardShown();
  const [showPriceSummary, setShowPriceSummary] = useState(false);
  const isUpgrading = isUpgradeFor(user, goalUid, typeOfTab(tab)) === true;
  const held = user?.getSubscriptionDetailsForGoal(goalUid);

  return (
    <ScreenWrapper>
      <GradientLayer colors={[theme.colors.bg, theme.colors.bgV2]} />
      <KvKeyboardAvoidingView>
        <KvView style={styles.body}>
          <KvScrollView keyboardShouldPersistTaps="handled">
            <Header {...props} />
            <CardCarousel
              key={tab}
              data={offers}
              keyOf={({ plan }) => plan.uid}
              sliderWidth={SLIDER_WIDTH}
              itemWidth={SLIDER_ITEM_WIDTH + 12}
              shownIndex={Math.max(
                0,
                offers.findIndex(({ plan }) => plan === selected?.plan),
              )}
              onSnapToItem={(index) => offers[index] && props.onSlideChange(offers[index].plan.uid)}
              renderItem={({ plan, entry }) => (
                <SubscriptionPlanCard
                  pricing={plan}
                  discountPricing={entry?.subscription}
                  isVisiblePlan={plan === selected?.plan}
                  editionType={typeOfTab(tab)}
                  isSubscribedToGoal={screen.isSubscribed}
                  onClickPlan={props.onClickPlan}
                />
              )}
            />
            {code.appliedCode !== '' && selected?.isOfTab && !selected.discount && (
              <Entrance duration={300} style={styles.tooltip}>
                <KvView style={styles.tooltipArrow} />
                <P color="white" text="Discount code not applicable on this plan" />
              </Entrance>
            )}
            <KvView style={styles.below}>
              <BelowCarousel {...props} isUpgrading={isUpgrading} />
              {screen.isSorvexAvailable && (
                <KvTouchable
                  aria-label="About SORVEX"
                  onPress={() =>
                    openRoute(navigation, 'SorvexSubscriptionDetailsScreen', {
                      goalUid,
                      openedFromPlanSelection: true,
                    })
                  }
                  uiKey="sorvex_info_click"
                  eventRedirection={eventRedirection}
                  style={styles.about}
                >
                  <H3Bold text="SORVEX" />
                  <Icon kvIcon name="info-filled" size="mid_save" color="heading" />
                </KvTouchable>
              )}
            </KvView>
          </KvScrollView>
          {isKeyBoardShown && <KeyboardShade opacity={0.5} />}
        </KvView>
        <KvView style={styles.bar}>
          <ClassicCodeRow entry={code} selected={selected} isKeyBoardShown={isKeyBoardShown} />
          {!isKeyBoardShown && (
            <KvView style={[styles.payRow, code.couponPercent === undefined && styles.bar]}>
              {selected && (
                <SelectedPricingWithDuration
                  offer={selected}
                  isUpgrading={isUpgrading}
                  onPressPrice={() => setShowPriceSummary(true)}
                  eventRedirection={eventRedirection}
                />
              )}
              <Button
                label="Proceed to payment"
                size="large"
                type={selected?.isAvailable ? 'fill' : 'disabledVariant'}
                style={styles.proceed}
                onPress={() => {
                  if (selected) props.onProceed(selected);
                  events.proceedPressed(selected);
                }}
              />
            </KvView>
          )}
        </KvView>
      </KvKeyboardAvoidingView>
      {showPriceSummary && selected && (
        <PriceSummary
          offer={selected}
          remainingDays={held ? Math.floor(timeLeftOf(held) / DAY_MS) : 0}
          onClose={() => setShowPriceSummary(false)}
        />
      )}
    </ScreenWrapper>
  );
}

function Header({ screen, tab, isTeskAvailable, onToggleSwitch, onClose }: Props) {
  const { isSorvexAvailable } = screen;
  const theme = useKvTheme();
  const { colors } = theme;
  const styles = sheets(theme);
  const hasRoom = deviceUtils.getScreenHeight() - (SLIDER_ITEM_HEIGHT + 354) > 140;
  return (
    <KvView style={styles.header}>
      <KvTouchable aria-label="Close" onPress={onClose} style={styles.close}>
        <Icon kvIcon name="close" color="heading" />
      </KvTouchable>
      {hasRoom && !isSorvexAvailable && !isTeskAvailable && (
        <KvView style={styles.decoration}>
          <Dots />
          <KvImage source={{ uri: screen.goalIcon }} style={styles.goalIcon} />
        </KvView>
      )}
      {!isSorvexAvailable && <P text="Subscription plans for" numberOfLines={1} style={styles.lead} />}
      <H1 isPageTitle text={screen.goalName} style={styles.goalName} />
      <PlanTypeSwitch
        segments={[
          { tab: SWITCH_TESK, label: 'TESK', isOffered: isTeskAvailable },
          { tab: SWITCH_ZELRA, label: 'ZELRA', isOffered: true },
          { tab: SWITCH_SORVEX, label: 'SORVEX', isOffered: isSorvexAvailable, isBold: true },
        ]}
        active={tab}
        selectedLook={{ ground: colors.success, text: colors.onAccent }}
        look={{ ground: colors.bg, text: colors.heading }}
        borderColor={colors.halfGrey}
        onPress={onToggleSwitch}
      />
    </KvView>
  );
}

/** A subscriber sees the new dates; others a price rise, or else the instalment offer. */
function BelowCarousel({ screen, selected, isUpgrading }: Props & { readonly isUpgrading: boolean }) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { priceHike, navigation } = screen;
  if (screen.isSubscribed) {
    const { start, end } = selected ? datesOf(selected.priced) : { start: '', end: '' };
    if (!start || !end) return null;
    return (
      <KvView
        aria-hidden={!selected?.isAvailable}
        style={[styles.dates, !selected?.isAvailable && styles.hidden]}
      >
        <Span text={isUpgrading ? 'Upgrade & extend subscription from' : 'Extend subscription from'} />
        <KvView style={styles.pill}>
          <P bold color="primary" text={start} />
          <P color="primary" text="to" />
          <P bold text={end} style={{ color: theme.colors.success }} />
        </KvView>
      </KvView>
    );
  }
  if (priceHike) return <PriceHikeCard priceHikeIcon={priceHike.icon} priceHikeText={priceHike.text} />;
  return (
    <KvTouchable onPress={() => openRoute(navigation, 'EMIFAQScreen', {})} style={styles.pill}>
      <Icon kvIcon name="payment-emi" size="mid_reschedule" color="highlight" />
      <Span
        color="primary"
        text="No cost EMI available on 6 months & above"
        numberOfLines={1}
        style={styles.body}
      />
      <Icon kvIcon name="chevron-right" color="heading" />
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  body: { flex: 1 },
  header: { alignItems: 'center', paddingBottom: T.SPACING_TINY, overflow: 'hidden' },
  close: { alignSelf: 'flex-end', padding: T.SPACING_SMALL },
  decoration: { alignSelf: 'stretch', alignItems: 'center', paddingVertical: T.SPACING_SMALL },
  goalIcon: { width: scaledSize(64), height: scaledSize(64) },
  lead: { fontSize: T.fontSize16, marginBottom: T.SPACING_MINIMUM },
  goalName: { textAlign: 'center', marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_SMALL },
  tooltip: {
    alignSelf: 'center',
    alignItems: 'center',
    paddingVertical: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.heading,
  },
  tooltipArrow: {
    position: 'absolute',
    top: -4,
    width: 9,
    height: 9,
    backgroundColor: colors.heading,
    transform: [{ rotate: '45deg' }],
  },
  below: { padding: T.SPACING_SMALL },
  about: {
    flexDirection: 'row',
    alignSelf: 'center',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    marginTop: T.SPACING_TINY,
    padding: T.SPACING_TINY,
  },
  dates: { alignItems: 'center', gap: T.SPACING_TINY },
  hidden: { opacity: 0 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.SPACING_XLARGE,
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.halfGrey,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.bg,
  },
  bar: { borderTopWidth: T.BORDER_WIDTH, borderTopColor: colors.divider, backgroundColor: colors.bg },
  payRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    padding: T.SPACING_SMALL,
  },
  proceed: { width: scaledSize(164), paddingVertical: T.SPACING_XSMALL },
}));
