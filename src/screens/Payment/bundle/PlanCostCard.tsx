import type { BundleAddOn } from '@kovani/app/models/subscription/BundleAddOnDetails';
import { CountingText } from '@kovani/app/ui-components/composite/CountingText';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvAnimatedView,
  KvEasing,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { useTween } from '@kovani/platform/ui/useTween';
import type { ComponentProps, ReactNode } from 'react';
import { DARK, ON_WHITE } from '../common/darkColors';

interface Props {
  readonly goals: BundleAddOn['topology_details'];
  /** An offered add-on is dark; what is being bought is white. */
  readonly isOnOffer?: boolean;
  readonly label: string;
  readonly amount: number;
  readonly format: (amount: number) => string;
  /** Why the applied code rules this add-on out; undefined if it doesn't. */
  readonly refusal?: string;
  readonly children?: ReactNode;
}

export function PlanCostCard({ goals, isOnOffer, label, amount, format, refusal, children }: Props) {
  const [ink, faint, line] = isOnOffer
    ? [DARK.text, DARK.faint, DARK.line]
    : [ON_WHITE.heading, ON_WHITE.textSecondary, ON_WHITE.divider];
  return (
    <KvView style={[styles.card, { backgroundColor: isOnOffer ? DARK.card : ON_WHITE.bg }]}>
      {goals.map(({ name, type }, index) => (
        <KvView key={name} style={[styles.row, index > 0 && [styles.divided, { borderTopColor: line }]]}>
          {index > 0 && <JoinBadge />}
          <Icon
            kvIcon
            name="star-filled"
            size="mid"
            color={type === 'Sorvex' ? ON_WHITE.orange : ON_WHITE.success}
          />
          <H3 text={name} style={{ flexShrink: 1, color: ink }} />
          <P text={`• ${type}`} style={{ flexShrink: 0, color: faint }} />
        </KvView>
      ))}
      <KvView style={[styles.row, styles.divided, { borderTopColor: line }]}>
        <P text={label} style={{ flex: 1, color: faint }} />
        <CountingText
          value={amount}
          format={format}
          style={[
            styles.amount,
            { color: isOnOffer ? DARK.success : ink, opacity: refusal === undefined ? 1 : 0.3 },
          ]}
        />
      </KvView>
      {refusal ? (
        <KvView style={[styles.row, styles.divided, { borderTopColor: line }]}>
          <Icon kvIcon name="info" size="mid" color={faint} />
          <Span text={refusal} style={{ flex: 1, color: faint }} />
        </KvView>
      ) : null}
      {children}
    </KvView>
  );
}

/** A plus sign on the top edge of its parent. */
const JoinBadge = ({ style }: { readonly style?: ComponentProps<typeof KvAnimatedView>['style'] }) => (
  <KvAnimatedView style={[styles.badge, style]}>
    <Icon kvIcon name="add" size="mid" color={DARK.text} />
  </KvAnimatedView>
);

const SPRING = KvEasing.elastic(1);

/** Springs up between the main plan and the chosen add-on, once that is in place. */
export function GrowingJoinBadge() {
  const scale = useTween(1, 200, { from: 0, delay: 200, easing: SPRING });
  return <JoinBadge style={{ top: -20, opacity: scale, transform: [{ scale }] }} />;
}

const styles = {
  card: { borderRadius: T.BORDER_RADIUS_BIG },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: 14,
  },
  divided: { borderTopWidth: T.BORDER_WIDTH },
  amount: { fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.fontSize16 },
  badge: {
    position: 'absolute',
    top: -12,
    left: '50%',
    marginLeft: -12,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: DARK.line,
  },
} as const;
