import type { Page } from 'playwright-core';

/**
 * Applies the phone's font size setting to the pages that load from now on. As on Android, it leaves out
 * text with `allowFontScaling={false}`, which is all of the app's kit: mostly the class player grows.
 */
export async function scaleText(page: Page, factor: number) {
  await page.addInitScript((factor) => {
    interface Fiber {
      readonly type: unknown;
      readonly return: Fiber | null;
      readonly memoizedProps: { readonly allowFontScaling?: boolean } | null;
    }
    // react-native-web drops the prop, so it is read from the component that rendered the element.
    const scales = (element: Element) => {
      const fiber: Fiber | undefined = Object.entries(element).find(([key]) =>
        key.startsWith('__reactFiber'),
      )?.[1];
      for (let owner = fiber?.return; owner && typeof owner.type !== 'string'; owner = owner.return) {
        if (owner.memoizedProps?.allowFontScaling === false) return false;
      }
      return true;
    };
    const scaled = new WeakSet<Element>();
    const scaleNewText = () => {
      for (const element of document.querySelectorAll<HTMLElement>(
        ':is(div, h1)[dir="auto"], input, textarea',
      )) {
        if (scaled.has(element)) continue;
        scaled.add(element);
        if (!scales(element)) continue;
        const { fontSize, lineHeight } = getComputedStyle(element);
        element.style.fontSize = `${Number.parseFloat(fontSize) * factor}px`;
        if (lineHeight !== 'normal') element.style.lineHeight = `${Number.parseFloat(lineHeight) * factor}px`;
      }
    };
    new MutationObserver(scaleNewText).observe(document, { childList: true, subtree: true });
  }, factor);
}

/** What is wrong with the screen in front: unlabelled buttons, text out of bounds, leaked values. */
export function auditScreen(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const findings = new Set<string>();
    const visible = (selector: string) =>
      [...document.querySelectorAll<HTMLElement>(selector)].filter(
        (element) =>
          element.checkVisibility({ visibilityProperty: true }) &&
          element.offsetWidth * element.offsetHeight > 0,
      );
    const hasWords = (text: string) => /[\p{L}\p{N}]/u.test(text);

    for (const button of visible('button, [role="button"], [tabindex="0"]')) {
      if (button.closest('[aria-hidden="true"]') || button.matches('input, textarea, [role="none"]'))
        continue;
      const isLabelled =
        button.matches('[aria-label]') || button.querySelector('[aria-label], img[alt]:not([alt=""])');
      if (isLabelled || hasWords(button.textContent) || button.textContent.trim().length > 1) continue;
      const { x, y, width, height } = button.getBoundingClientRect();
      const box = [x, y, width, height].map(Math.round);
      findings.add(`button without a label at ${box[0]},${box[1]} (${box[2]} x ${box[3]})`);
    }

    for (const element of visible(':is(div, h1)[dir="auto"]')) {
      const text = element.textContent.trim();
      if (text.length < 2 || !hasWords(text)) continue;
      const quoted = JSON.stringify(text.slice(0, 60));
      if (/\b(undefined|NaN|null|Invalid Date)\b|\[object /.test(text))
        findings.add(`leaked value: ${quoted}`);
      const box = element.getBoundingClientRect();
      for (let outer = element.parentElement; outer; outer = outer.parentElement) {
        const { overflowX, overflowY } = getComputedStyle(outer);
        if (/auto|scroll/.test(overflowX)) break;
        if (overflowX !== 'hidden') continue;
        const clip = outer.getBoundingClientRect();
        const crosses = (from: number, to: number, edge: number) => from < edge - 2 && to > edge + 2;
        const isCut =
          crosses(box.left, box.right, clip.left) ||
          crosses(box.left, box.right, clip.right) ||
          (overflowY === 'hidden' && crosses(box.top, box.bottom, clip.bottom));
        if (isCut) findings.add(`cut off: ${quoted}`);
        break;
      }
    }
    return [...findings];
  });
}

/** The headings that a screen reader can jump to, and what it announces unasked. */
export async function listSpokenTexts(page: Page): Promise<string[]> {
  const read = async (kind: string, selector: string) => {
    const texts = await page
      .locator(`:is(${selector}):not(button *, [aria-hidden="true"] *):visible`)
      .allInnerTexts();
    return texts.filter(Boolean).map((text) => `${kind}: ${text.replace(/\s*\n\s*/g, ' | ')}`);
  };
  return [
    ...(await read('heading', 'h1, [role="heading"]')),
    ...(await read('announced', '[aria-live], [role="alert"], [role="status"]')),
  ];
}
