import { expect, it } from 'vitest';
import { highestDiscount, offerKind, purchaseDestination } from './purchaseDestination';

it.each([
  ['', 'hostPlans'],
  ['premium light', 'hostPlans'],
  ['premium browser', 'hostValueProps'],
  ['browser', 'hostValueProps'],
  ['subscribed', 'plans'],
  ['subscribed premium', 'editions'],
  ['subscribed premium browser', 'editions'],
  ['subscribed light', 'editions'],
  ['subscribed light generic', 'plans'],
  ['subscribed premium generic', 'plans'],
  ['subscribed premium generic browser', 'browserUpgrade'],
  ['subscribed premium light chosen', 'plans'],
  ['subscribed premium chosen browser', 'browserExtend'],
  ['subscribed premium chosen sorvex browser', 'browserUpgrade'],
  ['subscribed browser', 'browserExtend'],
])('for a learner with "%s", opens %s', (facts, destination) => {
  const has = (fact: string) => facts.split(' ').includes(fact);
  expect(
    purchaseDestination({
      isSubscribed: has('subscribed'),
      hasPremium: has('premium'),
      hasLight: has('light'),
      isPlanSelectionExperiment: has('browser'),
      isEditionChosen: has('chosen'),
      isPremiumChosen: has('sorvex'),
      isGenericReferral: has('generic'),
    }),
  ).toBe(destination);
});

it.each([
  [1, '-', 'plan'],
  [6, 'BDL1', 'combo'],
  [6, '-', undefined],
  [1, 'BDL1', undefined],
  [1, '', undefined],
  [undefined, '-', undefined],
])('reads an offer of type %s with the add-on "%s" as %s', (subscriptionType, addOnUid, kind) => {
  expect(offerKind({ subscriptionType, addOnUid })).toBe(kind);
});

it('ignores expired coupons', () => {
  const coupons = [
    { discount_percent: 40, valid_till: '2001-01-01T00:00:00Z' },
    { discount_percent: 15, valid_till: '' },
  ];
  expect([highestDiscount(coupons), highestDiscount([])]).toEqual([15, 0]);
});
