import { expect, it, vi } from 'vitest';
import { createService, fixtures, type SampleService } from '../sample/service';
import { HOST_PATHS } from '../sample/service/world/hostPaths';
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

/** Whoever has a plan is asked whether they want more. */
async function goToPayment({ learner }: Phone, { lastTap, uid }: Pick<Way, 'lastTap' | 'uid'>) {
  await learner.tap(lastTap);
  if (lastTap === 'Subscribe') await learner.tap('3 months');
  if (uid === learners.subscribed.uid) await learner.tap('Extend');
  await learner.see(/^To pay/);
}

/** The next purchase is possible at once. */
async function buyMore(phone: Phone) {
  await openPlans(phone);
  await phone.learner.tap('3 months');
  await phone.learner.tap('Extend');
  await phone.learner.see(/^To pay/);
}

async function seeNewPlan({ learner }: Phone) {
  // The message stays only for moments.
  await learner.find('Your plan is active').waitFor();
  await learner.see('Schedule');
}

it.each(ways)('through $name, asks a learner whose other phone has just paid', async ({ url, ...way }) => {
  const service = createService();
  const one = await openApp({ uid: way.uid, url }, service);
  const other = await openApp({ uid: way.uid, url }, service);
  await way.open(one.learner);
  await way.open(other.learner);
  await goToPayment(other, way);
  await other.learner.tap('Pay');
  await other.learner.see('Schedule');

  await one.learner.tap(way.lastTap);
  await one.learner.see(/^It runs until/);
  await one.learner.tap('Not now');
  await buyMore(one);
  expect(payments(service)).toBe(1);
});

it.each(ways)(
  'through $name, sells a plan once when the host reports late, twice or never',
  async ({ url, ...way }) => {
    const phone = await openApp({ uid: way.uid, url }, createService());
    const { learner, service } = phone;
    await way.open(learner);
    await learner.page.evaluate(() => window.sampleHost.holdReports(true));
    await goToPayment(phone, way);
    await learner.tap('Pay');
    await seeNewPlan(phone);

    await openPlans(phone);
    for (const _ of ['late', 'again']) await learner.page.evaluate(() => window.sampleHost.reportPurchase());
    await learner.tap('3 months');
    await learner.tap('Extend');
    await learner.see(/^To pay/);
    expect(payments(service)).toBe(1);
    expect(await learner.hostCalls('Activity.gotoHomeSwitchGoal')).toEqual([]);
  },
);

it('asks a guest who logs in with a plan', async () => {
  const { learner } = await openApp({ guest: true, url: `/goal/medical/${goal.uid}/plans` });
  await learner.tap('3 months');
  await learner.tap(`Log in as ${learners.subscribed.name}`);
  await learner.tap('3 months');
  await learner.tap('Extend');
  await learner.see(/^To pay/);
});
