import type { PendingPaymentStatus } from '@kovani/app/models/subscription/PendingPaymentStatus';
import { amountText } from '@kovani/app/models/subscription/planPrices';
import type { Thunk } from '@kovani/app/store/requestAction';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { fetchPartPaymentsStatus, type PartPaymentStatus } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { withTimeLimit } from '@kovani/platform/host';
import { dueOn } from '../instalments/refund';

/** Milliseconds that a page waits for details of its texts once it is known to be the next. */
export const DETAILS_TIME_LIMIT = 1500;

export type OpenPayment = 'refund' | 'parts' | 'cash';

export interface Reminder {
  readonly title: string;
  readonly text: string;
  /** Its label; it opens the payment. */
  readonly button: string;
  /** When the next part is due; empty if that is unknown, or if there are no parts. */
  readonly dueDate: string;
}

/** Something else has become due since the first of them was shown. What is unknown stops nobody. */
export const isNews = (seen: Reminder, now: Reminder) =>
  now.title !== seen.title || (seen.dueDate !== '' && now.dueDate !== '' && now.dueDate !== seen.dueDate);

/** The goal for which the payment was begun. It can stand in the way of buying another one. */
export const owedGoalOf = ({ clash_details, goal_uid }: PendingPaymentStatus) =>
  clash_details?.uid ?? goal_uid;

/** Names an earlier payment, with the amount that is due. What comes late is missing until `complete` resolves. */
export const describeOpenPayment =
  (
    payment: OpenPayment,
    status: PendingPaymentStatus,
  ): Thunk<Promise<{ readonly reminder: Reminder; readonly complete: Promise<Reminder> }>, RootState> =>
  async (dispatch) => {
    const goalUid = owedGoalOf(status);
    const node = dispatch(findTopologyNode(goalUid));
    const parts =
      payment === 'parts' ? dispatch(quietly(fetchPartPaymentsStatus(goalUid))) : Promise.resolve(undefined);
    const inTime = [
      withTimeLimit(node, DETAILS_TIME_LIMIT),
      withTimeLimit(parts, DETAILS_TIME_LIMIT),
    ] as const;
    return {
      reminder: reminderOf(payment, ...(await Promise.all(inTime))),
      complete: Promise.all([node, parts]).then((details) => reminderOf(payment, ...details)),
    };
  };

function reminderOf(
  payment: OpenPayment,
  node: { readonly name: string } | undefined,
  parts: { readonly data: PartPaymentStatus } | undefined,
): Reminder {
  const plan = node ? `your ${node.name} plan` : 'your plan';
  if (payment === 'refund')
    return {
      title: 'Your refund is on its way',
      text: `The parts that you paid for ${plan} are being refunded`,
      button: 'View refund',
      dueDate: '',
    };
  const due = parts?.data.part_payments?.find((part) => !part.payment);
  const by = due?.due_date && ` by ${dueOn(due.due_date)}`;
  return {
    title: 'Your payment isn’t complete',
    text: due?.amount
      ? `${amountText(due.amount, 'INR')} for ${plan} is due${by}`
      : `You’re still paying for ${plan}`,
    button: 'Complete payment',
    dueDate: due?.due_date ?? '',
  };
}
