import { BASE_URL } from '@kovani/app/navigation/operations/addresses';
import { storage } from '@kovani/app/services/storage';
import { platformName } from '@kovani/platform/device/device';
import { auth, hostConstants } from '@kovani/platform/host';
import { clearWebViewCookies, setWebViewCookie } from '@kovani/platform/network/cookies';
import { settings } from '@kovani/platform/settings';

/** Storage key: whose cookies the web views hold. */
const SITE_LEARNER = 'SUPPORT_SITE_LEARNER';
/** Seconds. The cookies are written again whenever the support page opens. */
const LIFETIME = 30 * 24 * 3600;

const SITE_HOST = BASE_URL.replace(/^\w+:\/\/|[:/].*$/g, '');

export const SUPPORT_PAGE = `${settings.supportPage}?user_role=1&inside_app=true`;

const COOKIE_JAR = { set: setWebViewCookie, clear: clearWebViewCookies };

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

/** Signs the learner in to the web site with cookies, after signing out whoever was there before. */
export async function signInToSite({ learnerUid, goalUid }: Visitor, jar = COOKIE_JAR): Promise<void> {
  /** For the site with its subdomains, then for the site alone. An empty value deletes the cookie. */
  async function setCookie(name: string, value = '') {
    const line = `${name}=${value.replace(/[;\r\n]/g, '')}; Path=/; Max-Age=${value ? LIFETIME : 0}; Secure`;
    await attempt(() => jar.set(BASE_URL, `${line}; Domain=.${SITE_HOST}`));
    await attempt(() => jar.set(BASE_URL, line));
  }

  const token = await attempt(() => auth.getAccessTokenV2?.());
  if (!token || (await storage.get(SITE_LEARNER)) !== learnerUid) {
    await attempt(async () => {
      await jar.clear();
      await storage.set(SITE_LEARNER, learnerUid);
    });
  }
  await setCookie('accessToken', token);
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
}
