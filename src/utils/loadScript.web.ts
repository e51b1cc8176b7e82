/** Loads a script into the page's head; rejects when it can't be loaded. */
export function loadScript(address: string): Promise<void> | undefined {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = address;
    script.onload = () => resolve();
    script.onerror = () => reject(new Error(`The script ${address} could not be loaded.`));
    document.head.append(script);
  });
}
