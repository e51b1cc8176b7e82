import { AppNavigationRoot } from '@kovani/app/screen-frame/AppNavigationRoot';
import { clearLearnerState } from '@kovani/app/store/middleware/learnerChange';
import { setAppRouter } from '@kovani/app/store/store';
import { clearCache } from '@kovani/platform/storage/expiringStorage';
import { resetSampleHost } from '@kovani/sample/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { phone } from '@kovani/sample/host/phoneState';
import { choices } from '@kovani/sample/service/world/random';
import { tap } from '@kovani/sample/tap';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppNavigator } from './navigator';

const screenRoutes = Object.values(AppNavigator.routes).filter((route) => !route.navigator);

beforeAll(async () => {
  setAppRouter(AppNavigator);
  await Promise.all(screenRoutes.map(({ load }) => load()));
}, 180_000);

const errors: string[] = [];

beforeEach(() => {
  const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const;
  vi.useFakeTimers({ now: new Date(2026, 2, 11, 11, 30), toFake: [...toFake] });
  // Nothing here depends on an animation, and minutes of their frames would take most of the run.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  errors.length = 0;
  vi.spyOn(console, 'error').mockImplementation((...parts) => void errors.push(parts.join(' ')));
});

function closeApp() {
  cleanup();
  vi.clearAllTimers();
  resetSampleHost();
  clearLearnerState();
  clearCache();
  localStorage.clear();
  document.body.replaceChildren();
}

afterEach(closeApp);

/** The elements of the screens in front. Covered screens stay mounted with `display: none`. */
function visible(selector: string): readonly Element[] {
  const covered = [...document.querySelectorAll('[style*="display: none"]')];
  const all = [...document.querySelectorAll(selector)];
  return all.filter((element) => !covered.some((cover) => cover.contains(element)));
}

const texts = () => visible('[dir="auto"]').map(({ textContent }) => textContent.trim());
const isLoading = () => visible('[role="progressbar"][aria-label^="Loading"]').length > 0;
const retryButtons = () => visible('[role="button"]').filter(({ textContent }) => RETRY.test(textContent));
const isInFront = () => phone.current().isLayerOpen && !phone.current().page;

