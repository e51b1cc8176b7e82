/*
 * Plays the host's side of a purchase, from a list of plans to a payment page to the report that
 * the app receives. The list and the combo or payment methods lead into openPayment, which prices
 * the order with quote and posts it to the service when the learner pays. After the service
 * accepts, the purchase is reported at once or stored in module state until reportPurchase is
 * called. That state is shared by the pages of all viewers.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { type ActivityModule, sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import type { Viewer } from '../service/records/viewer';
import { findGoal } from '../service/world/goals';
import { HOST_PATHS } from '../service/world/hostPaths';
import { PLAN_TYPES } from '../service/world/learners';
import { findPlan, type Plan, plansOf } from '../service/world/plans';
import { partsOf, quote, subscribe } from '../service/world/purchases';
import { openLogin } from './account';
import { leavePage, openPage } from './phoneState';
import { postToService, sendProfile } from './serviceRequests';

const rupees = (amount: number) => `₹${amount.toLocaleString('en-IN')}`;

/**
 * Months are counted as 30 days and rounded down: 45 days give "1 months", corrected to "1 month",
 * and 365 days give "12 months". The anchor in the pattern keeps "11 months" from losing its s.
 */
const lengthOf = ({ days }: Plan) =>
  days < 30 ? `${days} days` : `${Math.floor(days / 30)} months`.replace(/^1 months/, '1 month');

const titleOf = (plan: Plan) => `${plan.title}, ${lengthOf(plan)}`;

/**
 * Decides at the moment of payment whether the report runs or waits; see openPayment.
 */
let holdsReports = false;
let heldReport = async () => {};

/** From now on, the host reports a purchase to the app only when `reportPurchase` is called. */
export function holdReports(isHolding: boolean): void {
  holdsReports = isHolding;
  // Switching in either direction drops a report that is still waiting, so an earlier purchase
  // can't surface later.
  heldReport = async () => {};
}

/** Reports the latest purchase that was held back; again if it is called again. */
export const reportPurchase = () => heldReport();

/** Stands in for the host's payment screens: a payment can succeed, fail or be left. */
export function paymentPages(viewer: Viewer) {
  // Reopens itself with a problem line when a payment fails, so the learner can try again with the
  // same plan and code.
  function openPayment(planUid: string, code: string, problem?: string) {
    // A guest has to sign in first, so no quote is made for an anonymous learner.
    if (viewer.state.learner.is_anonymous) return openLogin();
    const title = 'Payment methods';
    const order = quote(viewer, planUid, code);
    if (!order) return openPage({ title, details: [`There is no plan ${planUid}`] });
    const fail = () => openPayment(planUid, code, 'The payment failed. Nothing was charged.');
    const pay = async () => {
      const payment = { plan_uid: planUid, code, amount: order.total };
      // A refused or unreachable service ends in the same page as the "Let the payment fail"
      // choice.
      if (!(await postToService(viewer, HOST_PATHS.payment, payment))) return fail();
      const { slug, uid } = order.goal;
      // The order matters: the plans are added to the learner first, so the profile sent next
      // includes them, and the app has that profile before it is told to change its URL.
      const report = async () => {
        subscribe(viewer, order.plans);
        await sendProfile(viewer);
        sendHostEvent('onUrlChange', {
          url: `${settings.webSite}/goal/${slug}/${uid}/subscribe?navigation_reset=true`,
        });
      };
      // Holding postpones the whole closure, including subscribe, so until reportPurchase runs the
      // learner doesn't have the plans. A second held purchase replaces the first.
      if (holdsReports) heldReport = report;
      else await report();
      leavePage();
    };
    openPage({
      title,
      details: [
        ...order.plans.map(titleOf),
        code ? `Code ${code}` : 'No code',
        `To pay: ${rupees(order.total)}`,
        ...(problem ? [problem] : []),
      ],
      choices: [
        { title: 'Pay', onPress: pay },
        { title: 'Let the payment fail', onPress: fail },
      ],
    });
  }

  // An unknown goal still opens the page, with the uid in place of the name and no plans to
  // choose.
  function openPlans(title: string, goalUid: string, code: string | null) {
    const goal = findGoal(goalUid);
    const plans = goal ? plansOf(goal, PLAN_TYPES.main) : [];
    openPage({
      title,
      details: [goal?.name ?? goalUid],
      choices: plans.map((plan) => ({
        title: lengthOf(plan),
        note: rupees(plan.price),
        // A missing code becomes an empty string, which the payment page shows as "No code".
        onPress: () => openPayment(plan.uid, code ?? ''),
      })),
    });
  }

  /** A payment that the learner has begun. */
  function openUnfinished(title: string, planUid = '', stepsOf: (plan: Plan) => readonly string[]) {
    // stepsOf runs only if the plan is found, so the callers needn't handle a learner with nothing
    // outstanding.
    const plan = findPlan(planUid);
    openPage({ title, details: plan ? [titleOf(plan), ...stepsOf(plan)] : ['Nothing is left to pay'] });
  }

  // A part that has a payment counts as paid; the others show their due date.
  const describePart = ({ amount, due_date, payment }: ReturnType<typeof partsOf>[number]) =>
    payment
      ? `Paid: ${rupees(amount)}`
      : `To pay: ${rupees(amount)}, due on ${DateTimeUtils.formatDate(due_date)}`;

  return {
    gotoPayInPartsActivity: () =>
      openUnfinished('Pay in parts', viewer.state.learner.plan_paid_in_parts ?? '', (plan) =>
        partsOf(viewer, plan, false).map(describePart),
      ),
    gotoPicStatusScreen: () =>
      openUnfinished('Cash payment', viewer.state.learner.plan_paid_in_cash, ({ price }) => [
        `To pay at the bank: ${rupees(price)}`,
      ]),
    // The combo's uid is priced like a plan's; the goal and the plan it was opened from play no
    // part.
    gotoComboSelectionScreen: (_goalUid, _planUid, comboUid) => openPayment(comboUid, ''),
    gotoPaymentMethodsScreenV2: (planUid, _instalment, code) => openPayment(planUid, code),
    gotoPlanSelectionExpScreen: (goalUid, code) => openPlans('Plans', goalUid, code),
    gotoSubscriptionValuePropsScreen: (goalUid, code) => openPlans('What your plan offers', goalUid, code),
  } satisfies ActivityModule;
}
