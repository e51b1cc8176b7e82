/*
 * Store actions behind the contact details: sending a one-time code, checking it, and saving the
 * learner's name. Both phone requests run through one wrapper that turns the outcome into a
 * boolean and shows the stored error, so callers only decide whether to go on. After a success the
 * user is requested again and the host app is told, so that both sides know the new details.
 */
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  me,
  type PhoneNumber,
  selectLaunchProperties,
  setIsAnonymous,
  updateUserDetails,
  verifyPhoneNumber,
  verifyPhoneOTP,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { activity } from '@kovani/platform/host';
import { readOptionalText } from '@kovani/platform/read';
import { splitName } from './phoneRules';
import { showMessage } from './talkParts';

/** Resolves to whether the server accepted, and shows its reason if it didn't. */
const withErrorMessage =
  (request: ReturnType<typeof verifyPhoneNumber>): Thunk<Promise<boolean>, RootState> =>
  async (dispatch, getState) => {
    // Returns before the error is read, so a message left over from an earlier attempt can't
    // appear after a success.
    if (await dispatch(request)) return true;
    const { verifyPhoneError } = getState().user;
    // Without a stored message the caller still gets false, but nothing is shown.
    if (verifyPhoneError) showMessage(verifyPhoneError);
    return false;
  };

export const sendCode =
  (number: PhoneNumber): Thunk<Promise<boolean>, RootState> =>
  (dispatch, getState) => {
    // Optional: when there is no hash, the spread below adds nothing and the request has no
    // `app_hash` key at all.
    const app_hash = readOptionalText(selectLaunchProperties(getState()).app_hash);
    return dispatch(withErrorMessage(verifyPhoneNumber({ ...number, ...(app_hash && { app_hash }) })));
  };

const refreshVerificationDetails = (): Thunk<void> => (dispatch) => {
  dispatch(me(true));
  // The `?.` call skips hosts that don't offer this method.
  activity.setSharedPreferenceString?.('SHOULD_REFRESH_NUDGE', 'no');
};

export const checkCode =
  (otp: string, phone: string): Thunk<Promise<boolean>, RootState> =>
  async (dispatch) => {
    // A rejected code stops here, so the learner stays anonymous and no details are refreshed.
    if (!(await dispatch(withErrorMessage(verifyPhoneOTP({ otp, phone }))))) return false;
    dispatch(refreshVerificationDetails());
    activity.updateUserDetailsInLocal?.();
    dispatch(setIsAnonymous(false));
    return true;
  };

/** The call is booked whether or not this succeeds. */
export const updateProfileName =
  (name: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    // Awaited so that the user is requested again only after the update has finished. "Meena
    // Kumari" is sent as first name "Meena" and last name "Kumari".
    await dispatch(quietly(updateUserDetails(splitName(name))));
    activity.updateUserDetailsInLocal?.();
    dispatch(me(true));
  };
