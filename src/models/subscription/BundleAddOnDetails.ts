import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { canBeSold } from './planPrices';
import { readSubscriptionPlan, type SubscriptionPlan } from './SubscriptionPlan';

/** Other goals that can be bought together with a plan. */
export interface BundleAddOn {
  /** The combo plan, which is bought instead of the main plan. */
  readonly subscription: SubscriptionPlan;
  /** `type` is the edition's name. */
  readonly topology_details: readonly { readonly name: string; readonly type: string }[];
  readonly originally_for: number | undefined;
  /** What it adds to the main plan's total. */
  readonly add_for: number;
  readonly is_referral_invalid: boolean;
  readonly referral_error_message: string;
  readonly detailed_referral_error_message: string;
  readonly referral: UnknownRecord;
}

export interface BundleAddOnDetails {
  /** The main plan; null if it or its price is missing. */
  readonly subscription: SubscriptionPlan | null;
  readonly referral: UnknownRecord;
  readonly bundle_add_ons: readonly BundleAddOn[];
}

/** An add-on can be offered only with its uid and its price; one that refuses the code needs no price. */
const isComplete = (addOn: UnknownRecord) =>
  readText(readPath(addOn, 'subscription.uid')) !== '' &&
  (readOptionalNumber(addOn.add_for) !== undefined || readFlag(addOn.is_referral_invalid));

export function readBundleAddOnDetails(value: unknown): BundleAddOnDetails {
  const json = readRecord(value);
  const main = readSubscriptionPlan(json.subscription);
  return {
    subscription: canBeSold(main) ? main : null,
    referral: readRecord(json.referral),
    bundle_add_ons: readRecords(json.bundle_add_ons)
      .filter(isComplete)
      .map((addOn) => ({
        subscription: readSubscriptionPlan(addOn.subscription),
        topology_details: readRecords(addOn.topology_details).map(({ name, title, type }) => ({
          name: readText(name) || readText(title),
          type: readText(type),
        })),
        originally_for: readOptionalNumber(addOn.originally_for),
        add_for: readNumber(addOn.add_for),
        is_referral_invalid: readFlag(optional(addOn).is_referral_invalid),
        referral_error_message: readText(optional(addOn).referral_error_message),
        detailed_referral_error_message: readText(optional(addOn).detailed_referral_error_message),
        referral: readRecord(addOn.referral),
      })),
  };
}
