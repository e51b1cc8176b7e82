import { readFlag, readOptionalText, readRecord, readText } from '@kovani/platform/read';

/** What a learner still owes for a goal. */
export interface PendingPaymentStatus {
  readonly goal_uid: string;
  readonly data: {
    /** A payment in parts is running. */
    readonly is_active_part_set: boolean;
    readonly has_ongoing_cash_payment: boolean;
    readonly show_refund_screen: boolean;
    readonly subscription_uid: string;
  };
  /** The plan that stands in the way of this goal's purchase. */
  readonly clash_details: { readonly uid: string } | null;
}

export function readPendingPaymentStatus(value: unknown): PendingPaymentStatus {
  const json = readRecord(value);
  const data = readRecord(json.data);
  const clashUid = readOptionalText(readRecord(json.clash_details).uid);
  return {
    goal_uid: readText(json.goal_uid),
    data: {
      is_active_part_set: readFlag(data.is_active_part_set),
      has_ongoing_cash_payment: readFlag(data.has_ongoing_cash_payment),
      show_refund_screen: readFlag(data.show_refund_screen),
      subscription_uid: readText(data.subscription_uid),
    },
    clash_details: clashUid ? { uid: clashUid } : null,
  };
}
