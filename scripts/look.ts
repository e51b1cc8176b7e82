import { mkdir, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium, type Page } from 'playwright-core';
import { auditScreen, scaleText } from '../journeys/audit';
import { browserOptions } from '../journeys/browser';
import { Learner } from '../journeys/learner';
import { servePage } from '../sample/page/servePage';

const usage = `npm run look -- [URL or launch properties] [options]

  npm run look                            the app as it starts
  npm run look -- /goal/KSCGY --dark      the screen at a URL
  npm run look -- 'guest&url=/goal/KSCGY' any launch properties
  npm run look -- --kit Tabs              a section of the kit page, at full length

  --dark            the dark theme
  --tap "See all"   taps the element with this text or label; repeatable
  --width 412       the phone's size: 360 x 780 if not given
  --height 900      a class is landscape: --width 780 --height 360
  --text 1.3        the phone's font size setting; the app's own kit ignores it, the class player doesn't
  --fault 500       spoils responses: a status, lost, silent, html, half, otherHalf, nulls or cut
  --path v1/tests   only of URLs that contain this; without it, all from the last tap on
  --wait 2000       milliseconds to wait before the screenshot: 500 if not given
  --out file.png    journeys/results/look.png if not given

It also prints console errors, buttons without a label and text that is cut off.
`;

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    help: { type: 'boolean' },
    kit: { type: 'string' },
    dark: { type: 'boolean' },
    tap: { type: 'string', multiple: true, default: [] },
    width: { type: 'string', default: '360' },
    height: { type: 'string', default: '780' },
    text: { type: 'string' },
    fault: { type: 'string' },
    path: { type: 'string' },
    wait: { type: 'string', default: '500' },
    out: { type: 'string', default: 'journeys/results/look.png' },
  },
});

async function look() {
  const [target = ''] = positionals;
  const launch = new URLSearchParams(/^\w+(=|&|$)/.test(target) ? target : target && { url: target });
  if (options.dark) launch.set('dark', '');
  const kitSide = { section: options.kit ?? '', theme: options.dark ? 'dark' : 'light' };

  const cacheDir = await mkdtemp(join(tmpdir(), 'kovani-look-'));
  const [served, browser] = await Promise.all([
    servePage({ port: 5300, cacheDir }),
    browserOptions().then((options) => chromium.launch(options)),
  ]);
  try {
    const page = await browser.newPage({
      viewport: { width: Number(options.width), height: Number(options.height) },
      deviceScaleFactor: 2,
      hasTouch: true,
      permissions: ['microphone'],
    });
    page.setDefaultTimeout(20_000);
    page.setDefaultNavigationTimeout(90_000);
    page.on('console', (message) => {
      if (message.type() === 'error' || message.type() === 'warning')
        print(`${message.type()}: ${message.text()}`);
    });
    page.on('pageerror', (problem) => print(`uncaught: ${problem.stack ?? problem.message}`));
    if (options.text) await scaleText(page, Number(options.text));
    const isFaultAtStart = options.path !== undefined || options.tap.length === 0;
    if (isFaultAtStart) await addFault(served.serviceAddress);
    await page.goto(
      served.address + (options.kit ? `kit.html?${new URLSearchParams(kitSide)}` : `phone.html?${launch}`),
    );
    // On a busy machine the network goes quiet before the app has started.
    const words = page.locator('[dir="auto"], button').filter({ hasText: /\p{L}/u });
    await words
      .first()
      .waitFor({ timeout: 60_000 })
      .catch(() => print('No text appeared.'));
    await settle(page);
    const learner = new Learner(page);
    for (const [index, text] of options.tap.entries()) {
      if (!isFaultAtStart && index === options.tap.length - 1) {
        await learner.see(text);
        await addFault(served.serviceAddress);
      }
      await learner.tap(text);
    }
    await settle(page);
    await page
      .getByLabel('Loading', { exact: true })
      .first()
      .waitFor({ state: 'detached', timeout: 10_000 })
      .catch(() => print('Still loading.'));
    await page.waitForTimeout(Number(options.wait));
    await mkdir(dirname(options.out), { recursive: true });
    await page.screenshot({ path: options.out, fullPage: options.kit !== undefined });
    for (const finding of await auditScreen(page)) print(finding);
    print(options.out);
  } finally {
    await browser.close();
    await served.close();
    await rm(cacheDir, { recursive: true, force: true });
  }
}

async function addFault(serviceAddress: string) {
  if (!options.fault) return;
  const fault = { path: options.path, answer: Number(options.fault) || options.fault };
  await fetch(new URL('/__faults', serviceAddress), { method: 'POST', body: JSON.stringify(fault) });
}

/** A class or a live quiz keeps the network busy, so the wait for it to go quiet has a limit. */
const settle = (page: Page) => page.waitForLoadState('networkidle').catch(() => {});

function print(text: string) {
  process.stdout.write(`${text}\n`);
}

if (options.help) print(usage);
else await look();
process.exit(0);
