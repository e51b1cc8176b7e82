import { nativeError } from './Phone';

export type Cookies = [url: string, cookie: string][];

/** Below @preeternal/react-native-cookie-manager: the web views' cookies. */
export function createCookieManager(cookies: Cookies) {
  return {
    async setFromResponse(url: string, cookie: string) {
      if (!URL.canParse(url)) throw nativeError('invalid_url', 'Invalid URL: It may be missing a protocol');
      cookies.push([url, cookie]);
      return true;
    },
    /** Resolves with whether there were any. */
    clearAll: async () => cookies.splice(0).length > 0,
  };
}
