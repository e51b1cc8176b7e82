import { KOVANI_HALVENS_GOAL_ID } from '@kovani/app/models/learnerGoals';
import { back, SET_BUSY } from '@kovani/app/router/actions';
import { selectUser, setNewUserData, updateUserMeFromAndroid } from '@kovani/app/store/slices/user';
import { saveReferralData } from '@kovani/app/store/slices/zelra';
import { KvAnimated } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { parseJson } from '@kovani/platform/read';
import { configureSettings } from '@kovani/platform/settings';
import { startSampleHost } from '@kovani/sample/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { learnerOf } from '@kovani/sample/host/launchProperties';
import { leavePage, phone } from '@kovani/sample/host/phoneState';
import { fixtures } from '@kovani/sample/service';
import { GOAL_UIDS } from '@kovani/sample/service/world/goals';
import type { Learner } from '@kovani/sample/service/world/learners';
import { pressBack, tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { paymentRoutes } from './routes';

const { medical, engineering, civilServices, coding, english, nursing } = GOAL_UIDS;
const LANDING = 'SubscriptionPricingLandingScreen';

/** A link to a plan. */
const offer = { primaryUid: `PLN${medical}1365`, subscriptionType: '1', addOnUid: '-' };

type Preset = Parameters<typeof createTestStore>[0];
async function start(preset?: Preset) {
  const app = await openTestApp(
    { ...paymentRoutes, SupportWebViewScreen: emptyPage, GoalHome: emptyPage },
    createTestStore(preset),
  );
  // Who may renew isn't asked whether they want to.
  changeOnServer(app, { subscriptions: [planUntil(10)] });
  return app;
}

async function openPlans(params = {}, preset?: Preset) {
  const app = await start(preset);
  await app.open('SubscriptionPlanSelection', { goalUid: medical, ...params });
  await screen.findByText('ZELRA', { selector: '[role=tab] *' });
  return app;
}

type Plan = Learner['subscriptions'][number];

const planUntil = (day: number, type: Plan['type'] = 1): Plan => ({
  goal_uid: medical,
  type,
  started: { day: 0, hour: 1 },
  expires: { day, hour: 1 },
});
const longPlan = planUntil(700);

type Services = Pick<Awaited<ReturnType<typeof start>>, 'service' | 'store'>;

function changeOnServer({ service }: Pick<Services, 'service'>, changes: Partial<Learner>, uid?: string) {
  const state = service.world.stateOf(learnerOf({ uid }));
  state.learner = { ...state.learner, ...changes };
}

/** On the phone and on the server. */
function setResidence(app: Services, state: string) {
  changeOnServer(app, { state });
  act(() => void app.store.dispatch(setNewUserData('9876543201', state)));
}

const callsOf = (method: string) =>
  hostCalls.filter(({ name }) => name === `Activity.${method}`).map(({ args }) => args);
const expectCalls = (method: string, ...calls: unknown[][]) =>
  waitFor(() => expect(callsOf(method)).toEqual(calls));
const expectToPay = (amount: string | null | undefined) =>
  waitFor(() => expect(phone.current().page?.details).toContain(`To pay: ${amount}`));

async function applyCode(code: string) {
  fireEvent.change(screen.getByRole('textbox'), { target: { value: code } });
  await tapText(/^apply$/i);
}

/** Holds back the responses for a path until the returned function is called. */
function holdRequests(service: Awaited<ReturnType<typeof start>>['service'], path: string) {
  const { handle } = service;
  let respond = () => {};
  const held = new Promise<void>((resolve) => {
    respond = resolve;
  });
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    if (request.url.includes(path)) await held;
    return handle(request);
  });
  return respond;
}

afterEach(() => configureSettings({ isNewPaymentScreenEnable: true }));

it.each([
  ['an unfinished part payment', 'expired', engineering, {}, 'Main'],
  ['a plan for a goal with the premium edition', 'subscribed', medical, {}, 'ChooseSubscriptionScreen'],
  [
    'an edition already chosen',
    'subscribed',
    medical,
    { openedAfterChooseSubscription: true },
    'SubscriptionPlanSelection',
  ],
  ['no plan', 'new', medical, {}, 'SubscriptionPlanSelection'],
] as const)('opens the plans after any earlier step: %s', async (_, learner, goalUid, params, shown) => {
  const { open, service, openRoutes } = await start({ learner });
  service.faults.add({ path: `${goalUid}/`, response: 400, times: 1 });
  await open('PlanSelectionRedirectionScreen', { goalUid, ...params });
  await tapButton('Try Again');
  await waitFor(() => expect(openRoutes().at(-1)).toBe(shown));
  expect(callsOf('gotoPayInPartsActivity')).toEqual(shown === 'Main' ? [[goalUid, true, true]] : []);
});

