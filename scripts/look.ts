/*
 * Opens the app or its kit page in a browser the size of a phone, carries out the taps asked for,
 * saves a screenshot and prints what the audit finds. The options are checked before the browser
 * starts, and a mistake in them ends as one line on stderr. Once the page is served, the browser,
 * the server and the temporary cache are cleared away even if a later step throws. The listeners,
 * the text size and an early fault have to be in place before the page loads, or they would miss
 * its start.
 */
import { mkdir, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { parseArgs } from 'node:util';
import { type Browser, chromium, type Page, type ViewportSize } from 'playwright-core';
import { auditScreen, listSpokenTexts, scaleText } from '../journeys/audit';
import { browserOptions } from '../journeys/browser';
import { Learner } from '../journeys/learner';
import { servePage } from '../sample/page/servePage';
import { readFault } from '../sample/service/faults';

const usage = `npm run look -- [link] [options]

  npm run look                              the app as it starts
  npm run look -- /goal/KSCGY --dark        the screen at a path
  npm run look -- '?guest&url=/goal/KSCGY'  a link with launch properties, in quotes
  npm run look -- --kit Tabs                a section of the kit page, at full length

  --dark            the dark theme
  --tap "See all"   taps the element with this text or label; repeatable
  --width 412       the phone's size: 360 x 780 if not given. A class lays the phone on its side
  --height 900
  --text 1.3        the phone's font size setting; the app's own kit ignores it, the class player doesn't
  --fault 500       spoils responses: a status, lost, silent, half, otherHalf, nulls, noUids, emptyPages or
                    cut; or html, text, nothing, json or proxy, which come from something on the way
  --path v1/tests   only of URLs that contain this; without it, all from the last tap on
  --wait 2000       milliseconds to wait before the screenshot: 500 if not given
  --out file.png    journeys/results/look.png if not given

It also prints console errors, buttons without a label, text that is cut off, and for screen readers the headings
and what is announced unasked.
`;

/** Something that the caller can put right; it needs no stack trace. */
class UsageError extends Error {}

function readArguments() {
  try {
    const { values, positionals } = parseArgs({
      allowPositionals: true,
      options: {
        help: { type: 'boolean' },
        kit: { type: 'string' },
        dark: { type: 'boolean' },
        tap: { type: 'string', multiple: true, default: [] },
        width: { type: 'string' },
        height: { type: 'string', default: '780' },
        text: { type: 'string' },
        fault: { type: 'string' },
        path: { type: 'string' },
        wait: { type: 'string', default: '500' },
        out: { type: 'string', default: 'journeys/results/look.png' },
      },
    });
    const [link = '', ...others] = positionals;
    if (others.length > 0) throw new Error('The link has to be in quotes');
    return { ...values, link };
  } catch (problem) {
    // Keeps the first sentence only, as parseArgs may go on with hints about positional arguments.
    const [reason] = String(problem instanceof Error && problem.message).split('. ');
    throw new UsageError(`${reason}. "npm run look -- --help" lists the options.`);
  }
}

type Options = ReturnType<typeof readArguments>;

/** The page that shows a link of the README, as the browser reads it. A path is short for `?url=`. */
function pageFor({ link, kit, dark }: Options): string {
  if (kit) return `kit.html?${new URLSearchParams({ section: kit, theme: dark ? 'dark' : 'light' })}`;
  if (link === 'kit.html') return link;
  // `/goal/KSCGY?a=1&b=2` becomes `?url=/goal/KSCGY?a=1%26b=2`. A bare `&` would end the `url`
  // parameter and turn `b` into a parameter of the page.
  const query = link.startsWith('/') ? `?url=${link.replaceAll('&', '%26')}` : link;
  // An empty link passes and shows the app as it starts.
  if (query && !query.startsWith('?'))
    throw new UsageError(`"${link}" is not a link: it has to start with / or ?.`);
  return `phone.html${query}`;
}

async function openBrowser(): Promise<Browser> {
  const options = await browserOptions();
  return chromium.launch(options).catch((problem: Error) => {
    // Drops the name of the failed call in front of the message and, as the `s` flag lets the dot
    // match line breaks, everything after the first line.
    const reason = problem.message.replace(/^[\w.]+: |\n.*/gs, '');
    throw new UsageError(`No browser started: ${reason}. Set CHROMIUM to the path of one.`);
  });
}

async function look(options: Options) {
  for (const name of ['width', 'height', 'text', 'wait'] as const) {
    // The negated comparison also refuses NaN, which a test for `< 0` would let through. An option
    // that isn't given counts as 0 here.
    if (!(Number(options[name] ?? 0) >= 0)) throw new UsageError(`--${name} takes a number.`);
  }
  const url = new URL(pageFor(options), 'http://localhost');
  if (options.dark) url.searchParams.set('dark', '');
  // `500` goes on as a number, while a name such as `lost` gives NaN and so stays a text.
  const fault = readFault({ path: options.path, response: Number(options.fault) || options.fault });
  if (options.fault && !fault)
    throw new UsageError(`There is no fault "${options.fault}". "npm run look -- --help" lists them.`);
  // Without `--width`, a `width` in the link counts. If that is missing, zero or not a number, the
  // width is 360.
  const size = {
    width: Number(options.width ?? url.searchParams.get('width')) || 360,
    height: Number(options.height),
  };

  const browser = await openBrowser();
  // A new folder for each run, so nothing from an earlier run can be found in it.
  const cacheDir = await mkdtemp(join(tmpdir(), 'kovani-look-'));
  const served = await servePage({ port: 5300, cacheDir });
  try {
    const page = await browser.newPage({
      viewport: size,
      deviceScaleFactor: 2,
      hasTouch: true,
      permissions: ['microphone'],
    });
    page.setDefaultTimeout(10_000);
    page.setDefaultNavigationTimeout(90_000);
    page.on('console', (message) => {
      if (message.type() === 'error' || message.type() === 'warning')
        print(`${message.type()}: ${message.text()}`);
    });
    page.on('pageerror', (problem) => print(`uncaught: ${problem.stack ?? problem.message}`));
    if (options.text) await scaleText(page, Number(options.text));
    // With `--tap A --tap B --fault 500`, the way to B still works and only what follows the tap
    // on B is spoiled. With a path or without taps, the fault is there before the page loads.
    const isFaultAtStart = options.path !== undefined || options.tap.length === 0;
    const addFault = () =>
      fault &&
      fetch(new URL('/__faults', served.serviceUrl), { method: 'POST', body: JSON.stringify(fault) });
    if (isFaultAtStart) await addFault();
    // A page that fails while it loads never shows a text.
    const failure = page.waitForEvent('pageerror', { timeout: 0 });
    await page.goto(new URL(url.pathname + url.search, served.url).href);
    // On a busy machine the network goes quiet before the app has started.
    const words = page.locator('[dir="auto"], button, a').filter({ hasText: /\p{L}/u });
    // The first to settle decides: a visible text or an uncaught error ends the wait, and only a
    // failed wait prints the message. The race also handles a later rejection of the loser, for
    // example when the page closes.
    await Promise.race([words.first().waitFor({ timeout: 60_000 }), failure]).catch(() =>
      print('No text appeared.'),
    );
    await settle(page);
    const learner = new Learner(page);
    for (const [index, text] of options.tap.entries()) {
      // The load or the tap before may have made the app ask for another orientation.
      await turnPhone(page, size);
      try {
        if (!isFaultAtStart && index === options.tap.length - 1) {
          await learner.see(text);
          await addFault();
        }
        await learner.tap(text);
      } catch {
        print(`"${text}" is not on the screen, or something covers it.`);
        // Only the taps stop here. The screenshot and the audit still follow and show how far the
        // app got, while the exit code reports the failure.
        process.exitCode = 1;
        break;
      }
    }
    await settle(page);
    await turnPhone(page, size);
    // If nothing has this label, the wait is over at once. A screen that goes on loading is
    // reported but still photographed.
    await page
      .getByLabel('Loading', { exact: true })
      .first()
      .waitFor({ state: 'detached', timeout: 10_000 })
      .catch(() => print('Still loading.'));
    await page.waitForTimeout(Number(options.wait));
    await mkdir(dirname(options.out), { recursive: true });
    await page.screenshot({ path: options.out, fullPage: url.pathname === '/kit.html' });
    for (const finding of [...(await auditScreen(page)), ...(await listSpokenTexts(page))]) print(finding);
    print(options.out);
  } finally {
    await browser.close();
    await served.close();
    await rm(cacheDir, { recursive: true, force: true });
  }
}

/** A class or a live quiz keeps the network busy, so the wait for it to go quiet has a limit. */
const settle = (page: Page) => page.waitForLoadState('networkidle', { timeout: 10_000 }).catch(() => {});

/** Holds the phone as the app asked the host to. */
async function turnPhone(page: Page, { width, height }: ViewportSize) {
  // The last orientation call decides. Without a host or such a call the result is undefined,
  // which counts as upright.
  const isLandscape = await page.evaluate(() =>
    window.sampleHost?.calls
      .findLast(({ name }) => name.startsWith('OrientationLocker.'))
      ?.name.endsWith('Landscape'),
  );
  // 360 x 780 becomes 780 x 360, but a size that is already wider than high stays as it is.
  const isTurned = isLandscape && width < height;
  await page.setViewportSize(isTurned ? { width: height, height: width } : { width, height });
}

function print(text: string) {
  process.stdout.write(`${text}\n`);
}

try {
  const options = readArguments();
  if (options.help) print(usage);
  else await look(options);
} catch (problem) {
  // Anything but a usage mistake is unexpected, so it goes on and keeps its stack trace.
  if (!(problem instanceof UsageError)) throw problem;
  process.stderr.write(`${problem.message}\n`);
  process.exitCode = 1;
}
// Ends the process even if something would still keep it running; the code is the one in
// `process.exitCode`.
process.exit();
