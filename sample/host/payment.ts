import { type ActivityModule, sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { profileRecord } from '../service/records/people';
import type { Viewer } from '../service/records/viewer';
import { findGoal } from '../service/world/goals';
import { accessToken, PLAN_TYPES } from '../service/world/learners';
import { type Plan, plansOf } from '../service/world/plans';
import { HOST_PAYMENT_PATH, quote, subscribe } from '../service/world/purchases';
import { leavePage, openPage } from './phoneState';

const lengthOf = ({ days }: Plan) =>
  days < 30 ? `${days} days` : `${Math.floor(days / 30)} months`.replace(/^1 months/, '1 month');

/** Stands in for the host's payment screens: a payment can succeed, fail or be left. */
export function paymentPages(viewer: Viewer) {
  function openPayment(planUid: string, code: string, problem?: string) {
    const title = 'Payment methods';
    const order = quote(viewer, planUid, code);
    if (!order) return openPage({ title, details: [`There is no plan ${planUid}`] });
    const fail = () => openPayment(planUid, code, 'The payment failed. Nothing was charged.');
    const pay = async () => {
      const response = await fetch(`${settings.apiServer}/${HOST_PAYMENT_PATH}`, {
        method: 'POST',
        headers: {
          Authorization: `Bearer ${accessToken(viewer.state.learner.uid)}`,
          'Content-Type': 'application/json',
          'X-Function-Name': 'hostPayment',
        },
        body: JSON.stringify({ plan_uid: planUid, code, amount: order.total }),
      }).catch(() => undefined);
      if (!response?.ok) return fail();
      subscribe(viewer, order.plans);
      sendHostEvent('onPrivateUserUpdated', { user_me: JSON.stringify(profileRecord(viewer)) });
      const { slug, uid } = order.goal;
      sendHostEvent('onUrlChange', {
        url: `${settings.webSite}/goal/${slug}/${uid}/subscribe?navigation_reset=true`,
      });
      leavePage();
    };
    openPage({
      title,
      details: [
        ...order.plans.map((plan) => `${plan.title}, ${lengthOf(plan)}`),
        code ? `Code ${code}` : 'No code',
        `To pay: ₹${order.total.toLocaleString('en-IN')}`,
        ...(problem ? [problem] : []),
      ],
      choices: [
        { title: 'Pay', onPress: pay },
        { title: 'Let the payment fail', onPress: fail },
      ],
    });
  }

  function openPlans(title: string, goalUid: string, code: string | null) {
    const goal = findGoal(goalUid);
    const plans = goal ? plansOf(goal, PLAN_TYPES.main) : [];
    openPage({
      title,
      details: [goal?.name ?? goalUid],
      choices: plans.map((plan) => ({
        title: lengthOf(plan),
        onPress: () => openPayment(plan.uid, code ?? ''),
      })),
    });
  }

  return {
    gotoPaymentMethodsScreenV2: (planUid, _instalment, code) => openPayment(planUid, code),
    gotoPlanSelectionExpScreen: (goalUid, code) => openPlans('Plans', goalUid, code),
    gotoSubscriptionValuePropsScreen: (goalUid, code) => openPlans('What your plan offers', goalUid, code),
  } satisfies ActivityModule;
}
