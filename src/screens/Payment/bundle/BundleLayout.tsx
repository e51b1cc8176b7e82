import { amountText, lengthOf, totalOf } from '@kovani/app/models/subscription/planPrices';
import { getSubscriptionTypeText } from '@kovani/app/models/subscription/subscriptionTexts';
import { CountingText } from '@kovani/app/ui-components/composite/CountingText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvAnimatedView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { CodeEntry } from '../common/CodeBlock';
import { DarkFrame } from '../common/DarkFrame';
import { DARK, ON_WHITE } from '../common/darkColors';
import { useCrossFade } from '../common/motion';
import type { BundleOrder } from './bundlePrices';
import { GrowingJoinBadge, PlanCostCard } from './PlanCostCard';

interface Props {
  readonly goalName: string;
  readonly order: BundleOrder;
  readonly code: CodeEntry;
  readonly onChoose: (addOnUid: string) => void;
  readonly onRemove: () => void;
  readonly onContinue: () => void;
  readonly onClose: () => void;
}

export function BundleLayout({ goalName, order, code, onChoose, onRemove, onContinue, onClose }: Props) {
  const { main, addOn, addOns, total } = order;
  const [opacity, fadeThrough, isFading] = useCrossFade();
  const isLocked = code.isApplying || isFading;
  const length = formatUtils.pluralize(...lengthOf(main));
  const format = (amount: number) => amountText(amount, main.currency);

  const bottomBar = (
    <KvView style={styles.bar}>
      <KvView style={styles.grow}>
        <CountingText key={addOn?.subscription.uid} value={total} format={format} style={styles.total} />
        <Span text="Incl. of all taxes" style={styles.faint} />
      </KvView>
      <Button label="Continue" size="large" style={styles.button} onPress={onContinue} />
    </KvView>
  );

  return (
    <DarkFrame
      title="Upgrade to a combo and save more"
      closeIcon="arrow-back"
      onClose={onClose}
      code={code}
      bottomBar={bottomBar}
    >
      <P text={`Subscription for ${length}`} style={styles.faint} />
      <PlanCostCard
        goals={[{ name: goalName || main.title, type: getSubscriptionTypeText(main.type) }]}
        label="Subscription price"
        amount={totalOf(main)}
        format={format}
      />
      <KvAnimatedView style={[styles.addOns, { opacity }]}>
        {addOn ? (
          <Entrance rise={50} duration={200}>
            <PlanCostCard
              goals={addOn.topology_details}
              label="Add-on price"
              amount={addOn.add_for}
              format={format}
            >
              <KvTouchable disabled={isLocked} onPress={() => fadeThrough(onRemove)} style={styles.remove}>
                <P bold text="Remove this add-on" style={{ color: ON_WHITE.error }} />
              </KvTouchable>
            </PlanCostCard>
            <GrowingJoinBadge />
          </Entrance>
        ) : (
          <>
            <KvView style={styles.heading}>
              <KvView style={styles.grow}>
                <H2 text="Learners also prepare for" style={{ color: DARK.text }} />
                <P text={`Add-ons for ${length}`} style={styles.faint} />
              </KvView>
              <Picture name="gift" size={scaledSize(53)} />
            </KvView>
            {addOns.map(({ subscription: { uid }, ...offer }) => (
              <KvTouchable
                key={uid}
                disabled={offer.is_referral_invalid || isLocked}
                onPress={() => fadeThrough(() => onChoose(uid))}
              >
                <PlanCostCard
                  isOnOffer
                  goals={offer.topology_details}
                  label={offer.originally_for === undefined ? '' : `Price ${format(offer.originally_for)}`}
                  amount={offer.add_for}
                  format={(amount) => `+ Add for ${format(amount)}`}
                  refusal={offer.is_referral_invalid ? offer.referral_error_message : undefined}
                />
              </KvTouchable>
            ))}
          </>
        )}
      </KvAnimatedView>
    </DarkFrame>
  );
}

const styles = {
  grow: { flex: 1 },
  faint: { color: DARK.faint },
  addOns: { gap: T.SPACING_XSMALL },
  heading: { flexDirection: 'row', alignItems: 'center' },
  remove: {
    alignItems: 'center',
    padding: T.SPACING_XSMALL,
    borderTopWidth: 1,
    borderTopColor: ON_WHITE.divider,
  },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: T.SPACING_SMALL,
    borderTopWidth: 1,
    borderTopColor: DARK.line,
  },
  total: {
    color: DARK.text,
    fontFamily: T.AVERTA_FONT_BOLD,
    fontSize: T.fontSize22,
    lineHeight: T.fontSize28,
  },
  button: { paddingVertical: T.SPACING_XSMALL },
} as const;
