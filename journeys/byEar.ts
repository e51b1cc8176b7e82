import type { Page } from 'playwright-core';
import { expect } from 'vitest';

declare global {
  interface Window {
    heard: string[];
  }
}

/** More than any page here has. */
const MAX_STOPS = 80;

/** Writes down what a screen reader would say from now on: the focused elements, and what changes in live regions. */
function listen() {
  const REGION = '[aria-live="polite"], [role="alert"], [role="status"]';
  const said = new WeakMap<Element, string>();
  window.heard = [];
  const nameOf = (element: HTMLElement) =>
    element.ariaLabel || element.textContent.trim() || element.getAttribute('placeholder') || '';
  const say = (text: string) => void (text && window.heard.push(text.replace(/\s*\n\s*/g, ' ')));

  document.addEventListener('focusin', ({ target }) => target instanceof HTMLElement && say(nameOf(target)));
  new MutationObserver((changes) => {
    const regions = new Set<HTMLElement>();
    for (const { target, addedNodes } of changes) {
      const element = target instanceof HTMLElement ? target : target.parentElement;
      const region = element?.closest<HTMLElement>(REGION);
      if (region) regions.add(region);
      // Only an alert is said when it appears together with its text.
      for (const node of addedNodes) {
        if (!(node instanceof HTMLElement)) continue;
        if (node.matches('[role="alert"]')) regions.add(node);
        for (const alert of node.querySelectorAll<HTMLElement>('[role="alert"]')) regions.add(alert);
      }
    }
    for (const region of regions) {
      const text = region.closest('[aria-hidden="true"], [inert]') ? '' : region.textContent.trim();
      if (text !== (said.get(region) ?? '')) say(text);
      said.set(region, text);
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

/** A learner who sees nothing: hears the page, and uses it with the keys. */
export async function byEar(page: Page) {
  await page.addInitScript(listen);
  if (page.url() !== 'about:blank') await page.evaluate(listen);

  const focusedName = () =>
    page.evaluate(() => {
      const { activeElement: element } = document;
      if (!(element instanceof HTMLElement) || element === document.body) return '';
      return element.ariaLabel || element.textContent.trim() || element.getAttribute('placeholder') || '';
    });

  /** Moves the focus to an element with the Tab key alone. */
  async function tabTo(name: string | RegExp) {
    const isThere = (text: string) => (typeof name === 'string' ? text === name : name.test(text));
    await expect
      .poll(
        async () => {
          for (let stop = 0; stop < MAX_STOPS; stop++) {
            if (isThere(await focusedName())) return true;
            await page.keyboard.press('Tab');
          }
          return false;
        },
        { timeout: 15_000 },
      )
      .toBe(true);
  }

  return {
    focusedName,
    tabTo,
    /** Opens a class's controls, unless they are open. */
    async openControls() {
      await tabTo(/^(Show|Hide) controls$/);
      if ((await focusedName()) === 'Show controls') await page.keyboard.press('Enter');
    },
    async enter(name: string | RegExp) {
      await tabTo(name);
      await page.keyboard.press('Enter');
    },
    /** Waits until this has been said, and once only, since the last call. */
    async hear(text: string | RegExp) {
      const matches = async () => {
        const heard = await page.evaluate(() => window.heard);
        return heard.filter((one) => (typeof text === 'string' ? one === text : text.test(one))).length;
      };
      await expect.poll(matches, { timeout: 15_000, message: `hears ${text}` }).toBe(1);
      await page.evaluate(() => void window.heard.splice(0));
    },
  };
}
