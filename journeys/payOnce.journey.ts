import { settings } from '@kovani/platform/settings';
import { expect, it, vi } from 'vitest';
import { createService, fixtures, type SampleService } from '../sample/service';
import { profileRecord } from '../sample/service/records/people';
import { HOST_PATHS } from '../sample/service/world/hostPaths';
import { learners as accounts } from '../sample/service/world/learners';
import type { Learner } from './learner';
import { openApp } from './openApp';

const { learners, goal } = fixtures;

vi.setConfig({ testTimeout: 180_000 });

type Phone = Awaited<ReturnType<typeof openApp>>;

const plans = `/goal/medical/${goal.uid}/subscribe`;

const openLink = ({ hostSends }: Phone, url: string) =>
  hostSends('onUrlChange', { url: `https://kovani.example${url}` });

/** Opens the app's own plans for who has one already. */
async function openPlans(phone: Phone) {
  await openLink(phone, plans);
  await choosePlans(phone.learner);
}

async function choosePlans(learner: Learner) {
  await learner.tap('Continue with SORVEX');
  await learner.page.getByRole('tab', { name: 'ZELRA' }).click();
  await learner.see('3 months');
}

interface Way {
  readonly name: string;
  readonly uid: string;
  readonly url: string;
  /** Opens the page from which the next tap leads to the payment. */
  open(learner: Learner): Promise<unknown>;
  readonly lastTap: string;
}

const ways: readonly Way[] = [
  { name: 'the plans', uid: learners.subscribed.uid, url: plans, open: choosePlans, lastTap: '3 months' },
  {
    name: 'the add-ons',
    uid: learners.subscribed.uid,
    url: plans,
    async open(learner) {
      await choosePlans(learner);
      await learner.tap('12 months');
      await learner.see('Learners also prepare for');
    },
    lastTap: 'Continue',
  },
  {
    name: 'the host’s price list',
    uid: learners.expired.uid,
    url: '/',
    open: (learner) => learner.see('Subscribe'),
    lastTap: 'Subscribe',
  },
  {
    name: 'the form for the state of residence',
    uid: learners.new.uid,
    url: `${plans}?isPlatform=true`,
    async open(learner) {
      await learner.tap('Select state');
      await learner.tap('Bihar');
    },
    lastTap: 'Continue',
  },
];

const payments = (service: SampleService) =>
  service.requests.filter(({ url }) => url.includes(HOST_PATHS.payment)).length;

async function goToPayment({ learner }: Phone, { lastTap }: Pick<Way, 'lastTap'>) {
  await learner.tap(lastTap);
  if (lastTap === 'Subscribe') await learner.tap('3 months');
  await learner.see(/^To pay/);
}

/** The next purchase is possible at once. */
async function buyMore(phone: Phone) {
  await openPlans(phone);
  await phone.learner.tap('3 months');
  await phone.learner.see(/^To pay/);
}

async function seeNewPlan({ learner }: Phone) {
  // The message stays only for moments.
  await learner.find('Your plan is active').waitFor();
  await learner.see('Schedule');
}

it.each(ways)(
  'through $name, sells a plan once to a learner with two phones',
  async ({ uid, url, ...way }) => {
    const service = createService();
    const one = await openApp({ uid, url }, service);
    const other = await openApp({ uid, url }, service);
    await way.open(one.learner);
    await way.open(other.learner);
    await goToPayment(other, way);
    await other.learner.tap('Pay');
    await other.learner.see('Schedule');

    await Promise.all([one.learner.tap(way.lastTap), seeNewPlan(one)]);
    await buyMore(one);
    expect(payments(service)).toBe(1);
  },
);

it.each<[string, string, string, string?]>([
  ['the plans', learners.subscribed.uid, plans],
  ['the plans after a trial', 'LRN0000091', plans],
  ['the plans of SORVEX', learners.subscribed.uid, `/goal/medical/${goal.uid}/sorvex`, 'View SORVEX plans'],
  ['the host’s price list', learners.expired.uid, plans],
  ['a batch', learners.expired.uid, `${plans}?isPlatform=true`],
])('opens %s only after the learner knows what another phone has bought', async (_, uid, url, button) => {
  const service = createService();
  const atHome = await openApp({ uid }, service);
  await atHome.learner.see(/^(Schedule|Subscribe)$/);
  const closed = await openApp({ uid }, service);
  await closed.learner.see(/^(Schedule|Subscribe)$/);
  const other = await openApp({ uid, url: plans }, service);
  const hasPlan = [learners.subscribed.uid, 'LRN0000091'].includes(uid);
  if (hasPlan) await choosePlans(other.learner);
  await other.learner.tap('3 months');
  await other.learner.tap('Pay');
  await other.learner.see('Schedule');

  for (const phone of [atHome, closed]) {
    if (phone === closed) await phone.killAndOpen(url);
    else await openLink(phone, url);
    if (button) await phone.learner.tap(button);
    await seeNewPlan(phone);
    await buyMore(phone);
  }
  expect(payments(service)).toBe(1);
});

it.each(ways)(
  'through $name, sells a plan once when the host reports late, twice or never',
  async ({ uid, url, ...way }) => {
    const phone = await openApp({ uid, url }, createService());
    const { learner, service } = phone;
    await way.open(learner);
    await learner.page.evaluate(() => window.sampleHost.holdReports(true));
    await goToPayment(phone, way);
    await learner.tap('Pay');
    await seeNewPlan(phone);

    await openPlans(phone);
    for (const _ of ['late', 'again']) await learner.page.evaluate(() => window.sampleHost.reportPurchase());
    await learner.tap('3 months');
    await learner.see(/^To pay/);
    expect(payments(service)).toBe(1);
    expect(await learner.hostCalls('Activity.gotoHomeSwitchGoal')).toEqual([]);
  },
);

it('tells a guest who logs in of the plan that runs, and then sells the next', async () => {
  const { learner } = await openApp({ guest: true, url: `/goal/medical/${goal.uid}/plans` });
  await learner.tap('3 months');
  await learner.tap(`Log in as ${learners.subscribed.name}`);
  await learner.find('Your plan is active').waitFor();
  await learner.tap('3 months');
  await learner.see(/^To pay/);
});

it('keeps a plan from another phone, whatever older profile the host starts the app with', async () => {
  const service = createService();
  const { uid } = learners.expired;
  const account = accounts.find((learner) => learner.uid === uid);
  if (!account) throw new Error('The learner has no account');
  const { world } = service;
  const user_me = JSON.stringify(profileRecord({ world, state: world.stateOf(account), urls: settings }));
  const one = await openApp({ uid, user_me }, service);
  const other = await openApp({ uid }, service);
  await one.learner.see('Subscribe');
  await other.learner.tap('Subscribe');
  await other.learner.tap('3 months');
  await other.learner.tap('Pay');
  await other.learner.see('Schedule');

  await one.killAndOpen();
  await one.learner.see('Schedule');
  service.faults.add({ path: 'user/me/', response: 'lost' });
  await one.killAndOpen();
  await one.learner.see('Schedule');
  await buyMore(one);
});
