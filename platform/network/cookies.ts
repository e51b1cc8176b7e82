/** Loaded on first use: it throws if the host hasn't linked the native module. */
const cookieManager = async () => (await import('@preeternal/react-native-cookie-manager')).default;

/** Stores a cookie for web views, as if `url` had responded with this `Set-Cookie` line. */
export async function setWebViewCookie(url: string, line: string): Promise<void> {
  await (await cookieManager()).setFromResponse(url, line);
}

export async function clearWebViewCookies(): Promise<void> {
  await (await cookieManager()).clearAll();
}
