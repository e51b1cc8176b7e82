import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';

const TIME_LIMIT = 2000;

/** Whether the host app shows educators' communities. A host that doesn't respond has none. */
export async function isCommunityEnabled(): Promise<boolean> {
  const [isEnabled] = (await withTimeLimit(promisifyHostCall(activity.isCommunityEnabled), TIME_LIMIT)) ?? [];
  return isEnabled === true;
}
