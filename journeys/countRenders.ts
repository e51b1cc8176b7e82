import type { Page } from 'playwright-core';

interface Fiber {
  readonly type: unknown;
  readonly flags: number;
  readonly child: Fiber | null;
  readonly sibling: Fiber | null;
  readonly alternate: Fiber | null;
}

declare global {
  interface Window {
    renderCounts: Record<string, number>;
  }
}

/** Runs in the page. React reports each commit to the hook of its developer tools. */
function installHook() {
  const PERFORMED_WORK = 1;
  window.renderCounts = {};
  function visit(first: Fiber | null) {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      if (typeof fiber.type === 'function' && fiber.flags & PERFORMED_WORK) {
        window.renderCounts[fiber.type.name] = (window.renderCounts[fiber.type.name] ?? 0) + 1;
      }
      if (fiber.child !== fiber.alternate?.child) visit(fiber.child);
    }
  }
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => visit(root.current),
    },
  });
}

/** Restarts the app with its renders counted. */
export async function countRenders(page: Page): Promise<void> {
  await page.addInitScript(installHook);
  await page.reload();
  await page.getByText('Schedule').first().waitFor();
}

/** How often each component rendered during the action, by its name. */
export async function rendersDuring(page: Page, action: () => Promise<unknown>) {
  await page.evaluate(() => {
    window.renderCounts = {};
  });
  await action();
  return page.evaluate(() => window.renderCounts);
}
