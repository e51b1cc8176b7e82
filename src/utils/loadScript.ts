/** Pages load scripts; the phone has no page and does nothing. */
export function loadScript(_address: string): Promise<void> | undefined {
  return undefined;
}
