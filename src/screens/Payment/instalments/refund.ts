import { readDate } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';

/** "March 5, 2026". */
function paidOn(time: string): string {
  const date = readDate(time);
  return date ? `${DateTimeUtils.formatMonthString(date)} ${date.getDate()}, ${date.getFullYear()}` : '';
}

/** Summarises a part payment's status; undefined if the parts or their amounts are missing. */
export function readRefund(status: unknown) {
  const { part_payments } = readRecord(status);
  const parts = readRecords(part_payments);
  const lacksAmount = parts.some(({ amount }) => readOptionalNumber(amount) === undefined);
  if (!Array.isArray(part_payments) || lacksAmount) return undefined;
  const paidParts = parts
    .filter(({ payment }) => payment)
    .map((part, number) => ({
      number,
      date: paidOn(readText(readPath(part, 'payment.purchased_at'))),
      amount: readNumber(part.amount),
    }));
  const missed = parts.find(({ payment }) => !payment);
  const total = paidParts.reduce((sum, { amount }) => sum + amount, 0);
  return {
    planUid: readText(readPath(status, 'subscription.uid')),
    paidParts,
    total: formatUtils.round(total, 2),
    /** The due date of the first unpaid part; empty if unknown. */
    missedDate: DateTimeUtils.formatDateMonthYear(readText(missed?.due_date), true, true),
  };
}

export type Refund = NonNullable<ReturnType<typeof readRefund>>;
