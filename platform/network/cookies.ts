/** Loaded on first use: it throws if the host hasn't linked the native module. */
const cookieManager = async () => (await import('@preeternal/react-native-cookie-manager')).default;

/** The cookies of all web views, the host's too. */
export const webViewCookies = {
  /** Stores a cookie as if `url` had responded with this `Set-Cookie` line. */
  async set(url: string, line: string): Promise<void> {
    await (await cookieManager()).setFromResponse(url, line);
  },

  async clear(): Promise<void> {
    await (await cookieManager()).clearAll();
  },
};
