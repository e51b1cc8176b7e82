/** Loads a script into the page's head; rejects when it can't be loaded. */
export function loadScript(url: string): Promise<void> | undefined {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = url;
    script.onload = () => resolve();
    script.onerror = () => reject(new Error(`The script ${url} could not be loaded.`));
    document.head.append(script);
  });
}
