/*
 * Carries single settings of the zelra state in one action type, each as a field name and a value.
 * The creators are typed through `choose`, while `withChoice` takes the action's content as
 * unknown and passes it through that field's reader before storing it. A new setting in `Choices`
 * needs a reader here, or the mapped type of `readers` doesn't compile.
 */
import {
  readFlag,
  readNumber,
  readOptionalText,
  readRecord,
  type UnknownRecord,
} from '@kovani/platform/read';
import { SET_CHOICE } from './actionTypes';
import { isPlan } from './records';
import type { Choices, ZelraState } from './state';

const choose = <Name extends keyof Choices>(field: Name, value: Choices[Name]) => ({
  type: SET_CHOICE,
  field,
  value,
});

export const setShouldShowReferralBlock = (isDue: boolean) => choose('shouldShowReferralBlock', isDue);
export const setShouldShowReferralPopup = (isDue: boolean) => choose('shouldShowReferralPopUp', isDue);
/** This action and the next take an index into `courseFilters`. */
export const updateTestsTabSelectedFilterIndex = (index: number) =>
  choose('testsTabSelectedFilterIndex', index);
export const updateTestsListingScreenSelectedFilterIndex = (index: number) =>
  choose('testsListingScreenSelectedFilterIndex', index);
/** Keeps the chosen plan and referral code across login; an empty object clears them. */
export const saveReferralData = (selection: Choices['referralData']) => choose('referralData', selection);
/** Restores the payment method selected in an earlier session. */
export const hydrateUserSelectedPayment = (selection: UnknownRecord) =>
  choose('userPaymentSelection', selection);

const readers: { readonly [Name in keyof Choices]: (value: unknown) => Choices[Name] } = {
  shouldShowReferralBlock: readFlag,
  shouldShowReferralPopUp: readFlag,
  testsTabSelectedFilterIndex: (value) => readNumber(value),
  testsListingScreenSelectedFilterIndex: (value) => readNumber(value),
  // Rebuilds the selection from two fields, so anything else in the object is dropped and a
  // `pricing` that `isPlan` rejects becomes undefined.
  referralData(value) {
    const { referral, pricing } = readRecord(value);
    return { referral: readOptionalText(referral), pricing: isPlan(pricing) ? pricing : undefined };
  },
  userPaymentSelection: readRecord,
};

/**
 * `Object.hasOwn` turns down inherited names such as `toString`, which `in` would accept and
 * `withChoice` would then call as a reader.
 */
const isChoice = (field: unknown): field is keyof Choices =>
  typeof field === 'string' && Object.hasOwn(readers, field);

export const withChoice = (state: ZelraState, field: unknown, value: unknown): ZelraState =>
  isChoice(field) ? { ...state, [field]: readers[field](value) } : state;
