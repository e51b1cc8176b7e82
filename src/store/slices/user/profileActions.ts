import User from '@kovani/app/models/User';
import * as api from '@kovani/app/services/endpoints/user';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { ReadForCheck } from '../../confirmedWrite';
import { defineAction, defineRequest } from '../../defineRequest';
import type { Thunk } from '../../requestAction';
import { type Outcome, withOutcome } from '../../withOutcome';
import { readAccessControl } from './records';
import { selectUser, type UserRootState } from './selectors';
import type { AccessControl } from './types';

/** The app shows a retry button if it has no profile, and otherwise goes on with the one it has. */
export const loadProfile = defineRequest('user/ME', {
  url: (refresh: boolean) => (refresh ? api.freshProfilePath() : api.profilePath()),
  /** Parsed where it is applied, since a response may lack what the app knows. */
  read(response) {
    // The response comes from a captive portal, not from our server.
    if (!new User(response).uid) throw new Error('The profile names nobody');
    return readRecord(response);
  },
  // A page may be waiting for any of them.
  latest: false,
  quiet: true,
});

export const [, ME_SUCCESS] = loadProfile.types;

/** Loads the learner's profile; `refresh` makes the server rebuild it. */
export const me = (refresh = false) => loadProfile(refresh);

/** Milliseconds that a page waits for the newest profile before it goes on with the one it has. */
const PROFILE_TIME_LIMIT = 5000;

/** Resolves to the newest profile, or to undefined if that can't be read soon. */
export const readNewestProfile =
  (): Thunk<Promise<User | undefined>, UserRootState> => async (dispatch, getState) => {
    const isRead = await withTimeLimit(dispatch(me(true)), PROFILE_TIME_LIMIT);
    return (isRead && selectUser(getState())) ?? undefined;
  };

/** The host app sent the learner's profile. It is ignored if a newer one is known. */
export const updateUserMeFromAndroid = defineAction<unknown>('user/UPDATE_ME_FROM_HOST');

/** Makes the learner's user new if a plan of theirs has ended since, so that open pages follow. */
export const reviewPlans = defineAction('user/REVIEW_PLANS');

export const updateUserDetails = defineRequest('user/UPDATE_USER_DETAILS', {
  url: () => api.profilePath(),
  method: 'patch',
  body: (details: UnknownRecord) => details,
  confirm: 'unnecessary',
});

export interface PhoneNumber {
  readonly phone: string;
  readonly country_code: string;
  /** 1 sends a text message, 2 calls the learner. */
  readonly otp_type: number;
  readonly app_hash?: string;
}

const readProfile = async (get: ReadForCheck) => new User(await get(api.freshProfilePath()));

// The phone verification screens show their own errors.

export const verifyPhoneNumber = defineRequest('user/VERIFY_PHONE_NUMBER', {
  url: () => api.phoneCodePath(),
  body: (number: PhoneNumber) => number,
  // The learner gets another code. No read tells whether the first is on its way.
  confirm: 'impossible',
  quiet: true,
});

export const verifyPhoneOTP = defineRequest('user/VERIFY_PHONE_OTP', {
  url: () => api.phoneVerificationPath(),
  body: (code: { readonly otp: string; readonly phone: string }) => code,
  // A code works only once.
  isOneTime: true,
  async confirm(get, { phone }) {
    const user = await readProfile(get);
    return user.isPhoneVerified && user.phone === phone ? {} : undefined;
  },
  quiet: true,
});

const sendBugReport = defineRequest('user/REPORT_BUG', {
  url: () => api.bugReportPath(),
  body: (report: UnknownRecord) => report,
  // Reports the problem twice. No read lists the reports.
  confirm: 'impossible',
});

export const reportBug = (report: UnknownRecord = {}) => sendBugReport(report);

/** Loads the learner's permissions for the goal. Screens that can't do without them show the failure. */
export const checkAccessControl = defineRequest('user/CHECK_ACCESS_CONTROL', {
  url: (goalUid: string) => api.accessControlPath(goalUid),
  read(response) {
    const { is_first_contest = false, onboarding_pref_list = [], ...access } = readAccessControl(response);
    return { ...access, is_first_contest, onboarding_pref_list };
  },
  quiet: true,
});

/** Also passes the permissions to the host app. */
export const loadAccessControl =
  (goalUid: string): Thunk<Promise<Outcome<AccessControl>>> =>
  async (dispatch) => {
    const outcome = await dispatch(withOutcome(checkAccessControl)(goalUid));
    if (!outcome.failure) activity.updateAccessControl?.(goalUid, JSON.stringify(outcome.result));
    return outcome;
  };

/** Resolves with the permissions, or with undefined on failure. */
export const shareAccessControl =
  (goalUid: string): Thunk<Promise<AccessControl | undefined>> =>
  async (dispatch) =>
    (await dispatch(loadAccessControl(goalUid))).data;

interface InviteCode {
  readonly referral_code: string;
  /** The object that the learner wanted to open. */
  readonly object_type: number;
  readonly object_uid: string;
  readonly is_dummy_uid: boolean;
  readonly unlock_book_item?: true;
}

export const unlockPlatform = defineRequest('user/UNLOCK_FREE_PLAN', {
  url: () => api.platformUnlockPath(),
  body: (code: InviteCode) => code,
  // Who is unlocked can't use a code again.
  isOneTime: true,
  confirm: async (get) => ((await readProfile(get)).platform_unlock?.is_platform_unlocked ? {} : undefined),
});

/** Unlocks the platform with an invite code entered for the given object. */
export const unlockFreePlan = (
  referralCode: string,
  objectType: number,
  objectUid: string,
  isDummyUid = false,
  unlocksBookItem = false,
) =>
  unlockPlatform({
    referral_code: referralCode,
    object_type: objectType,
    object_uid: objectUid,
    is_dummy_uid: isDummyUid,
    ...(unlocksBookItem && { unlock_book_item: true }),
  });

// Local-only changes to the learner

export const setContactData = defineAction<Pick<User, 'phone' | 'state'>>('user/SET_CONTACT_DATA');
export const setNewUserData = (phone: string, state: string) => setContactData({ phone, state });
export const setIsAnonymous = defineAction<boolean>('user/SET_IS_ANONYMOUS');
export const unlockFreePlanInLocal = defineAction<string>('user/UNLOCK_PLATFORM');

export const addCreditsInLocal = defineAction<number>('user/ADD_CREDITS');
export const deductCreditsForContestEnrollment = (credits: number) => addCreditsInLocal(-credits);

interface AccessChange {
  readonly goalUid: string;
  readonly changes: Partial<AccessControl>;
}

export const changeAccessControl = defineAction<AccessChange>('user/CHANGE_ACCESS_CONTROL');
export const updateFirstContestFlagInLocal = (goalUid: string, isFirstContest: boolean) =>
  changeAccessControl({ goalUid, changes: { is_first_contest: isFirstContest } });
export const updateHasAttemptedContestFlagInLocal = (goalUid: string, hasAttempted: boolean) =>
  changeAccessControl({ goalUid, changes: { has_attempted_contest: hasAttempted } });
