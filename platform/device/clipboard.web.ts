/** Rejects when the browser doesn't allow it. */
export function copyText(text: string): Promise<void> {
  return navigator.clipboard.writeText(text);
}
