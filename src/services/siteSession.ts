import { platformName } from '@kovani/platform/device/device';
import { hostConstants } from '@kovani/platform/host';
import { readAccessToken } from '@kovani/platform/host/accessToken';
import { webViewCookies } from '@kovani/platform/network/cookies';
import { settings } from '@kovani/platform/settings';
import { storage } from './storage';

/** Storage key: the learner whose cookies the web views hold. */
const SITE_LEARNER = 'SUPPORT_SITE_LEARNER';
/** Seconds. The cookies are written again whenever the support page opens. */
const LIFETIME = 30 * 24 * 3600;

const SITE = settings.webSite;
const SITE_HOST = SITE.replace(/^\w+:\/\/|[:/].*$/g, '');

interface Visitor {
  readonly learnerUid: string;
  readonly goalUid?: string;
}

/** A step that fails doesn't hold the page back. */
async function attempt<Result>(step: () => Result | Promise<Result>): Promise<Result | undefined> {
  try {
    return await step();
  } catch {
    return undefined;
  }
}

/** For the site with its subdomains, then for the site alone. An empty value deletes the cookie. */
async function setCookie(name: string, value = '') {
  const line = `${name}=${value.replace(/[;\r\n]/g, '')}; Path=/; Max-Age=${value ? LIFETIME : 0}; Secure`;
  await attempt(() => webViewCookies.set(SITE, `${line}; Domain=.${SITE_HOST}`));
  await attempt(() => webViewCookies.set(SITE, line));
}

let latestChange = Promise.resolve();

/** Changes wait for each other, so that the last learner's cookies are written last. */
function inTurn(change: () => Promise<void>): Promise<void> {
  latestChange = latestChange.then(change);
  return latestChange;
}

/** Signs the learner in to the web site with cookies. Another learner's session ends first, with all cookies. */
export const signInToSite = ({ learnerUid, goalUid }: Visitor) =>
  inTurn(async () => {
    const earlier = await storage.get(SITE_LEARNER);
    await attempt(async () => {
      if (earlier && earlier !== learnerUid) await webViewCookies.clear();
      await storage.set(SITE_LEARNER, learnerUid);
    });
    await setCookie('accessToken', readAccessToken());
    const { systemVersion, deviceModel, versionName, versionCode } = hostConstants();
    const details = {
      selectedGoal: goalUid,
      source: platformName() === 'ios' ? 'iOS' : 'Android',
      OSVersion: systemVersion,
      device: deviceModel,
      appVersionName: versionName,
      appVersionCode: versionCode,
    };
    for (const [name, value] of Object.entries(details)) {
      if (value) await setCookie(name, String(value));
    }
  });

/** Clears the token and goal of any other learner, which every page of the site would receive. */
export const signOutOfSite = (learnerUid = '') =>
  inTurn(async () => {
    const earlier = await storage.get(SITE_LEARNER);
    if (!earlier || earlier === learnerUid) return;
    await setCookie('accessToken');
    await setCookie('selectedGoal');
  });
