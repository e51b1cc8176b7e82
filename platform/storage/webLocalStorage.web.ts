/** The browser's storage. Nothing here throws: a browser can refuse it, or be out of space. */
export const webLocalStorage = {
  /** Whether the browser lets the app store anything. */
  lsTest: (): boolean =>
    attempt(() => {
      localStorage.setItem('test', 'test');
      localStorage.removeItem('test');
      return true;
    }) ?? false,
  get: (key: string): string | null => attempt(() => localStorage.getItem(key)) ?? null,
  set: (key: string, value: string): void => attempt(() => localStorage.setItem(key, value)),
  clear: (): void => attempt(() => localStorage.clear()),
} as const;

function attempt<Result>(access: () => Result): Result | undefined {
  try {
    return access();
  } catch {
    return undefined;
  }
}
