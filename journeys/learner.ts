import type { Locator, Page } from 'playwright-core';

/** A learner's interactions. Elements are found by their text, label or placeholder. */
export class Learner {
  /** Another one after the app was killed. */
  page: Page;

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
  async see(text: string | RegExp): Promise<void> {
    const element = await this.find(text).elementHandle();
    // A message may be gone before it has stood still, but it was seen.
    await element?.scrollIntoViewIfNeeded().catch((problem: Error) => {
      if (!problem.message.includes('not attached')) throw problem;
    });
  }

  /** Waits until no visible element matches. */
  seeNo(text: string | RegExp): Promise<void> {
    return this.find(text).waitFor({ state: 'hidden' });
  }

  /** The phone's back key. */
  back(): Promise<void> {
    return this.page.keyboard.press('Escape');
  }

  /** Taps a button that asks for a file, and chooses this one. */
  async choose(button: string, name: string, mimeType: string, buffer: Buffer): Promise<void> {
    const chooser = this.page.waitForEvent('filechooser');
    await this.tap(button);
    await (await chooser).setFiles({ name, mimeType, buffer });
  }

  /** Takes the first photo of a test's answers: a picture of the screen. */
  async photographAnswers(): Promise<void> {
    await this.tap('Take photos');
    await this.choose('Take a photo', 'page.png', 'image/png', await this.page.screenshot());
    await this.see('Page 1');
  }

  async handInPhotos(): Promise<void> {
    await this.tap('Submit');
    await this.tap('Hand in');
    await this.see('Successfully uploaded');
  }

  /** Goes to another app for a moment. */
  leaveAndReturn(): Promise<void> {
    return this.page.evaluate(() => {
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    });
  }

  /** The arguments of each call of a host method, such as "Activity.share", oldest first. */
  hostCalls(name: string) {
    return this.page.evaluate(
      (name) => window.sampleHost.calls.filter((call) => call.name === name).map(({ args }) => args),
      name,
    );
  }
}
