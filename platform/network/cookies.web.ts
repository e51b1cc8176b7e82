// A page can't write another site's cookies, so framed pages stay signed out in the browser.

export async function setWebViewCookie(_url: string, _line: string): Promise<void> {}

export async function clearWebViewCookies(): Promise<void> {}
