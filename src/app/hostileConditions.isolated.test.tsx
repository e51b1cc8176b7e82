import { navigateTo } from '@kovani/app/navigation/navigateTo';
import { ZELRA_MAIN } from '@kovani/app/navigation/routeNames';
import { AppNavigationRoot } from '@kovani/app/screen-frame/AppNavigationRoot';
import { getFunctionName } from '@kovani/app/store/middleware/apiPromiseMiddleware';
import { clearLearnerState } from '@kovani/app/store/middleware/learnerChange';
import { setAppRouter } from '@kovani/app/store/store';
import { clearCache } from '@kovani/platform/storage/expiringStorage';
import { resetSampleHost } from '@kovani/sample/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { phone } from '@kovani/sample/host/phoneState';
import { setStorageFull } from '@kovani/sample/host/phoneStorage';
import { passTime } from '@kovani/sample/passTime';
import type { fixtures } from '@kovani/sample/service/fixtures';
import { choices } from '@kovani/sample/service/world/random';
import { tap, touch } from '@kovani/sample/tap';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppNavigator } from './navigator';

// Each test goes through minutes of several apps.
vi.setConfig({ testTimeout: 60_000 });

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
const BACK_BUTTONS = '[aria-label="Back"], [aria-label="Close"], [role="tab"]';

/** The server's words for a refusal. */
const REASON = 'Your goal doesn’t include this yet';

/** Longer than a message stays. */
const MESSAGE_TIME = 10_000;

/** The elements that have shown the reason. A message doesn't stay. */
const shownReasons = new Set<Element>();

/** Lets the start and a request's retry pass, and then up to four time limits while a loader shows. */
async function settle() {
  async function advanceTime(time: number) {
    await passTime(time);
    for (const element of visible('[dir="auto"], [role="status"]')) {
      if (element.textContent.includes(REASON)) shownReasons.add(element);
    }
  }
  for (const time of [0, 200, 1500, 1500]) await advanceTime(time);
  for (let round = 0; round < 8 && isLoading() && isInFront(); round += 1) await advanceTime(16_000);
}

type Learner = keyof typeof fixtures.learners;
/** What responds in place of the service, and a token that has run out. */
const STRANGERS = ['html', 'text', 'proxy', 401] as const;

type Fault =
  | (typeof STRANGERS)[number]
  | 500
  | 503
  | 'refused'
  | 'silent'
  | 'offline'
  | 'half'
  | 'otherHalf'
  | 'nulls'
  | 'noUids'
  | 'emptyPages';

/** Starts the whole app at a link. `setFault` replaces the fault that all requests suffer, or those of `path`. */
async function launch(url: string, firstFault?: Fault, path?: string, learner?: Learner) {
  closeApp();
  const { store, service } = createTestStore({ learner, launch: { url } });
  const onLine = vi.spyOn(navigator, 'onLine', 'get');
  function setFault(fault?: Fault) {
    service.faults.clear();
    const failures = { offline: 'lost', refused: 400 } as const;
    const failure = fault === 'offline' || fault === 'refused' ? failures[fault] : fault;
    if (failure) service.faults.add({ path, response: failure, message: REASON });
    onLine.mockReturnValue(fault !== 'offline');
    act(() => void window.dispatchEvent(new Event(navigator.onLine ? 'online' : 'offline')));
  }
  setFault(firstFault);
  shownReasons.clear();
  render(
    <Provider store={store}>
      <AppNavigationRoot navigator={AppNavigator} />
    </Provider>,
  );
  await settle();
  return { service, store, setFault };
}

/** What is wrong with what is in front: a screen, or a question that covers it until the learner answers. */
function problems(): readonly string[] {
  const question = document.querySelector('[role="alertdialog"]')?.textContent;
  if (question) return [...errors, ...(LEAK.test(question) ? [question] : [])];
  const shown = texts();
  return [
    // Rows that have lost their ids share a key.
    ...errors.filter((error) => !error.includes('two children with the same key')),
    ...shown.filter((text) => BROKEN.test(text) || LEAK.test(text)),
    ...(isLoading() ? ['a loader that stays'] : []),
    ...(shown.some((text) => /\p{L}/u.test(text)) ? [] : ['a blank page']),
    ...(visible(BACK_BUTTONS).length > 0 ? [] : ['no way back']),
  ];
}

