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
/** An index into `courseFilters`, as in the next one. */
export const updateTestsTabSelectedFilterIndex = (index: number) =>
  choose('testsTabSelectedFilterIndex', index);
export const updateTestsListingScreenSelectedFilterIndex = (index: number) =>
  choose('testsListingScreenSelectedFilterIndex', index);
/** Keeps the plan and code of somebody who has to log in first; an empty record forgets them. */
export const saveReferralData = (selection: Choices['referralData']) => choose('referralData', selection);
/** How the learner paid in an earlier run. */
export const hydrateUserSelectedPayment = (selection: UnknownRecord) =>
  choose('userPaymentSelection', selection);

const readers: { readonly [Name in keyof Choices]: (value: unknown) => Choices[Name] } = {
  shouldShowReferralBlock: readFlag,
  shouldShowReferralPopUp: readFlag,
  testsTabSelectedFilterIndex: (value) => readNumber(value),
  testsListingScreenSelectedFilterIndex: (value) => readNumber(value),
  referralData(value) {
    const { referral, pricing } = readRecord(value);
    return { referral: readOptionalText(referral), pricing: isPlan(pricing) ? pricing : undefined };
  },
  userPaymentSelection: readRecord,
};

const isChoice = (field: unknown): field is keyof Choices =>
  typeof field === 'string' && Object.hasOwn(readers, field);

export const withChoice = (state: ZelraState, field: unknown, value: unknown): ZelraState =>
  isChoice(field) ? { ...state, [field]: readers[field](value) } : state;
