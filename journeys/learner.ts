import type { Locator, Page } from 'playwright-core';

/** What a learner does with the phone. Things are found by the text, label or hint they show. */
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

  type(field: string | RegExp, text: string): Promise<void> {
    return this.find(field).fill(text);
  }

  /** Waits until it is on the screen, scrolling to it if it is below. */
  see(text: string | RegExp): Promise<void> {
    return this.find(text).scrollIntoViewIfNeeded();
  }

  /** Waits until nothing on the screen shows it. */
  seeNo(text: string | RegExp): Promise<void> {
    return this.find(text).waitFor({ state: 'hidden' });
  }

  /** The phone's back key. */
  back(): Promise<void> {
    return this.page.keyboard.press('Escape');
  }
}
