import type { Locator, Page } from 'playwright-core';

/** A learner's interactions. Elements are found by their text, label or placeholder. */
export class Learner {
  readonly page: Page;

  constructor(page: Page) {
    this.page = page;
  }

  find(text: string | RegExp): Locator {
    const exact = typeof text === 'string';
    return this.page
      .getByText(text, { exact })
      .or(this.page.getByLabel(text, { exact }))
      .or(this.page.getByPlaceholder(text, { exact }))
      .filter({ visible: true })
      .first();
  }

  tap(text: string | RegExp): Promise<void> {
    return this.find(text).click();
  }

  /** Goes on to another question. Right after it has changed, a tap doesn't count, so this taps again. */
  async tapNext(button: string): Promise<void> {
    const shown = () => this.find(/^Question \d+$/).innerText();
    const before = await shown();
    do await this.tap(button);
    while ((await shown()) === before);
  }

  type(field: string | RegExp, text: string): Promise<void> {
    return this.find(field).fill(text);
  }

  /** Waits until the element is visible, scrolling to it if needed. */
  see(text: string | RegExp): Promise<void> {
    return this.find(text).scrollIntoViewIfNeeded();
  }

  /** Waits until no visible element matches. */
  seeNo(text: string | RegExp): Promise<void> {
    return this.find(text).waitFor({ state: 'hidden' });
  }

  /** The phone's back key. */
  back(): Promise<void> {
    return this.page.keyboard.press('Escape');
  }

  /** The arguments of each call of a host method, such as "Activity.share", oldest first. */
  hostCalls(name: string) {
    return this.page.evaluate(
      (name) => window.sampleHost.calls.filter((call) => call.name === name).map(({ args }) => args),
      name,
    );
  }
}