it('confirms a free trial, and opens the home of its goal', async () => {
  const { open, openRoutes } = await start();
  await open('FreeTrialThankYou', { goalId: medical, goalName: 'Medical', subscriptionDuration: '7 days' });
  await screen.findByText('Your free trial: 7 days');
  await tapButton('Start learning');
  await expectCalls('gotoHomeSwitchGoal', [medical]);
  expect(openRoutes()).toEqual(['Main']);
});

it.each([
  ['a renewal link', LANDING, { isGenericReferral: true }],
  ['a purchase', LANDING, { navigation_reset: true, uid: medical }],
  ['a free trial', 'FreeTrialThankYou', { goalId: medical }],
] as const)(
  'opens the home after %s, but below what the learner is busy with',
  async (_, routeName, params) => {
    const { open, openRoutes, store, service } = await start();
    changeOnServer({ service }, { subscriptions: [longPlan] });
    await open('SupportWebViewScreen');
    const visit = store.getState().nav.routes.at(-1)?.visit ?? 0;
    act(() => void store.dispatch({ type: SET_BUSY, visit, isBusy: true }));
    await open(routeName, params);
    if (routeName === 'FreeTrialThankYou') await tapButton('Start learning');
    await waitFor(() => expect(openRoutes()).toEqual(['Main', 'SupportWebViewScreen', 'GoalHome']), {
      timeout: 3000,
    });
    expect(callsOf('gotoHomeSwitchGoal')).toEqual([]);
  },
);

it.each([
  ['a trial', [planUntil(3, 2)]],
  ['the light edition', [planUntil(3, 7)]],
  ['nothing', []],
] satisfies [string, Plan[]][])(
  'asks once before it sells a plan again that another phone has bought, beside %s',
  async (_, others) => {
    const app = await openPlans();
    const { openRoutes } = app;
    setResidence(app, '');
    changeOnServer(app, { subscriptions: [...others, longPlan] });
    await tapText('3 months');
    await tapText('Select state');
    await tapText('Bihar');
    for (const answer of ['Not now', 'Extend']) {
      expect(openRoutes().at(-1)).toBe('ProfileDetails');
      await tapButton('Continue');
      await screen.findByText(/^It runs until/);
      await tapText(answer);
    }
    await expectToPay('₹6,597');
  },
);

it.each([400, 403, 500, 'lost', 'half', 'html', 'silent'] as const)(
  'goes by what the app knows if the profile’s response is "%s"',
  { timeout: 20_000 },
  async (response) => {
    const { service } = await openPlans();
    service.faults.add({ path: 'user/me/', response });
    await tapText('3 months');
    // Half a profile lists no plan.
    if (response !== 'half') await tap(await screen.findByText('Extend', {}, { timeout: 10_000 }));
    await waitFor(() => expect(callsOf('gotoPaymentMethodsScreenV2')).toHaveLength(1), { timeout: 10_000 });
  },
);

it.each([
  ['a batch', 'subscribed', LANDING, { uid: medical, isPlatform: true }],
  ['the form', 'subscribed', 'ProfileDetails', { uid: medical, pricingUid: 'PLAN', subUid: 'PLAN' }],
  ['the host’s price list', 'expired', LANDING, { uid: medical }],
  ['an offer on the web', 'expired', LANDING, { uid: medical, ...offer }],
] as const)(
  'leaves %s if another phone has bought the plan, and the learner wants no more',
  async (_, learner, route, params) => {
    const app = await start({ learner });
    changeOnServer(app, { subscriptions: [longPlan] }, fixtures.learners[learner].uid);
    app.service.faults.add({ path: 'states', response: 400 });
    await app.open(route, params);
    await tapText('Not now');
    await waitFor(() => expect(app.openRoutes()).toEqual(['Main']));
    expect(phone.current().page).toBeUndefined();
  },
);

it('asks whoever has bought the plan on another phone before the page could go on by itself', async () => {
  const app = await start({ learner: 'expired' });
  app.service.faults.add({ path: 'pending_payment_status', response: 'lost' });
  await app.open(LANDING, { uid: medical });
  await screen.findByRole('button', { name: 'Try Again' });
  changeOnServer(app, { subscriptions: [longPlan] }, fixtures.learners.expired.uid);
  app.service.faults.clear();
  await screen.findByText(/^It runs until/, {}, { timeout: 10_000 });
});

it('opens no payment over a page that the learner has turned to', async () => {
  const { open, service } = await openPlans();
  await tapText('12 months');
  const button = await screen.findByRole('button', { name: 'Continue' });
  const respond = holdRequests(service, 'user/me');
  tap(button);
  await open('SupportWebViewScreen');
  respond();
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(callsOf('gotoPaymentMethodsScreenV2')).toEqual([]);
});

