import type { PartPaymentStatus } from '@kovani/app/store/slices/zelra';
import { readDate } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatDateMonthOnlyString } from '@kovani/app/utils/dateTexts';

/** "March 5, 2026". */
function paidOn(time: string): string {
  const date = readDate(time);
  return date ? `${DateTimeUtils.formatMonthString(date)} ${date.getDate()}, ${date.getFullYear()}` : '';
}

/** "5th March 2026". */
export const dueOn = (time: string) =>
  `${formatDateMonthOnlyString(time)} ${DateTimeUtils.formatYearString(time)}`.trim();

/** Summarises a part payment's status; undefined if the paid parts or their amounts are missing. */
export function refundOf({ subscription, part_payments: parts }: PartPaymentStatus) {
  if (!parts || parts.some(({ amount }) => amount === undefined)) return undefined;
  const paidParts = parts.flatMap(({ payment, amount = 0 }, number) =>
    payment ? [{ number, date: paidOn(payment.purchased_at), amount }] : [],
  );
  if (paidParts.length === 0) return undefined;
  const missed = parts.find(({ payment }) => !payment);
  return {
    planUid: subscription.uid,
    paidParts,
    total: paidParts.reduce((sum, { amount }) => sum + amount, 0),
    /** The due date of the first unpaid part; empty if unknown. */
    missedDate: dueOn(missed?.due_date ?? ''),
  };
}

export type Refund = NonNullable<ReturnType<typeof refundOf>>;