const RETRY = /^(Try again|Retry|Go online)$/i;
const BROKEN = /This page could not be shown|This page isn't available/;
const LEAK = /\b(undefined|NaN|Invalid Date)\b|\[object |^,|\s[,·•]$| ,|^·$/;
const WAY_BACK = '[aria-label="Back"], [aria-label="Close"], [role="tab"]';

/** Lets the start and a request's retry pass, and then up to four time limits while a loader shows. */
async function settle() {
  const pass = (time: number) =>
    act(async () => {
      await vi.advanceTimersByTimeAsync(time);
      await vi.dynamicImportSettled();
    });
  for (const time of [0, 200, 1500, 1500]) await pass(time);
  for (let round = 0; round < 8 && isLoading() && isInFront(); round += 1) await pass(16_000);
}

type Fault = 500 | 'silent' | 'html' | 'offline' | 'half' | 'otherHalf' | 'nulls';

/** Starts the whole app at a link. `setFault` replaces the fault that all requests suffer, or those of `path`. */
async function launch(url: string, firstFault?: Fault, path?: string) {
  closeApp();
  const { store, service } = createTestStore({ launch: { url } });
  const onLine = vi.spyOn(navigator, 'onLine', 'get');
  function setFault(fault?: Fault) {
    service.faults.clear();
    if (fault) service.faults.add({ path, answer: fault === 'offline' ? 'lost' : fault });
    onLine.mockReturnValue(fault !== 'offline');
    act(() => void window.dispatchEvent(new Event(navigator.onLine ? 'online' : 'offline')));
  }
  setFault(firstFault);
  render(
    <Provider store={store}>
      <AppNavigationRoot navigator={AppNavigator} />
    </Provider>,
  );
  await settle();
  return { service, setFault };
}

/** What is wrong with the screen in front, whichever it is. */
function problems(): readonly string[] {
  const shown = texts();
  return [
    // Rows that have lost their ids share a key.
    ...errors.filter((error) => !error.includes('two children with the same key')),
    ...shown.filter((text) => BROKEN.test(text) || LEAK.test(text)),
    ...(isLoading() ? ['a loader that stays'] : []),
    ...(shown.some((text) => /\p{L}/u.test(text)) ? [] : ['a blank page']),
    ...(visible(WAY_BACK).length > 0 ? [] : ['no way back']),
  ];
}

/** Each link with texts that show only when all of the screen has loaded. */
const LINKS: readonly (readonly [string, ...string[]])[] = [
  ['/', 'Cell Biology Masterclass'],
  ['/goal/x/SPEAK', 'Spoken English'],
  ['/goal/x/KSCGY/tests', 'Rapid Fire Showdown'],
  ['/goal/x/KSCGY/syllabus/topic/KSCGY3T4', 'lessons'],
  ['/course/CRS0000001', 'Cell Biology Masterclass'],
  ['/tmp_watch_history', 'Plant Growth'],
  ['/library', 'Continue Learning', 'My Lists'],
  ['/list/LST0000002', 'One week of'],
  ['/search?query=cell', 'Cell Biology Masterclass'],
  ['/notifications', 'See you there!'],
  ['/user/vikramrathore', 'Vikram'],
  ['/user/meeraraghavan/courses', 'Courses by Meera'],
  ['/test/x/QUZ0103001', 'Your attempts'],
  ['/test-results/QUZ0103001', 'View solutions'],
  ['/test-solutions/QUZ0103001', 'Question 1'],
  ['/live-quiz/x/KSCGY', 'Credits earned'],
  ['/vantor/KSCGY', 'Thermodynamics Throwdown', 'My rating'],
  ['/goal/x/KSCGY/subscribe', 'Continue with SORVEX'],
  ['/credits', 'Available Credits'],
  ['/help', 'Payments', 'Featured questions'],
];

const FAILURES = ['offline', 500, 'silent', 'html'] as const;

describe.each(LINKS.map(([url, ...content], index) => ({ url, content, index })))('$url', (link) => {
  const { url, content, index } = link;

  async function retry() {
    for (const button of retryButtons()) tap(button);
    await settle();
  }

  it('offers a retry after each kind of failure, and recovers', async () => {
    // Links start with different failures, and meet the others when they retry.
    const [first, ...others] = FAILURES.map((_, step) => FAILURES[(index + step) % FAILURES.length]);
    const { setFault } = await launch(url, first);
    for (const next of [...others, undefined]) {
      expect(problems()).toEqual([]);
      expect(retryButtons().length, `a retry before ${next ?? 'recovery'}`).toBeGreaterThan(0);
      setFault(next);
      await retry();
    }
    expect([...problems(), ...retryButtons()]).toEqual([]);
    for (const text of content) expect(texts().join('\n')).toContain(text);
  });

  it.each(['half', 'otherHalf', 'nulls'] as const)('copes with %s of each record', async (fault) => {
    const { setFault } = await launch(url, fault);
    expect(problems()).toEqual([]);
    if (retryButtons().length === 0) return;
    setFault();
    await retry();
    expect([...problems(), ...retryButtons()]).toEqual([]);
  });
});

it.each([
  ['/goal/x/KSCGY/tests', 'suggested_topics'],
  ['/goal/x/KSCGY/syllabus/topic/KSCGY3T4', 'course_filters'],
  ['/practice', 'dpp_suggestions'],
  ['/test-results/QUZ0103001', 'get_quiz_leaderboard'],
  ['/vantor/KSCGY', 'contest-ratings'],
  ['/help', 'featured_questions'],
])('shows no error message at %s when only %s fails', async (url, path) => {
  const { service } = await launch(url, 500, path);
  expect(service.requests.filter(({ status }) => status === 500)).not.toEqual([]);
  expect([...problems(), ...texts().filter((text) => /went wrong/.test(text))]).toEqual([]);
});

/** "injected" must never become a segment or a parameter of a request. */
const VALUES = [
  '',
  'x'.repeat(5000),
  encodeURIComponent('परीक्षा😀'),
  '\ud83d',
  '%E0%A4%',
  '__proto__',
  'constructor',
  '..',
  '..%2F..%2Finjected',
  'a%3Finjected%3D1%26injected%3D1%23',
  encodeURIComponent('{"__proto__":{"injected":1},"uid":{"toString":1}}'),
  '[null]',
];

const PATTERNS = [
  ...screenRoutes.flatMap(({ path = [], linkParams = [] }) =>
    [path].flat().map((pattern) => ({ pattern, linkParams })),
  ),
  ...['goal/:slug/:uid', 'goal/:slug/:uid/tests', 'special-classes/:slug/:uid'].map((pattern) => ({
    pattern,
    linkParams: ['change_tab'],
  })),
].filter(({ pattern, linkParams }) => pattern.includes(':') || linkParams.length > 0);

const LINKS_PER_PATTERN = 2;

it.each(PATTERNS)('takes generated links of $pattern', async ({ pattern, linkParams }) => {
  const { one, likely } = choices(pattern);
  for (let count = 0; count < LINKS_PER_PATTERN; count += 1) {
    const query = linkParams.filter(() => likely(0.7)).map((name) => `${name}=${one(VALUES)}`);
    const url = `/${pattern.replace(/:\w+/g, () => one(VALUES))}?${query.join('&')}`;
    const { service } = await launch(url);
    const strays = service.requests.filter(
      ({ address, method, status }) =>
        /[/?&]injected/.test(address) ||
        (method !== 'GET' && status === 200 && /enroll|join|start/.test(address)),
    );
    const found = [
      ...(isInFront() ? problems() : texts().filter((text) => BROKEN.test(text))),
      ...strays.map(({ address }) => address),
      ...hostCalls.map(({ name }) => name).filter((name) => /payment(?!Status)/i.test(name)),
      ...('injected' in {} ? ['a changed prototype'] : []),
    ];
    expect(found, url.replace(/x{5000}/g, 'xxx…')).toEqual([]);
  }
});
