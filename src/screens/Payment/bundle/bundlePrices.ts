import type { PlanToBuy } from '@kovani/app/models/learnerGoals';
import type { BundleAddOn, BundleAddOnDetails } from '@kovani/app/models/subscription/BundleAddOnDetails';
import { totalOf } from '@kovani/app/models/subscription/planPrices';
import { SORVEX_TYPE, ZELRA_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';

export const findAddOn = (details: BundleAddOnDetails | undefined, uid: string | undefined) =>
  details?.bundle_add_ons.find(({ subscription }) => subscription.uid === uid);

/** A code that the chosen add-on refuses is refused for the whole offer. */
export function isBundleValidPostReferral(
  priced: BundleAddOnDetails | undefined,
  addOnUid: string | undefined,
): boolean {
  if (!priced?.subscription || priced.bundle_add_ons.length === 0) return false;
  return addOnUid === undefined || findAddOn(priced, addOnUid)?.is_referral_invalid === false;
}

export interface BundleCode {
  readonly code: string;
  readonly details: BundleAddOnDetails;
}

/** What the screen shows and passes to the payment; undefined without a main plan. */
export function bundleOrder(
  plain: BundleAddOnDetails,
  applied: BundleCode | undefined,
  addOnUid: string | undefined,
) {
  const details = applied?.details ?? plain;
  const main = details.subscription;
  if (!main) return undefined;
  const found = findAddOn(details, addOnUid);
  const addOn: BundleAddOn | undefined = applied && found?.is_referral_invalid ? undefined : found;
  const plan = addOn
    ? {
        ...addOn.subscription,
        viewSummaryBundleData: {
          currentGoalDataWithoutReferral: plain.subscription,
          bundleActualData: findAddOn(plain, addOnUid),
        },
      }
    : main;
  return {
    main,
    addOn,
    addOns: details.bundle_add_ons,
    plan,
    code: applied?.code ?? '',
    entry: applied && { referral: (addOn ?? details).referral, subscription: plan },
    total: totalOf(main) + (addOn?.add_for ?? 0),
  };
}

export type BundleOrder = NonNullable<ReturnType<typeof bundleOrder>>;

/** The plan, and those that a combo adds. */
export const plansIn = ({ main, addOn }: BundleOrder, goalUid: string): readonly PlanToBuy[] => [
  { goal: goalUid, type: main.type },
  ...(addOn?.topology_details ?? []).map(({ name, type }) => ({
    goal: name,
    type: type === 'Sorvex' ? SORVEX_TYPE : ZELRA_TYPE,
  })),
];