/** Each link with texts that show only when all of the screen has loaded, the main content's first. */
const LINKS: readonly (readonly [string, ...string[]])[] = [
  ['/', 'Cell Biology Masterclass'],
  ['/goal/x/SPEAK', 'Spoken English'],
  ['/goal/KSCGY', 'Recommended', 'Physics', 'Medical Entrance'],
  ['/goal/x/KSCGY/tests', 'Test Series', 'Rapid Fire Showdown'],
  ['/goal/x/KSCGY/syllabus/topic/KSCGY3T4', 'lessons'],
  ['/course/CRS0000001', 'Cell Biology Masterclass', 'Updates'],
  ['/topic/x/KSCGY3/courses', 'Cell Biology Masterclass', 'Upcoming Courses'],
  ['/goal/x/KSCGY/recommended', 'Crash Course on Human Physiology'],
  ['/batch/neet/BATKSCGY1/updates', 'The notes of this week'],
  ['/tmp_watch_history', 'Molecular Basis'],
  ['/library', 'Continue Learning', 'My Lists'],
  ['/goal/x/KSCGY/saved', 'Questions'],
  ['/goal/x/KSCGY/saved/1', 'Genetics for a Whole Year'],
  ['/goal/x/KSCGY/saved/3', 'Solution'],
  ['/list/LST0000002', 'One week of'],
  ['/search?query=cell', 'Cell Biology Masterclass'],
  ['/notifications', 'See you there!'],
  ['/user/vikramrathore', 'Vikram'],
  ['/user/meeraraghavan/courses', 'Waves in One Shot', 'Courses by Meera'],
  ['/test/x/QUZ0103001', 'Your attempts'],
  ['/test-results/QUZ0103001', 'View solutions'],
  ['/test-solutions/QUZ0103001', 'Question 1'],
  ['/live-quiz/x/KSCGY', 'Credits earned'],
  ['/vantor/KSCGY', 'Thermodynamics Throwdown', 'My rating'],
  ['/goal/x/KSCGY/subscribe', 'Continue with SORVEX'],
  ['/goal/x/KSCGY/plans', 'Continue with SORVEX'],
  ['/goal/x/KSCGY/purchased-courses', 'Physical Chemistry'],
  ['/credits', 'Available Credits'],
  ['/help', 'Payments', 'Featured questions'],
];

const FAILURES = ['offline', 500, 'silent'] as const;

