import { readFlag, readOptionalText, readRecord, readText } from '@kovani/platform/read';

/** What a learner still owes for a goal. */
export interface PendingPaymentStatus {
  readonly goal_uid: string;
  readonly data: {
    /** An instalment plan is active. */
    readonly is_active_part_set: boolean;
    readonly has_ongoing_cash_payment: boolean;
    readonly show_refund_screen: boolean;
    readonly subscription_uid: string;
  };
  /** An existing plan that conflicts with buying this goal. */
  readonly clash_details: ClashDetails;
}

export type ClashDetails = { readonly uid: string } | null;

export function readClashDetails(value: unknown): ClashDetails {
  const uid = readOptionalText(readRecord(value).uid);
  return uid ? { uid } : null;
}

/** What the learner still has to pay. A part payment that is being refunded isn't due any more. */
export function unfinishedPayment(status: PendingPaymentStatus | undefined): 'parts' | 'cash' | undefined {
  if (status?.data.is_active_part_set && !status.data.show_refund_screen) return 'parts';
  return status?.data.has_ongoing_cash_payment ? 'cash' : undefined;
}

export function readPendingPaymentStatus(value: unknown): PendingPaymentStatus {
  const json = readRecord(value);
  const data = readRecord(json.data);
  return {
    goal_uid: readText(json.goal_uid),
    data: {
      is_active_part_set: readFlag(data.is_active_part_set),
      has_ongoing_cash_payment: readFlag(data.has_ongoing_cash_payment),
      show_refund_screen: readFlag(data.show_refund_screen),
      subscription_uid: readText(data.subscription_uid),
    },
    clash_details: readClashDetails(json.clash_details),
  };
}
