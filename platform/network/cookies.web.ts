/** A page can't write another site's cookies, so framed pages stay signed out in the browser. */
export const webViewCookies = {
  async set(_url: string, _line: string): Promise<void> {},
  async clear(): Promise<void> {},
};
