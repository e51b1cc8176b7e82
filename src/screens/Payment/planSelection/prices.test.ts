/*
 * Checks how a plan gets selected, how a code changes prices and their wording, and what a bundle
 * costs, using one small made-up catalogue. Raw records go through the same readers that the
 * assertions depend on, so each case starts from server-shaped data. For codes, `codeFor` builds a
 * priced code, `offersOf` merges it with a tab's plans into rows, and the text helpers read those
 * rows. The catalogue is shared by the tests, so a case that needs a different plan makes a copy.
 */
import { readBundleAddOnDetails } from '@kovani/app/models/subscription/BundleAddOnDetails';
import { amountText, canBeSold } from '@kovani/app/models/subscription/planPrices';
import { readSubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { describe, expect, it } from 'vitest';
import { bundleOrder, isBundleValidPostReferral } from '../bundle/bundlePrices';
import {
  applyCode,
  getDiscountText,
  getDiscountTextPlanWise,
  getOneMonthPriceWithReferral,
  getReferralSuccessInfo,
  offersOf,
} from './codePrices';
import { firstRows, firstSelection, getPlansWithType, type Tab, type Wishes, withTab } from './plans';

/**
 * The first letter of a uid picks the plan's type and the number after it gives the months, so
 * "s6" is a plan of type 5 that lasts 180 days.
 */
const TYPES: Readonly<Record<string, number>> = { z: 1, s: 5, t: 7 };

/** "z12" is the main edition for twelve months. Its total differs from its price and isn't the last row. */
const record = (uid: string, total = 1000 * Number(uid.slice(1))) => ({
  uid,
  type: TYPES[uid.charAt(0)],
  duration: 30 * Number(uid.slice(1)),
  price: total + 77,
  currency: 'INR',
  is_default: uid.endsWith('12'),
  is_purchase_allowed: uid === 't3' ? 0 : 1,
  tax_breakdown: [
    { label: 'Total', amount: total },
    { label: 'GST', amount: 18 },
  ],
});
/**
 * The order matters: selection takes the first or last plan of an edition and compares positions
 * between tabs. z60 follows the default z12, so "default" and "highest" give different answers. t3
 * is the one plan whose record disallows purchase.
 */
const plans = ['z1', 'z3', 'z12', 'z60', 's6', 's12', 't3', 't12'].map((uid) =>
  readSubscriptionPlan(record(uid)),
);
/**
 * With the fixture's 800 total, this matches z1 exactly: 1000 less 20%.
 */
const percent = { discount_type: 2, discount_percent: 20 };
/**
 * Prices each given uid at a total of 800, whatever its length. The currency differs from the
 * catalogue's on purpose, so a test can tell which of the two records a row's currency comes from.
 * A uid outside the catalogue is allowed.
 */
const codeFor = (uids: readonly string[], referral: object = percent) =>
  applyCode(
    'SAVE',
    uids.map((uid) => ({
      referral: { ...referral },
      subscription: readSubscriptionPlan({ ...record(uid, 800), currency: 'USD' }),
    })),
    plans,
  );

// Tabs are numbers here: 0 lists the "z" plans, 1 the "s" plans with shorter ones of other
// editions, and 2 the "t" plans.
describe('selection', () => {
  // A length that no plan has, such as 7 months, falls back to the default. The default flag
  // counts on tab 0 alone, so tab 1 opens at s6 although s12 has the flag. A wish for 3 months on
  // tab 1 also gives s6, because z3 is listed there but belongs to another edition. A saved plan
  // beats the wished edition, and an unknown saved uid is ignored.
  it.each<[Wishes, Tab, string]>([
    [{}, 0, 'z12'],
    [{ duration: 3 }, 0, 'z3'],
    [{ duration: 7 }, 0, 'z12'],
    [{ selectHighestSubscriptionPlan: true }, 0, 'z60'],
    [{ sorvex: true }, 1, 's6'],
    [{ sorvex: true, duration: 3 }, 1, 's6'],
    [{ default_tesk: true }, 2, 't3'],
    [{ savedUid: 't12', sorvex: true }, 2, 't12'],
    [{ savedUid: 'gone' }, 0, 'z12'],
  ])('with %j, selects tab %i and the plan %s', (wishes, tab, planUid) => {
    expect(firstSelection(plans, wishes)).toEqual({ tab, planUid });
  });

  // The slice leaves t3 and t12. The wished tab 1 has no plans of its own and tab 0 is empty too,
  // so the search ends at tab 2 and takes its first plan.
  it('skips a tab without plans', () => {
    expect(firstSelection(plans.slice(6), { sorvex: true })).toEqual({ tab: 2, planUid: 't3' });
  });

  it('keeps the selected position across tabs, up to the new tab’s last plan', () => {
    // The shortest "s" plan has 180 days, so the plans of 30 and 90 days from other editions join
    // the list, while z12 and z60 stay out.
    expect(getPlansWithType(plans, 1).map(({ uid }) => uid)).toEqual(['z1', 'z3', 's6', 's12', 't3']);
    // z12 is at index 2 on tab 0, and index 2 on tab 1 is s6.
    expect(withTab(plans, { tab: 0, planUid: 'z12' }, 1).planUid).toBe('s6');
    // z60 is at index 3, but tab 2 has two rows, so its last one is taken.
    expect(withTab(plans, { tab: 0, planUid: 'z60' }, 2).planUid).toBe('t12');
  });

  it('hides plans of more than 48 months at first', () => {
    // Only the length limit acts here: without z60 three rows remain, which is below the limit of
    // four rows.
    expect(firstRows(offersOf(plans, 0, undefined, true)).map(({ plan }) => plan.uid)).toEqual([
      'z1',
      'z3',
      'z12',
    ]);
  });
});

describe('codes', () => {
  // z99 has no plan and adds no row. The code lists z12 before z1, yet the rows keep the
  // catalogue's order. The saving is the difference between totals, so z12 saves 12,000 - 800 =
  // 11,200.
  it('applies a code’s prices by uid, keeps the order, and shows the code only where it applies', () => {
    const offers = offersOf(plans, 0, codeFor(['z12', 'z99', 'z1']), true);
    expect(offers.map(({ plan, total, saving, code }) => [plan.uid, total, saving, code])).toEqual([
      ['z1', 800, 200, 'SAVE'],
      ['z3', 3000, 0, ''],
      ['z12', 800, 11_200, 'SAVE'],
      ['z60', 60_000, 0, ''],
    ]);
    // The code's record says USD, so this proves that the row keeps the catalogue's currency.
    expect(offers[0]?.priced.currency).toBe('INR');
    expect(getOneMonthPriceWithReferral(offers)).toBe(800);
  });

  // Each case overrides fields of z3. A tax breakdown counts only if it has a total with an
  // amount; the plain price of 3077 doesn't stand in for it. Without a breakdown the plain price
  // is enough, unless a refund would still have to come off it.
  it.each([
    ['a total', true, {}],
    ['a total without an amount', false, { tax_breakdown: [{ label: 'Total' }] }],
    ['no total beside taxes', false, { tax_breakdown: [{ label: 'GST', amount: 18 }] }],
    ['only a price', true, { tax_breakdown: null }],
    ['a price before a refund', false, { tax_breakdown: null, upgrade_refund: 500 }],
    ['neither', false, { tax_breakdown: null, price: null }],
  ])('with %s, answers %s to whether a plan has a price', (_, expected, changes) => {
    expect(canBeSold(readSubscriptionPlan({ ...record('z3'), ...changes }))).toBe(expected);
  });

  // The catalogue plan shows a unit price, but the code's entry has only a total. The entry is
  // dropped, so the row can't mix a discounted total with an undiscounted unit price.
  it('ignores a price entry without the price that the row shows', () => {
    const monthly = readSubscriptionPlan({
      ...record('z3'),
      display_data_v2: { unit_price: { value: 1000 } },
    });
    const unpriced = { referral: percent, subscription: readSubscriptionPlan(record('z3', 800)) };
    expect(applyCode('SAVE', [unpriced], [monthly]).entries).toEqual([]);
  });

  // A discount that the server names wins over the difference in totals: the second case says
  // ₹1,500 although the total falls by 200. In the third case the named value is 0, so the text
  // uses 1000 - 800 = 200 and ignores the percentage, which doesn't belong to type 1.
  it.each([
    [percent, '20% OFF', '20% off applied'],
    [{ discount_type: 1, discount_value: 1500.4 }, '₹1,500 off', '₹1,500 off applied'],
    // The price falls, but not by a discount that the server names.
    [{ discount_type: 1, discount_value: 0, discount_percent: 20 }, '₹200 off', '₹200 off applied'],
  ])('describes the discount %j', (referral, dark, classic) => {
    const [offer] = offersOf(plans, 0, codeFor(['z1'], referral), true);
    expect([offer && getDiscountText(offer), getDiscountTextPlanWise(offer)]).toEqual([dark, classic]);
  });

  // Both totals are 1000. The code still has to reach the payment, so `code` is filled while
  // `discount` stays empty.
  it('passes on a code that doesn’t change the price, without showing a discount', () => {
    const unchanged = { referral: {}, subscription: readSubscriptionPlan(record('z1')) };
    const [offer] = offersOf(plans, 0, applyCode('SAVE', [unchanged], plans), true);
    expect(offer).toMatchObject({ code: 'SAVE', discount: '' });
    expect(getDiscountTextPlanWise(offer)).toBe('Code not applicable');
  });

  // Lengths are named for the tab's own edition, so tab 1 speaks of 6 and 12 months even when the
  // shorter rows are discounted too. If none of the tab's own plans benefit, the text points to
  // the other edition. On tab 0, three discounted plans out of four are listed by length, since
  // z60 keeps its price.
  it.each<[Tab, string[], string]>([
    [0, ['z1'], 'applied on 1 month plan'],
    [0, ['z1', 'z3', 'z12'], 'applied on 1, 3 and 12 month plans'],
    [2, ['t3', 't12'], 'applied on all plans'],
    [1, ['z1', 'z3', 's6', 's12', 't3'], 'applied on 6 and 12 month plans'],
    [1, ['z1'], 'Discount applied on ZELRA plans'],
    [2, ['z1'], 'Discount applied on ZELRA plans'],
    [0, [], 'Code not applicable'],
  ])('on tab %i, describes a code for %j: %s', (tab, uids, subtitle) => {
    const code = codeFor(uids);
    expect(getReferralSuccessInfo(offersOf(plans, tab, code, true), code).subtitle).toBe(subtitle);
  });

  it.each([
    [['z12'], 'applied on 7 days plan'],
    [['z12', 'z3', 'z60'], 'applied on 7 day, 3 and 60 month plans'],
  ])('names a trial among %j by its days: %s', (uids, subtitle) => {
    // The plan is copied with a length of 7 days, which leaves the shared catalogue as it was.
    // Sorting then moves it ahead of z1, and the expected text follows that order of rows.
    const withTrial = plans.map((plan) => (plan.uid === 'z12' ? { ...plan, duration: 7 } : plan));
    const sorted = withTrial.toSorted((one, other) => one.duration - other.duration);
    const code = codeFor(uids);
    expect(getReferralSuccessInfo(offersOf(sorted, 0, code, true), code).subtitle).toBe(subtitle);
  });

  // 999.50 less 0.25 is 999.25, which holds on screen only if the paise are shown. Whole amounts
  // go without decimals.
  it('writes amounts that add up', () => {
    const texts = [999.5, 0.25, 999.25, 123_456].map((amount) => amountText(amount, 'INR'));
    expect(texts).toEqual(['₹999.50', '₹0.25', '₹999.25', '₹1,23,456']);
  });

  // Tab 1 lists z1 and z3, then s6 and s12, then t3, and sells just the middle two. On tab 2, the
  // plan that disallows purchase is held back from a subscriber but offered to someone without a
  // subscription.
  it.each<[Tab, boolean, boolean[]]>([
    [1, false, [false, false, true, true, false]],
    [2, true, [false, true]],
    [2, false, [true, true]],
  ])('on tab %i, subscribed: %s, offers %j', (tab, isSubscribed, sold) => {
    expect(offersOf(plans, tab, undefined, isSubscribed).map(({ isAvailable }) => isAvailable)).toEqual(sold);
  });
});

describe('bundles', () => {
  // Builds a base plan with two add-ons: A at the given price, and B at 300 with optional fields
  // that make it refuse a code.
  const details = (total: number, add_for: number, refusal = {}) =>
    readBundleAddOnDetails({
      subscription: record('z12', total),
      bundle_add_ons: [
        { subscription: { uid: 'A' }, add_for },
        { subscription: { uid: 'B' }, add_for: 300, ...refusal },
      ],
    });
  // The same bundle after a code: the base falls to 800 and A to 400, while B refuses the code.
  const applied = { code: 'SAVE', details: details(800, 400, { is_referral_invalid: true }) };

  // With the code, A costs 800 + 400 = 1200 and the add-on's plan is the one handed on. B refuses
  // the code, so the order falls back to the base plan at 800 and keeps the code.
  it.each([
    [undefined, undefined, 'z12', 1000, ''],
    [undefined, 'A', 'A', 1500, ''],
    [applied, undefined, 'z12', 800, 'SAVE'],
    [applied, 'A', 'A', 1200, 'SAVE'],
    [applied, 'B', 'z12', 800, 'SAVE'],
  ])('passes on the prices that it shows (case %#)', (code, addOnUid, uid, total, handedCode) => {
    expect(bundleOrder(details(1000, 500), code, addOnUid)).toMatchObject({
      plan: { uid },
      total,
      code: handedCode,
    });
  });

  // No add-on is fine, and so is A. B refuses the code, and C isn't among the code's add-ons.
  it('refuses a code that the chosen add-on refuses or lacks', () => {
    const verdicts = [undefined, 'A', 'B', 'C'].map((uid) => isBundleValidPostReferral(applied.details, uid));
    expect(verdicts).toEqual([true, true, false, false]);
  });
});
