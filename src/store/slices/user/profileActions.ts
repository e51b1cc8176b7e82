import {
  accessControlPath,
  bugReportPath,
  freshProfilePath,
  phoneCodePath,
  phoneVerificationPath,
  platformUnlockPath,
  profilePath,
} from '@kovani/app/services/endpoints/user';
import { activity } from '@kovani/platform/host';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { RequestAction, Thunk } from '../../requestAction';
import { getRequest, postRequest } from '../../sliceTools';
import * as types from './actionTypes';

/**
 * Loads the learner's profile; `refresh` makes the server rebuild it. A response without a user counts as a
 * failure: it comes from a captive portal, not from our server.
 */
export const me = (refresh = false): RequestAction => ({
  types: types.requests.ME,
  async promise(client) {
    const result = await client.get(refresh ? freshProfilePath() : profilePath());
    if (!readRecord(result.response).uid) throw new Error('The profile names nobody');
    return result;
  },
});

/** The host app sent the learner's profile. */
export const updateUserMeFromAndroid = (profile: unknown) => ({
  type: types.UPDATE_ME_FROM_HOST,
  result: profile,
});

export const updateUserDetails = (details: UnknownRecord): RequestAction => ({
  types: types.requests.UPDATE_USER_DETAILS,
  promise: (client) => client.patch(profilePath(), { data: details }),
});

export interface PhoneNumber {
  readonly phone: string;
  readonly country_code: string;
  /** 1 sends a text message, 2 calls the learner. */
  readonly otp_type: number;
  readonly app_hash?: string;
}

// The phone verification screens show their own errors.
const noErrorToast = { hideGloabalErrorToast: true };

export const verifyPhoneNumber = (number: PhoneNumber) =>
  postRequest(types.requests.VERIFY_PHONE_NUMBER, phoneCodePath(), number, noErrorToast);

export const verifyPhoneOTP = (code: { readonly otp: string; readonly phone: string }) =>
  postRequest(types.requests.VERIFY_PHONE_OTP, phoneVerificationPath(), code, noErrorToast);

export const reportBug = (report: UnknownRecord = {}) =>
  postRequest(types.requests.REPORT_BUG, bugReportPath(), report);

/** Loads the learner's permissions for the goal. Screens that can't do without them show the failure. */
export const checkAccessControl = (goalUid: string) =>
  getRequest(types.requests.CHECK_ACCESS_CONTROL, accessControlPath(goalUid), {
    goalUid,
    hideGloabalErrorToast: true,
  });

/** Also passes the permissions to the host app. Resolves with them, or with undefined on failure. */
export const shareAccessControl =
  (goalUid: string): Thunk<Promise<unknown>> =>
  async (dispatch) => {
    const { result } = (await dispatch(checkAccessControl(goalUid))) ?? {};
    if (result) activity.updateAccessControl?.(goalUid, JSON.stringify(result));
    return result;
  };

/** Unlocks the platform with an invite code entered for the given object. */
export const unlockFreePlan = (
  referralCode: string,
  objectType: number,
  objectUid: string,
  isDummyUid = false,
  unlocksBookItem = false,
) =>
  postRequest(
    types.requests.UNLOCK_FREE_PLAN,
    platformUnlockPath(),
    {
      referral_code: referralCode,
      object_type: objectType,
      object_uid: objectUid,
      is_dummy_uid: isDummyUid,
      ...(unlocksBookItem && { unlock_book_item: true }),
    },
    { referralCode },
  );

// Local-only changes to the learner

export const setNewUserData = (phone: string, state: string) => ({
  type: types.SET_CONTACT_DATA,
  phone,
  state,
});
export const setIsAnonymous = (isAnonymous: boolean) => ({
  type: types.SET_IS_ANONYMOUS,
  isAnonymous,
});
export const addCreditsInLocal = (credits: number) => ({ type: types.ADD_CREDITS, credits });
export const deductCreditsForContestEnrollment = (credits: number) => addCreditsInLocal(-credits);
export const unlockFreePlanInLocal = (referralCode: string) => ({
  type: types.UNLOCK_PLATFORM,
  referralCode,
});
export const updateFirstContestFlagInLocal = (goalUid: string, isFirstContest: boolean) => ({
  type: types.CHANGE_ACCESS_CONTROL,
  goalUid,
  changes: { is_first_contest: isFirstContest },
});
export const updateHasAttemptedContestFlagInLocal = (goalUid: string, hasAttempted: boolean) => ({
  type: types.CHANGE_ACCESS_CONTROL,
  goalUid,
  changes: { has_attempted_contest: hasAttempted },
});
