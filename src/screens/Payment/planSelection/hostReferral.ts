import { HOST_TIME_LIMIT } from '@kovani/app/store/experiments';
import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';

const CHECKOUT_EVENT_SEND = 'checkout_event_send';

const readPreference = async (key: string) =>
  readText(
    (await withTimeLimit(promisifyHostCall(activity.getSharedPreferenceString, key), HOST_TIME_LIMIT))?.[0],
  );

/** The referral link that the host app was opened with; empty texts without one. */
export async function readHostReferral() {
  const [code, type] = await Promise.all([readPreference('referral_code'), readPreference('referral_type')]);
  return { code, type };
}

/** Resolves with true for the first checkout after such a link. */
export async function claimLinkCheckout(): Promise<boolean> {
  const flag = promisifyHostCall(activity.getSharedPreferenceBoolean, CHECKOUT_EVENT_SEND);
  const [isReported = true] = (await withTimeLimit(flag, HOST_TIME_LIMIT)) ?? [];
  if (!isReported) activity.setSharedPreferenceBoolean?.(CHECKOUT_EVENT_SEND, true);
  return !isReported;
}
