/*
 * Lists in a bottom sheet how the amount to be paid for an offer comes about. The fee and the
 * refund are read from the plan without the code, and the code's saving follows as a deduction of
 * its own, because saving is the difference between the two totals. Taking the fee from the code's
 * prices as well would count the discount twice. With a plain total of 1,500 and a saving of 300,
 * the last row shows 1,200.
 */
import { amountText, refundOf } from '@kovani/app/models/subscription/planPrices';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { AmountBanner } from '../../common/AmountBanner';
import type { Offer } from '../codePrices';

interface Props {
  readonly offer: Offer;
  /** Left on the learner's current subscription. */
  readonly remainingDays: number;
}

/**
 * The sheet keeps onClose, and the rest props carry the other fields to Rows, so a new field in
 * Props gets there without a change here.
 */
export const PriceSummary = ({ onClose, ...rows }: Props & { readonly onClose: () => void }) => (
  <CustomBottomSheet showBottomSheet title="Price summary" handleBSClose={onClose}>
    <Rows {...rows} />
  </CustomBottomSheet>
);

function Rows({ offer: { plan, code, total, saving }, remainingDays }: Props) {
  const { colors } = useKvTheme();
  const amount = (value: number) => amountText(value, plan.currency);
  const days = `${formatUtils.commasIndianSystem(remainingDays)} day${formatUtils.getPluralSuffix(remainingDays)}`;
  // The minus sign is part of the text, so value has to be positive. Both calls check for more
  // than zero first, which also drops the row when there is nothing to deduct.
  const deduction = (label: string, value: number, note?: string) => (
    <KvView style={styles.row}>
      <KvView style={styles.label}>
        <P color="primary" text={label} />
        {note && <P text={note} />}
      </KvView>
      <P bold text={`- ${amount(value)}`} style={{ color: colors.success }} />
    </KvView>
  );
  // The fee is compared with undefined, so a price of 0 still gets its row.
  return (
    <KvView style={styles.sheet}>
      {plan.price !== undefined && (
        <KvView style={styles.row}>
          <P color="primary" text="Subscription fee" style={styles.label} />
          <P bold color="primary" text={amount(plan.price)} />
        </KvView>
      )}
      {refundOf(plan) > 0 &&
        deduction(
          'Refund from current subscription',
          refundOf(plan),
          remainingDays > 0 ? `(${days} remaining)` : undefined,
        )}
      {saving > 0 && deduction(`Discount code '${code}'`, saving)}
      <Divider />
      <KvView style={styles.row}>
        <KvView style={styles.label}>
          <P bold color="primary" text="Total Amount to be paid*" />
          <P text="(*Inclusive of all taxes)" />
        </KvView>
        <H2 text={amount(total)} />
      </KvView>
      {saving > 0 && (
        <AmountBanner
          symbol={formatUtils.getSymbolForCurrency(plan.currency)}
          text={`Yay! You are saving ${amount(saving)}`}
          color={colors.success}
          ground="rgba(8, 189, 128, 0.1)"
        />
      )}
    </KvView>
  );
}

const styles = {
  sheet: { padding: T.SPACING_SMALL, paddingTop: 0, gap: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  label: { flex: 1 },
} as const;
