import {
  BUNDLE_TYPE,
  SORVEX_TYPE,
  TESK_TYPE,
  ZELRA_TYPE,
} from '@kovani/app/models/subscription/subscriptionTypes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

interface PurchaseFacts {
  readonly hasPremium: boolean;
  readonly hasLight: boolean;
  readonly isSubscribed: boolean;
  /** The learner is in the browser checkout experiment. */
  readonly isPlanSelectionExperiment: boolean;
  readonly isEditionChosen: boolean;
  readonly isPremiumChosen: boolean;
  readonly isGenericReferral: boolean;
}

/** Where the learner chooses a plan. */
export function purchaseDestination(facts: PurchaseFacts) {
  const { hasPremium, hasLight, isPlanSelectionExperiment, isEditionChosen, isGenericReferral } = facts;
  if (!facts.isSubscribed) return isPlanSelectionExperiment ? 'hostValueProps' : 'hostPlans';
  if ((hasPremium || hasLight) && !isEditionChosen && !isGenericReferral) return 'editions';
  if (!isPlanSelectionExperiment) return 'plans';
  return facts.isPremiumChosen || (hasPremium && !isEditionChosen) ? 'browserUpgrade' : 'browserExtend';
}

/** Selects an edition that a code makes cheaper, unless the usual one is among them. Takes plan types. */
export function coveredEdition(covered: readonly number[], usual: number) {
  if (covered.length === 0 || covered.includes(usual)) return {};
  const edition = [ZELRA_TYPE, SORVEX_TYPE, TESK_TYPE].find((type) => covered.includes(type));
  const isTesk = edition === TESK_TYPE;
  return {
    sorvex: edition === SORVEX_TYPE,
    default_tesk: isTesk,
    defaultTesk: isTesk,
    defaultZelra: edition === ZELRA_TYPE,
  };
}

interface OfferLink {
  readonly subscriptionType: number | undefined;
  readonly addOnUid: string;
}

/** What an offer link sells; undefined if its add-on and type contradict each other. */
export function offerKind({ subscriptionType, addOnUid }: OfferLink) {
  if (subscriptionType === undefined || !addOnUid) return undefined;
  const hasAddOn = addOnUid !== '-';
  if (hasAddOn !== (subscriptionType === BUNDLE_TYPE)) return undefined;
  return hasAddOn ? 'combo' : 'plan';
}

/** The highest percentage among the coupons that are still valid. */
export const highestDiscount = (
  coupons: readonly { readonly discount_percent: number; readonly valid_till: string }[] = [],
) =>
  coupons
    .filter(({ valid_till }) => !valid_till || !DateTimeUtils.checkPastTime(valid_till))
    .reduce((highest, { discount_percent }) => Math.max(highest, discount_percent), 0);