describe('the landing step', () => {
  it.each([
    ['the open payment', 'pending_payment_status', LANDING],
    ['the open payment', 'pending_payment_status', 'PlanSelectionRedirectionScreen'],
    ['the learner’s editions', 'access_control', LANDING],
    ['the learner’s editions', 'access_control', 'PlanSelectionRedirectionScreen'],
  ])('tries again when it doesn’t learn of %s', async (_, path, route) => {
    const { open, service } = await start();
    service.faults.add({ path, response: 'lost', times: 1 });
    await open(route, { uid: medical, goalUid: medical });
    await tapButton('Try Again');
    await screen.findByText('TESK');
  });

  it('says why the open payment is unknown, and goes on without it when the learner tries again', async () => {
    const { open, service } = await start();
    service.faults.add({ path: 'pending_payment_status', response: 500 });
    await open(LANDING, { uid: medical });
    const retry = await screen.findByRole('button', { name: 'Try Again' });
    // The goal isn't sold as a bundle, but that stops nobody.
    screen.getByText('Please try again in a moment');
    await tap(retry);
    await screen.findByText('TESK');
    expect(callsOf('sendAddToCartToFacebook')).toHaveLength(1);
  });

  it('retries failed plans, and reuses its responses after the edition choice', async () => {
    const { open, service, openRoutes } = await start();
    service.faults.add({ path: 'v3/subscriptions', response: 400, times: 1 });
    await open(LANDING, { uid: medical });
    await tapButton('Try Again');
    await screen.findByText('Continue with SORVEX');
    expect(callsOf('sendAddToCartToFacebook')).toHaveLength(1);
    await tapButton('Continue with SORVEX');
    await screen.findByText('Medical Entrance subscription');
    expect(callsOf('sendAddToCartToFacebook')).toHaveLength(1);
    expect(screen.getByRole('tab', { selected: true }).textContent).toContain('SORVEX');
    expect(openRoutes()).toEqual(['Main', 'ChooseSubscriptionScreen', 'SubscriptionPlanSelection']);
    expect(service.requests.filter(({ url }) => url.includes('v3/subscriptions'))).toHaveLength(2);
  });

  it('leads with a code to the edition that it covers, and loads the features once', async () => {
    const { open, service } = await start();
    await open(LANDING, { uid: medical, referral_code: 'SCHOLAR20' });
    await tapButton('Continue with ZELRA');
    await screen.findByText(/Awesome!/);
    expect(screen.getByRole('tab', { selected: true }).textContent).toBe('ZELRA');
    expect(service.requests.filter(({ url }) => url.includes('subscription-features'))).toHaveLength(1);
  });

  it.each([
    [LANDING, { uid: medical }],
    ['PlanSelectionRedirectionScreen', { goalUid: medical }],
  ] as const)('leads from %s to a comparison of all editions', async (route, params) => {
    const { open } = await start();
    await open(route, params);
    const editions = await screen.findAllByRole('radio');
    expect(editions.map(({ textContent }) => textContent)).toEqual(['TESK', 'ZELRA', 'SORVEX']);
  });

  it.each([
    [
      'new',
      { uid: medical, referral_code: 'MEERA20' },
      'gotoPlanSelectionExpScreen',
      [medical, 'MEERA20', false],
    ],
    ['new', { uid: medical, ...offer }, 'gotoScreen', [expect.stringMatching(/subscribe\/PLNKSCGY1365$/)]],
    [
      'expired',
      { uid: engineering },
      'gotoScreen',
      [expect.stringMatching(/TMUVD\/subscribe\/PLNTMUVD1365$/)],
    ],
    // The parts of the other goal's plan come first.
    ['expired', { uid: coding }, 'gotoScreen', [expect.stringMatching(/TMUVD\/subscribe\/PLNTMUVD1365$/)]],
    ['subscribed', { uid: english }, 'gotoScreen', [expect.stringMatching(/goal\/slug\/SPEAK\/subscribe$/)]],
  ] as const)('for a %s learner with %j, opens %s and closes', async (learner, params, method, args) => {
    const { open, openRoutes } = await start({ learner });
    await open(LANDING, params);
    await expectCalls(method, [...args]);
    await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  });

  it('opens the payment of the star programme’s first plan, and closes when the learner returns', async () => {
    const { open, service, openRoutes } = await start();
    // The sample has no such goal, so another one lends its plans.
    const { handle } = service;
    vi.spyOn(service, 'handle').mockImplementation((request) =>
      handle(new Request(request.url.replace(KOVANI_HALVENS_GOAL_ID, coding), { headers: request.headers })),
    );
    await open(LANDING, { uid: KOVANI_HALVENS_GOAL_ID });
    await expectCalls('gotoPaymentMethodsScreenV2', [
      `PLN${coding}130`,
      0,
      '',
      KOVANI_HALVENS_GOAL_ID,
      true,
      false,
    ]);
    act(() => leavePage());
    await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  });

  it('opens the payment of a batch’s plan once the state of residence is known', async () => {
    const { open } = await start({ learner: 'new' });
    await open(LANDING, { uid: medical, isPlatform: 'true' });
    await tapText('Select state');
    await tapText('Bihar');
    await tapButton('Continue');
    await expectCalls('gotoPaymentMethodsScreenV2', [`PLN${medical}5180`, 0, '', medical, false, false]);
  });

  it('doesn’t reopen the cash payment status that the learner just left', async () => {
    const { open, openRoutes } = await start({ learner: 'premiumEdition' });
    await open(LANDING, { uid: coding });
    await expectCalls('gotoPicStatusScreen', [coding, coding, true]);
    act(() => leavePage());
    await waitFor(() => expect(openRoutes()).toEqual(['Main']));
    expect(callsOf('gotoPicStatusScreen')).toHaveLength(1);
  });

  it('asks nobody to extend the combo that they have just bought', async () => {
    const app = await start({ learner: 'new' });
    const combo = { subscriptionType: '6', addOnUid: 'COMBO', addOnGoalUid: engineering };
    await app.open(LANDING, { uid: medical, ...offer, ...combo });
    await expectCalls('gotoComboSelectionScreen', [medical, offer.primaryUid, 'COMBO', true]);
    changeOnServer(app, { subscriptions: [longPlan] }, fixtures.learners.new.uid);
    leavePage();
    await waitFor(() => expect(app.openRoutes()).toEqual(['Main']));
  });

  it('doesn’t show a refund of ₹0 when its parts are missing, and sells plans nevertheless', async () => {
    const { open, service } = await start({ learner: 'lightEdition' });
    const failing = vi.spyOn(service, 'handle').mockImplementation(async () => Response.json({}));
    await open('PartPaymentRefundScreen', { uid: medical });
    await screen.findByText('Try Again');
    failing.mockRestore();
    await tapButton('View plans');
    await expectCalls('gotoPlanSelectionExpScreen', [medical, null, false]);
  });

  it('goes on to the payment on return if the form for the residence has no states', async () => {
    const { open, service, store } = await start({ learner: 'new' });
    service.faults.add({ path: 'states', response: 400 });
    const respond = holdRequests(service, 'user/me');
    await open('ProfileDetails', { uid: medical, subUid: 'PLAN' });
    await waitFor(() => expect(service.requests.some(({ url }) => url.includes('states'))).toBe(true));
    await open('SupportWebViewScreen');
    respond();
    await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
    expect(callsOf('gotoPaymentMethodsScreenV2')).toEqual([]);
    act(() => void store.dispatch(back()));
    await waitFor(() => expect(callsOf('gotoPaymentMethodsScreenV2')).toHaveLength(1));
  });

  it.each([
    ['expired', engineering, /^₹6,348 for your Engineering Entrance plan is due by/, 'gotoScreen'],
    ['premiumEdition', coding, 'You’re still paying for your Learn to Code plan', 'gotoPicStatusScreen'],
  ] as const)(
    'names the open payment of the %s learner in the tab before the host’s plans',
    async (learner, uid, text, method) => {
      const { open, store } = await start({ learner });
      await open('SubscriptionPricingTab', { uid });
      await screen.findByText(text);
      expect(callsOf('gotoPlanSelectionExpScreen')).toEqual([]);
      await tapButton('Complete payment');
      await waitFor(() => expect(callsOf(method)).toHaveLength(1));
      await open('SupportWebViewScreen');
      act(() => void store.dispatch(back()));
      await tapButton('View plans');
      await expectCalls('gotoPlanSelectionExpScreen', [uid, null, false]);
    },
  );

  it('opens no payment that another phone has completed', async () => {
    const app = await start({ learner: 'expired' });
    await app.open('SubscriptionPricingTab', { uid: engineering });
    await screen.findByText(/^₹6,348/);
    const state = app.service.world.stateOf(learnerOf({ uid: fixtures.learners.expired.uid }));
    state.learner = { ...state.learner, plan_paid_in_parts: null };
    await tapButton('Complete payment');
    await screen.findByText('This payment isn’t due any more');
    expect([callsOf('gotoScreen'), callsOf('gotoPlanSelectionExpScreen')]).toEqual([[], []]);
  });

  it.each([
    ['opens a part whose details are missing now', { response: 500 }, 1],
    ['names the next part before it opens', { nullField: 'payment' }, 0],
  ] as const)('%s', async (_, fault, opened) => {
    const { open, service } = await start({ learner: 'expired' });
    await open('SubscriptionPricingTab', { uid: engineering });
    const before = (await screen.findByText(/is due by/)).textContent;
    service.faults.add({ path: 'part_payments', ...fault });
    await tapButton('Complete payment');
    if (opened === 0) await waitFor(() => expect(screen.getByText(/is due by/).textContent).not.toBe(before));
    await waitFor(() => expect(callsOf('gotoScreen')).toHaveLength(opened));
  });

  it('names an open payment without its amount until the parts arrive', async () => {
    const { open, service } = await start({ learner: 'expired' });
    const respond = holdRequests(service, 'part_payments');
    vi.useFakeTimers({ shouldAdvanceTime: true });
    await open('SubscriptionPricingTab', { uid: engineering });
    await act(() => vi.advanceTimersByTimeAsync(3000));
    await screen.findByText('You’re still paying for your Engineering Entrance plan');
    respond();
    await screen.findByText(/^₹6,348 for your Engineering Entrance plan is due by/);
  });

  it('opens the host’s plans for a new buyer if the app’s own plans fail to load', async () => {
    const { open, service, store } = await start({ learner: 'new' });
    service.faults.add({ path: 'v3/subscriptions', response: 400 });
    await open(LANDING, { uid: medical, ...offer });
    await expectCalls('gotoPlanSelectionExpScreen', [medical, null, false]);
    expect(store.getState().error.api_error).toBeNull();
  });

  it.each([
    ['the goal', medical],
    ['a goal that can’t be bought meanwhile', coding],
  ])('shows the refund for %s once, and clears it in the host once', async (_, uid) => {
    const { open, service } = await start({ learner: 'lightEdition' });
    service.faults.add({ path: 'refund_viewed', response: 400 });
    await open(LANDING, { uid, referral_code: 'MEERA20' });
    await screen.findByText(/complete payment by \d+\w\w \w+ \d{4}, we/);
    expect(screen.getAllByText(/^Paid on/)).toHaveLength(2);
    await tapButton('View plans');
    await expectCalls('gotoPlanSelectionExpScreen', [uid, 'MEERA20', false]);
    expect(callsOf('sendAddToCartToFacebook')).toHaveLength(1);
    await tapButton('Contact us');
    expect(callsOf('resetPendingPayment')).toHaveLength(1);
  });
});

