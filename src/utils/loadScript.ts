/** No-op on native; only the web build loads scripts. */
export function loadScript(_url: string): Promise<void> | undefined {
  return undefined;
}