describe.each(LINKS.map(([url, ...content], index) => ({ url, content, index })))('$url', (link) => {
  const { url, content, index } = link;

  async function retry() {
    for (const button of retryButtons()) tap(button);
    await settle();
  }

  it('offers a retry after each kind of failure, and recovers', async () => {
    // Links start with different failures, and meet the others when they retry.
    const failures = [...FAILURES, STRANGERS[index % STRANGERS.length]];
    const [first, ...others] = failures.map((_, step) => failures[(index + step) % failures.length]);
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

  it('completes by itself once the service is well', async () => {
    const { setFault } = await launch(url, 503);
    setFault();
    for (let time = 0; time < 60; time += 5) await passTime(5000);
    expect([...problems(), ...retryButtons()]).toEqual([]);
    for (const text of content) expect(texts().join('\n')).toContain(text);
  });

  it.each(['half', 'otherHalf', 'nulls', 'noUids', 'emptyPages'] as const)('copes with %s', async (fault) => {
    const { setFault } = await launch(url, fault);
    expect(problems()).toEqual([]);
    if (fault === 'emptyPages') for (const text of content) expect(texts().join('\n')).toContain(text);
    if (retryButtons().length === 0) return;
    setFault();
    await retry();
    expect([...problems(), ...retryButtons()]).toEqual([]);
  });

  it('shows the reason once, whichever of its requests is refused', async () => {
    const { service } = await launch(url);
    expect(texts().join('\n')).toContain(content[0]);
    for (const requestUrl of new Set(service.requests.map((request) => request.url))) {
      await launch(url, 'refused', requestUrl);
      const isMissed =
        retryButtons().length > 0 ||
        !texts()
          .join('\n')
          .includes(content[0] ?? '');
      expect(problems(), requestUrl).toEqual([]);
      expect(isMissed ? [1] : [0, 1], requestUrl).toContain(shownReasons.size);
      if (retryButtons().length === 0) continue;
      await passTime(MESSAGE_TIME);
      expect(texts(), requestUrl).toContain(REASON);
    }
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
  expect([...problems(), ...visible('[role="alert"]')]).toEqual([]);
});

it.each<[string, Fault, string?]>([
  ['/', 'offline'],
  ['/course/CRS0000001', 'offline'],
  ['/course/CRS0000001', 500, '/items/'],
])('shows no message above the view at %s that says the same (%s)', async (url, fault, path) => {
  await launch(url, fault, path);
  expect(retryButtons()).not.toEqual([]);
  expect(visible('[aria-label="Close message"]')).toEqual([]);
});

it('opens a subscriber’s home, whichever field their profile lacks', async () => {
  const { service, store } = await launch('/');
  const params = { goalId: 'KSCGY', drawerNav: ZELRA_MAIN, refreshesProfile: true } as const;
  for (const nullField of Object.keys(store.getState().user.profile)) {
    service.faults.clear();
    service.faults.add({ path: 'user/me/', nullField });
    act(() => void store.dispatch(navigateTo({ routeName: 'GoalHome', params })));
    for (const time of [0, 200, 1500]) await passTime(time);
    expect(problems(), nullField).toEqual([]);
    expect(store.getState().nav.currentRoute, nullField).toBe('Schedule');
    expect(texts().join('\n'), nullField).not.toMatch(/^Verify your/m);
  }
});

/** A link, and then labels to tap, or "field=text" to type. The last tap sends something. */
const ACTIONS: readonly (readonly [string, ...string[]])[] = [
  ['/library', 'Save'],
  ['/list/LST0000002', 'Saved'],
  ['/test-solutions/QUZ0103001', 'Save'],
  ['/test-solutions/QUZ0103001', 'More options', 'Report an issue', 'The answer is wrong', 'Report'],
  ['/user/meeraraghavan', 'Enroll'],
  ['/topic/x/KSCGY3/courses', 'Enroll'],
  ['/goal/x/KSCGY/language', 'हिन्दी', 'Save'],
  ['/feed', 'Like, 77'],
  ['/feed', 'Comments, 1', 'Add a comment=When is the next class?', 'Send'],
  ['/feed', 'Comments, 1', 'Reply', 'Add a reply=In the notes of lesson 3', 'Send'],
  ['/feed', 'More options', 'Report', 'It is spam', 'Next', 'Kindly explain=Only advertisements', 'Submit'],
  ['/notifications/preferences', 'Classes', 'SMS'],
  ['/goal/KSCGY', 'Your preferences', 'Class 12'],
  ['/goal/x/KSCGY/tests', 'Enroll now'],
  ['/goal/x/KSCGY/tests', 'Enroll'],
  ['/goal/x/KSCGY/tests', 'Join quiz'],
  ['/vantor/KSCGY', 'Repeater'],
  ['/talk-to-us', 'Your name=Asha', 'Your mobile number=9876543210', 'Confirm'],
];

/** The button or field of a step. An open sheet comes last. */
function target(step: string): Element | undefined {
  const [name = '', value] = step.split('=');
  const named = (element: Element, attribute: string) => element.getAttribute(attribute)?.startsWith(name);
  if (value !== undefined)
    return visible('input, textarea').find((each) => named(each, 'aria-label') || named(each, 'placeholder'));
  return (
    visible('[aria-label]').findLast((element) => element.getAttribute('aria-label') === name) ??
    visible('[dir="auto"]').findLast(({ textContent }) => textContent.trim() === name)
  );
}

async function perform(step: string) {
  const [, value] = step.split('=');
  if (value === undefined) tap(target(step));
  else fireEvent.change(target(step) as Element, { target: { value } });
  await settle();
}

/** What the learner sees and has entered. Clocks go on. */
const page = () =>
  visible('[dir="auto"], [aria-checked], input, textarea')
    .filter((element) => !shownReasons.has(element) && !element.closest('[role="alert"]'))
    .map((element) => {
      const entered = 'value' in element ? element.value : element.getAttribute('aria-checked');
      return `${element.textContent} ${entered}`.replace(/\d+/g, '0');
    });

it.each(ACTIONS.map(([url, ...steps]) => ({ url, steps, last: steps.at(-1) ?? '' })))(
  'shows why $last is refused at $url, and keeps the rest of the page',
  async ({ url, steps, last }) => {
    const { setFault } = await launch(url);
    for (const step of steps.slice(0, -1)) await perform(step);
    const before = page();
    setFault('refused');
    await perform(last);
    expect([...problems(), ...page()]).toEqual(before);
    expect(shownReasons.size).toBe(1);
  },
);

it('doesn’t take a class for a coming one when a response from the HTTP cache has an old date', async () => {
  const { service } = await launch('/batch/neet/BATKSCGY1');
  expect(texts()).toContain('LIVE');
  service.faults.add({ age: 6 * 3_600_000 });
  await perform('Watch history');
  expect(texts()).toContain('LIVE');
});

const TESTS = '/goal/x/KSCGY/tests';
const PHONE = '/talk-to-us > Your name=Asha > Your mobile number=9876543210 > Verify mobile number';
const PAPER_TEST = '/test/QUZ0102004?meta=1';
const OWN_LISTS = '/library > Courses > More options > Add to list';
const HAT = '/account > Your profile > Dedicate > Farhan Qureshi';

/**
 * Each write that finds out whether it has happened: the request, who sends it and to which path, what the learner reads
 * once it is accepted, and a link with steps as above.
 */
const WRITES: readonly (readonly [string, Learner, string, string, string])[] = [
  [
    'contest/ENROLL_CONTEST',
    'lightEdition',
    '/save/',
    'Awesome, You’re in!',
    '/vantor/KSCGY > Class 12 > Enroll now > Enroll now',
  ],
  [
    'user/UNLOCK_FREE_PLAN',
    'new',
    '/unlock/',
    'Live Quiz starting',
    `${TESTS} > Join quiz > English > Invite code=KOVANI > Unlock`,
  ],
  [
    'user/VERIFY_PHONE_OTP',
    'guest',
    '/verify_otp/',
    'When do you want',
    `${PHONE} > One-time code=123456 > Confirm`,
  ],
  ['user/SEND_TALK_ANSWER', 'expired', '/answers/', 'When do you want', '/talk-to-us > Confirm'],
  ['quiz/ENROLL_FOR_QUIZ', 'subscribed', '/enroll/', 'Question 1', '/test/x/QUZ0103001 > Start test > Start'],
  [
    'subjectiveTest/ATTEMPT_QUESTION',
    'subscribed',
    '/question_response/',
    'Attempted',
    `${PAPER_TEST} > Mark as attempted`,
  ],
  [
    'subjectiveTest/BOOKMARK_QUESTION',
    'subscribed',
    '/mark_unmark_question/',
    'Bookmarked',
    `${PAPER_TEST} > Bookmark`,
  ],
  [
    'subjectiveTest/FINISH_QUIZ',
    'subscribed',
    '/finish_quiz/',
    'Upload a PDF',
    `${PAPER_TEST} > Finish > Yes`,
  ],
  [
    'stories/ADD_COMMENT',
    'subscribed',
    '/comments/',
    'At six?',
    '/feed > Comments, 1 > Add a comment=At six? > Send',
  ],
  [
    'stories/ADD_REPLY',
    'subscribed',
    '/replies/',
    'At seven',
    '/feed > Comments, 1 > Reply > Add a reply=At seven > Send',
  ],
  [
    'educatorFeed/ADD_STORY',
    'atCentre',
    '/stories/',
    'Story created',
    '/feed > Create a post > Your post=Good luck! > Publish',
  ],
  [
    'profile/CREATE_LIST',
    'subscribed',
    '/lists/',
    'Tomorrow',
    `${OWN_LISTS} > Create new list=Tomorrow > Create list`,
  ],
  [
    'profile/WRITE_DEDICATION',
    'subscribed',
    '/dedicate/',
    'With thanks',
    `${HAT} > Write a dedication=With thanks > Send`,
  ],
];

/** These need a running quiz, files or a tick, so the tests of their screens lose the responses. */
const TESTED_WITH_THEIR_SCREENS = [
  'subjectiveTest/ENROLL_TEST',
  'subjectiveTest/SKIP_UPLOAD',
  'subjectiveTest/UPLOAD_ANSWER',
];

it('has a row for each write that finds out whether it has happened', () => {
  const sources = import.meta.glob<string>(['/src/store/**/*.ts', '!**/*.test.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const confirmed = Object.values(sources)
    .flatMap((source) => source.split(/\bdefineRequest\(/).slice(1))
    .map((text) => text.split(/^ *\}\);$/m)[0] ?? '')
    .filter((definition) => /^ +(async )?confirm(\(|: (?!'))/m.test(definition))
    .map((definition) => /'(.+?)'/.exec(definition)?.[1]);
  expect([...WRITES.map(([type]) => type), ...TESTED_WITH_THEIR_SCREENS].sort()).toEqual(confirmed.sort());
});

/** What is still in a field doesn't count. */
const timesRead = (text: string) =>
  visible('[dir="auto"]:not(textarea)').filter(({ textContent }) => textContent.startsWith(text)).length;

// Every second one also finds the phone's storage full.
it.each(WRITES.map((write, index) => [...write, index % 2 > 0] as const))(
  'sends %s once for the learner "%s", although the response and the connection are lost',
  async (type, learner, path, done, way, isStorageFull) => {
    const [url = '', ...steps] = way.split(' > ');
    const { service } = await launch(url, undefined, undefined, learner);
    setStorageFull(isStorageFull);
    for (const step of steps.slice(0, -1)) await perform(step);
    service.faults.add({ path, response: 'cut', times: 1 });
    service.faults.add({ response: 'lost' });
    await perform(steps.at(-1) ?? '');
    expect(timesRead(done)).toBe(0);

    service.faults.clear();
    // A failure can close the sheet with the last button.
    const again = steps.findLastIndex((step) => target(step));
    for (const step of steps.slice(again)) await perform(step);
    expect(timesRead(done)).toBe(1);
    expect(texts().filter((text) => /internet|went wrong/i.test(text))).toEqual([]);
    const accepted = service.requests.filter(({ method, status }) => method !== 'GET' && status === 200);
    const sent = accepted.filter((request) => request.url.endsWith(path));
    expect(sent.map(({ functionName }) => functionName)).toEqual([getFunctionName(type)]);
  },
);

it.each(WRITES.map((write, index) => [STRANGERS[index % STRANGERS.length], ...write] as const))(
  'doesn’t take a "%s" for the service: %s',
  async (stranger, _type, learner, path, done, way) => {
    const [url = '', ...steps] = way.split(' > ');
    const { service, setFault } = await launch(url, undefined, undefined, learner);
    for (const step of steps.slice(0, -1)) await perform(step);
    setFault(stranger);
    await perform(steps.at(-1) ?? '');
    expect(timesRead(done)).toBe(0);

    setFault();
    const again = steps.findLastIndex((step) => target(step));
    for (const step of steps.slice(again)) await perform(step);
    expect(timesRead(done)).toBe(1);
    expect(service.requests.filter(({ url, status }) => url.endsWith(path) && status === 200)).not.toEqual(
      [],
    );
  },
);

const TEST = '/test/x/QUZ0103001 > Start test';
const QUIZ = '/quiz-attempt/QUZ0101001 > Start quiz';
const PRACTICE = '/practice > Medicine > Resume';

/** Who opens a sheet or dialog, by a link with steps as above. The first ones can cost or end something. */
const DOUBLE_TAPS: readonly (readonly [Learner, string])[] = [
  ['lightEdition', '/vantor/KSCGY > Class 12 > Enroll now'],
  ['subscribed', TEST],
  ['subscribed', `${TEST} > Start > Finish`],
  ['subscribed', `${TEST} > Start > Finish > Finish Test`],
  ['subscribed', `${QUIZ} > Finish Quiz`],
  ['subscribed', `${PAPER_TEST} > Finish`],
  ['subscribed', `${PAPER_TEST} > Finish > Yes > More options`],
  ['subscribed', `${PAPER_TEST} > Finish > Yes > More options > I don't want to upload`],
  ['nursing', `${PRACTICE} > Close`],
  ['subscribed', '/topic/x/KSCGY3/courses > Enrolled'],
  ['subscribed', '/course/CRS0000001 > More'],
  ['subscribed', '/feed > More options'],
  ['subscribed', '/goal/x/KSCGY/saved/3 > More options'],
  ['subscribed', '/library > More options'],
  ['subscribed', '/library > Courses > More options'],
  ['expired', '/talk-to-us > Confirm > Close'],

  ['subscribed', OWN_LISTS],
  ['subscribed', `${TESTS} > Join quiz`],
  ['subscribed', `${TESTS} > Learn more`],
  ['subscribed', `${TESTS} > See all: Upcoming Vantor`],
  ['subscribed', '/live-quiz/x/KSCGY > Join quiz'],
  ['subscribed', `${TEST} > Start > Chemistry`],
  ['subscribed', `${TEST} > Start > English`],
  ['subscribed', `${TEST} > Start > Report question`],
  ['subscribed', `${PAPER_TEST} > Instructions`],
  ['subscribed', `${PAPER_TEST} > Short answers`],
  ['subscribed', `${PAPER_TEST} > More options`],
  ['nursing', `${PRACTICE} > Stuck? Use a hint`],
  ['nursing', '/practice > Language'],
  ['nursing', '/practice > Medicine > Start'],
  ['subscribed', '/test-results/QUZ0103001 > Attempt 2'],
  ['subscribed', '/test-results/QUZ0103001 > Marks scored'],
  ['subscribed', '/test-solutions/QUZ0103001 > All Topics'],
  ['subscribed', '/course/CRS0000001 > Write a Review'],
  ['subscribed', '/goal/x/KSCGY/syllabus > View'],
  ['subscribed', '/goal/x/KSCGY/syllabus/topic/KSCGY3T4 > Status'],
  ['subscribed', '/search?query=cell > Relevance'],
  ['subscribed', '/user/meeraraghavan/courses > Goal'],
  ['subscribed', '/account > Something isn’t working?'],
];

const buttons = () =>
  visible(
    '[role="button"], [role="radio"], [role="menuitem"], [role="tab"], button, [data-testid="backdrop"]',
  );

it.each(DOUBLE_TAPS)(
  'for the learner "%s", ignores a double tap at the end of "%s"',
  async (learner, way) => {
    const [url = '', ...steps] = way.split(' > ');
    const { service } = await launch(url, undefined, undefined, learner);
    for (const step of steps.slice(0, -1)) await perform(step);
    const known = new Set(buttons());
    const writes = () => service.requests.filter(({ method }) => method !== 'GET');
    const opened = () => buttons().filter((button) => !known.has(button));
    tap(target(steps.at(-1) ?? ''));
    // Some ask the server first.
    for (let round = 0; round < 20 && opened().length === 0; round += 1) await passTime(50);
    expect(opened()).not.toEqual([]);
    const before = writes();
    // A menu is there for the next tap.
    const isMenu = opened().some((button) => button.role === 'menuitem');
    for (const time of isMenu ? [0, 200] : [0, 300]) {
      await passTime(time);
      expect(opened().filter(touch)).toEqual([]);
    }
    expect(writes()).toEqual(before);
    await passTime(isMenu ? 100 : 150);
    expect(opened().some(touch)).toBe(true);
  },
);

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

it.each(PATTERNS)('opens generated links of $pattern', async ({ pattern, linkParams }) => {
  const { one, likely } = choices(pattern);
  for (let count = 0; count < LINKS_PER_PATTERN; count += 1) {
    const query = linkParams.filter(() => likely(0.7)).map((name) => `${name}=${one(VALUES)}`);
    const url = `/${pattern.replace(/:\w+/g, () => one(VALUES))}?${query.join('&')}`;
    const { service } = await launch(url);
    const unexpectedRequests = service.requests.filter(
      ({ url, method, status }) =>
        /[/?&]injected/.test(url) || (method !== 'GET' && status === 200 && /enroll|join|start/.test(url)),
    );
    const found = [
      ...(isInFront() ? problems() : texts().filter((text) => BROKEN.test(text))),
      ...unexpectedRequests.map(({ url }) => url),
      ...hostCalls.map(({ name }) => name).filter((name) => /payment(?!Status)/i.test(name)),
      ...('injected' in {} ? ['a changed prototype'] : []),
    ];
    expect(found, url.replace(/x{5000}/g, 'xxx…')).toEqual([]);
  }
});