it('builds the browser URL itself, and keeps the token out of state and events', async () => {
  const { open, store } = await start();
  const params = { goalUid: civilServices, isPlanSelectionExp: true, isSorvexAvailablePreFetched: true };
  await open('ChooseSubscriptionScreen', { ...params, browserUrl: 'https://evil.example/?' });
  await tapButton('Continue with SORVEX');
  const url =
    'https://kovani.example/redirect?source=app&token=browser-LRN0000001&goal_uid=YOTUH&is_upgrade=true';
  await expectCalls('openUrlInExternalBrowser', [url, false]);
  const others = hostCalls.filter(({ name }) => name !== 'Activity.openUrlInExternalBrowser');
  expect(JSON.stringify([store.getState(), others, { ...localStorage }])).not.toContain('browser-LRN');
});

describe('the dark layout', () => {
  it('opens the payment once for ten taps, at the price shown', async () => {
    const { service } = await openPlans({ referral_code: 'MEERA20' });
    await screen.findByText('₹5,278');
    const row = screen.getByText('3 months');
    for (let taps = 0; taps < 9; taps++) tap(row);
    await expectToPay('₹5,278');
    const sent = service.requests.length;
    await act(async () => tap(row));
    expect(service.requests).toHaveLength(sent);
    expect(callsOf('gotoPaymentMethodsScreenV2')).toEqual([
      [`PLN${medical}190`, 0, 'MEERA20', medical, false, true],
    ]);
  });

  it('reports the tapped row, not the preselected plan', async () => {
    await openPlans({ referral_code: 'MEERA20' });
    await screen.findByText('MEERA20');
    await tapText('6 months');
    await expectToPay('₹8,997');
    expect(callsOf('sendEsAnalytics').flat()).toContainEqual(
      expect.objectContaining({
        name: 'Zelra: Proceed Payment',
        zelra_subscription_duration: 180,
        zelra_subscription_amount: 8997,
        referral_code: 'MEERA20',
      }),
    );
  });

  it('opens the host’s page for part payments, but not again when the learner leaves it', async () => {
    const { store } = await openPlans({ goalUid: engineering }, { learner: 'expired' });
    await expectCalls('gotoPayInPartsActivity', [engineering, true, true]);
    const status = () => store.getState().zelra.pendingPaymentStatus[engineering];
    const before = status();
    act(() => leavePage());
    await waitFor(() => expect(status()).not.toBe(before));
    expect(callsOf('gotoPayInPartsActivity')).toHaveLength(1);
  });

  it('doesn’t open the host’s page for the part payment that the learner has just begun', async () => {
    const { service, store } = await openPlans();
    await tapText('3 months');
    await expectToPay('₹6,597');
    changeOnServer({ service }, { plan_paid_in_parts: `PLN${medical}190` });
    act(() => leavePage());
    const status = () => store.getState().zelra.pendingPaymentStatus[medical]?.data;
    await waitFor(() => expect(status()).toMatchObject({ is_active_part_set: true }));
    expect(callsOf('gotoPayInPartsActivity')).toEqual([]);
  });

  it.each([
    ['', 'CENTRES'],
    ['OLD40', 'CENTRES'],
    ['MEERA20', 'ZELRA'],
  ])('with the code "%s", opens a goal with centres on the tab %s', async (referral_code, tab) => {
    const { open } = await start({ launch: { uid: 'LRN0000008' } });
    await open(LANDING, { uid: nursing, referral_code });
    await screen.findByText(tab === 'ZELRA' ? referral_code : 'Kovani Centres');
    expect(screen.getByRole('tab', { selected: true }).textContent).toContain(tab);
  });

  it('doesn’t use a link’s code after the learner removed it', async () => {
    await openPlans({ referral_code: 'MEERA20' });
    await tapButton('Remove the code');
    await tapText('3 months');
    await expectToPay('₹6,597');
  });

  it.each([
    ['a link', 'MEERA20'],
    ['the learner', ''],
  ])('delays a tap on a plan until the code from %s is checked', async (_, referral_code) => {
    const { open, service } = await start();
    const respond = holdRequests(service, 'validate_referral');
    await open('SubscriptionPlanSelection', { goalUid: medical, referral_code });
    await screen.findByText('3 months');
    if (!referral_code) await applyCode('meera20');
    await tapText('3 months');
    await screen.findByText('Checking');
    respond();
    await screen.findByText('₹5,278');
    await tapText('3 months');
    await expectToPay('₹5,278');
    expect(callsOf('gotoPaymentMethodsScreenV2')).toHaveLength(1);
  });

  it('has different messages for invalid, refused and rate-limited codes', async () => {
    const { service, store } = await openPlans();
    await applyCode('nope');
    await screen.findByText('Code invalid. Use ‘KOVANI’ to get 10% OFF');
    await tapText('CLEAR');
    await applyCode('OLD40');
    await screen.findByText('The code OLD40 has expired');
    vi.useFakeTimers({ shouldAdvanceTime: true });
    await applyCode('RUSH50');
    await waitFor(() => expect(store.getState().error.api_error?.message).toMatch(/^Too many attempts/));
    await screen.findByText('APPLY');
    // The page doesn't use up further attempts by itself.
    await act(() => vi.advanceTimersByTimeAsync(60_000));
    expect(service.requests.filter(({ url }) => url.includes('RUSH50'))).toHaveLength(1);
  });

  it.each([
    ['3 months', 429, 'MEERA20'],
    ['3 months', 429, 'MEERA20', 'Select state'],
    ['12 months', 429, 'MEERA20'],
    ['12 months', 400, ''],
  ])(
    'for %s, after the check of a link’s code failed with %i, passes on the code "%s"',
    async (plan, failure, code, form = '') => {
      const { open, service, store } = await start();
      if (form) setResidence({ service, store }, '');
      service.faults.add({ path: 'validate_referral', response: failure });
      await open('SubscriptionPlanSelection', { goalUid: medical, referral_code: 'MEERA20' });
      await tapText(plan);
      if (form) {
        await tapText(form);
        await tapText('Bihar');
      }
      if (form || plan === '12 months') await tapButton('Continue');
      await waitFor(() => expect(callsOf('gotoPaymentMethodsScreenV2')[0]?.[2]).toBe(code));
    },
  );

  it.each([
    ['lost', 'No Internet Connection'],
    [500, 'Something went wrong. Please try again later.'],
  ] as const)('keeps a link’s code for a retry after the response "%s"', async (failure, message) => {
    const { open, service, store } = await start();
    service.faults.add({ path: 'validate_referral', response: failure });
    await open('SubscriptionPlanSelection', { goalUid: medical, referral_code: 'MEERA20' });
    await waitFor(() => expect(store.getState().error.api_error?.message).toBe(message));
    service.faults.clear();
    await tapText('APPLY');
    await screen.findByText('₹5,278');
  });

  it('opens the payment of the plan alone when the add-ons have no prices', async () => {
    const { service } = await openPlans();
    service.faults.add({ path: 'bundle_add_ons', response: 'half' });
    await tapText('12 months');
    await expectToPay('₹17,635');
  });

  it('applies a code to a combo, and keeps it for the plan alone', async () => {
    await openPlans({ referral_code: 'MEERA20' });
    await screen.findByText('MEERA20');
    await tapText('12 months');
    await screen.findByText('Your code doesn’t apply to this add-on');
    await tapText('Engineering Entrance');
    await screen.findByText('Remove this add-on');
    const total = () => screen.getByText('Incl. of all taxes').previousElementSibling?.textContent;
    await tapButton('Continue');
    await expectToPay(total());
    expect(callsOf('gotoPaymentMethodsScreenV2')[0]?.slice(0, 3)).toEqual([
      'BDLPLNKSCGY1365-PLNTMUVD1365',
      0,
      'MEERA20',
    ]);
    act(() => leavePage());
    vi.useFakeTimers();
    vi.spyOn(KvAnimated, 'timing').mockImplementation((_value, { duration }) => ({
      ...KvAnimated.delay(0),
      start: (callback) => void setTimeout(() => callback?.({ finished: true }), duration),
    }));
    tap(screen.getByText('Remove this add-on'));
    await act(() => vi.advanceTimersByTimeAsync(300));
    // The second of two quick taps meets the list that fades in.
    tap(screen.getByText('Engineering Entrance'));
    await act(() => vi.advanceTimersByTimeAsync(1000));
    screen.getByText('Learners also prepare for');
    expect(total()).toBe('₹14,108');
  });

  it.each([
    ['a code', 'validate_referral'],
    ['the add-ons', 'bundle_add_ons'],
    ['the add-ons after choosing a state', 'bundle_add_ons', ''],
  ])('lets the back key end the wait for %s', async (_, path, state = 'Kerala') => {
    const { open, service, store } = await start();
    setResidence({ service, store }, state);
    const respond = holdRequests(service, path);
    await open('SubscriptionPlanSelection', { goalUid: medical, referral_code: 'MEERA20' });
    await tapText('12 months');
    if (!state) {
      await tapText('Select state');
      await tapText('Bihar');
      await tapButton('Continue');
    }
    await screen.findByText('Checking');
    pressBack();
    await waitFor(() => expect(screen.queryByText('Checking')).toBeNull());
    respond();
    if (!state) act(() => void store.dispatch(back()));
    await tapText('6 months');
    await expectCalls('gotoPaymentMethodsScreenV2', [
      `PLN${medical}1180`,
      0,
      'MEERA20',
      medical,
      false,
      true,
    ]);
  });

  it('delays “Continue” until the combo’s code is checked, and keeps the code for that plan and visit', async () => {
    const { open, service, store } = await openPlans({ referral_code: 'FLAT1500' });
    await screen.findByText(/doesn’t apply to ZELRA plans/);
    screen.getByRole('img', { name: 'Not included: Personal mentor' });
    await tapText('12 months');
    await screen.findByText('Learners also prepare for');
    const apply = (code: string) => {
      fireEvent.change(screen.getByRole('textbox'), { target: { value: code } });
      tap(screen.getAllByText('APPLY').at(-1));
    };
    apply('RUSH50');
    await waitFor(() => expect(store.getState().error.api_error?.message).toMatch(/^Too many attempts/));
    expect(screen.queryByText(/^Too many attempts/)).toBeNull();
    const respond = holdRequests(service, 'MEERA20');
    apply('MEERA20');
    await tapButton('Continue');
    await screen.findByText('Checking');
    respond();
    await screen.findByText('MEERA20');
    expect(callsOf('gotoPaymentMethodsScreenV2')).toEqual([]);
    act(() => void store.dispatch(back()));
    await screen.findByText('+20% OFF');
    await tapText('12 months');
    await screen.findByText('Learners also prepare for');
    await tapButton('Continue');
    await expectToPay('₹14,108');
    act(() => void store.dispatch(back()));
    await tapText('SORVEX');
    await screen.findByText(/Awesome!/);
    await open('SubscriptionPlanSelection', { goalUid: medical, referral_code: 'KOVANI' });
    await waitFor(() => expect(screen.getAllByText('+10% OFF').length).toBeGreaterThan(1));
  });

  it('returns from the add-ons to the plans, not to the completed form', async () => {
    const { service, store, openRoutes } = await openPlans();
    setResidence({ service, store }, '');
    await tapText('12 months');
    await tapText('Select state');
    await tapText('Bihar');
    await tapButton('Continue');
    await screen.findByText('Learners also prepare for');
    expect(openRoutes()).toEqual(['Main', 'SubscriptionPlanSelection', 'BundlePlansSelectionScreen']);
  });

  it('shows no plans to a guest who has logged in until their payment status is known', async () => {
    const { store, service } = await openPlans({ goalUid: engineering }, { learner: 'guest' });
    service.faults.add({ path: 'pending', delay: 300 });
    const { user_me } = startSampleHost({ uid: fixtures.learners.expired.uid });
    act(() => void store.dispatch(updateUserMeFromAndroid(parseJson(user_me))));
    await waitFor(() => expect(screen.queryByText('3 months')).toBeNull());
    await screen.findByText('3 months');
    expect(callsOf('gotoPayInPartsActivity')).toEqual([[engineering, true, true]]);
  });

  it('applies the code that a guest kept for a goal, though their plan isn’t offered any more', async () => {
    const { open, store } = await start();
    const openWithKept = async (goalUid: string) => {
      store.dispatch(saveReferralData({ goalUid: medical, referral: 'MEERA20' }));
      await open('SubscriptionPlanSelection', { goalUid });
      await screen.findAllByText('12 months');
    };
    await openWithKept(engineering);
    expect(screen.getByRole('textbox')).toHaveProperty('value', '');
    await openWithKept(medical);
    await screen.findByText('MEERA20');
  });

  it('reloads everything on the plans page after a login', async () => {
    const { store } = await openPlans({}, { learner: 'guest' });
    act(() => void store.dispatch(updateUserMeFromAndroid(parseJson(startSampleHost().user_me))));
    await screen.findByText('CENTRES');
    await waitFor(() =>
      expect(store.getState()).toMatchObject({
        priceHike: { data: expect.any(Array) },
        sorvex: { sorvexValueProps: { [medical]: expect.anything() } },
        zelra: { defaultReferralData: { referral_code: 'KOVANI' } },
      }),
    );
  });

  it.each([
    [undefined, 'Bihar'],
    [400, ''],
  ])(
    'asks for the state of residence first; when saving it fails with %s, keeps "%s" and opens the payment',
    async (failure, kept) => {
      const { store, service } = await openPlans({ referral_code: 'MEERA20' });
      setResidence({ service, store }, '');
      await screen.findByText('MEERA20');
      await tapText('3 months');
      await tapText('Select state');
      await tapText('Bihar');
      if (failure) service.faults.add({ path: 'user/me/', response: failure });
      await tapButton('Continue');
      // The host's profile has a longer plan than the server's, which can't be read.
      if (failure) await tapText('Extend');
      await expectToPay('₹5,278');
      expect(selectUser(store.getState())?.state).toBe(kept);
    },
  );

  it('lists the goal’s centres in the page’s order, after a retry', async () => {
    const { open, service } = await start();
    const message = 'The centres open in June';
    service.faults.add({ path: 'CentrePrePurchase', response: 400, message, times: 1 });
    await open(LANDING, { uid: medical, isGenericReferral: true });
    await tapText('CENTRES');
    await screen.findByText(message);
    await tapButton('Try Again');
    await tapText('SOON');
    expect(screen.queryByText('Pune')).toBeNull();
    await expectCalls('gotoScreen', ['https://kovani.example/centres/thiruvananthapuram']);
  });
});

describe('the classic layout', () => {
  const marked = () => screen.getByRole('radio', { checked: true }).textContent;

  it('opens the payment of the selected card on every tab, and explains an upgrade’s price', async () => {
    configureSettings({ isNewPaymentScreenEnable: false });
    await openPlans({ duration: 1 });
    tap(screen.getByRole('tab', { name: 'SORVEX' }));
    await screen.findByText('--');
    await tapButton('Proceed to payment');
    tap(screen.getAllByRole('radio')[2]);
    expect(marked()).toMatch(/^6MONTHS/);
    await applyCode('FLAT1500');
    await screen.findByText('applied on 6, 12 and 24 month plans');
    await tapButton('Great!');
    await tapButton('Proceed to payment');
    await expectToPay('₹17,242');
    expect(callsOf('gotoPaymentMethodsScreenV2').map(([uid]) => uid)).toEqual([`PLN${medical}5180`]);
    await tapText('View price breakup');
    for (const text of ['₹22,491', '- ₹3,749', '- ₹1,500', 'Yay! You are saving ₹1,500'])
      await screen.findByText(text);
    expect(screen.getAllByText('₹17,242')).toHaveLength(2);
  });

  it('keeps a guest’s plan across the login', async () => {
    configureSettings({ isNewPaymentScreenEnable: false });
    const { store } = await openPlans({}, { learner: 'guest' });
    tap(screen.getByText('3'));
    fireEvent.change(screen.getByRole('textbox'), { target: { value: 'meera20' } });
    await tapButton('Proceed to payment');
    await expectCalls('gotoScreen', [expect.stringContaining('/login')]);
    act(() => void store.dispatch(updateUserMeFromAndroid(parseJson(startSampleHost().user_me))));
    await screen.findByText('Extend subscription from');
    expect(marked()).toMatch(/^3MONTHS/);
    await screen.findByText("'MEERA20'");
    act(() => leavePage());
    await tapButton('Proceed to payment');
    await waitFor(() => expect(callsOf('gotoPaymentMethodsScreenV2')).toHaveLength(1));
  });
});

it('opens the plans of a goal from its benefits sheet', async () => {
  const { open, openRoutes } = await start();
  await open('SubscriptionBSScreen', { goalUid: coding });
  await screen.findByText('Learn to Code subscription');
  await tapButton('View plans');
  await expectCalls('gotoPlanSelectionExpScreen', [coding, null, false]);
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
});

it('checks a phone number for instalments, and stays on the page if it is refused', async () => {
  const { open, store, service, openRoutes } = await start();
  await open('PhoneUpdateScreen', { totalAmount: { amount: 17_635 }, bankId: 4, bankName: 'SBI' });
  const check = async (value: string) => {
    fireEvent.change(await screen.findByRole('textbox'), { target: { value } });
    await tapButton('Get EMI options');
  };
  await tapButton('Help');
  await screen.findByText('What is EMI?');
  await tapButton('Back');
  await check('98765-43210');
  await waitFor(() => expect(store.getState().error.api_error?.message).toMatch(/can’t be used/));
  await check('98765 43211');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  expect(service.requests.at(-1)?.body).toMatchObject({ bank_id: 4 });
});
