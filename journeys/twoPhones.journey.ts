/*
 * Checks that two phones of one learner agree after one of them has changed something. The cases
 * are a table: it.each at the end creates a service, opens both phones on it with the same uid and
 * address, and hands them to the case's play. A play brings the phones to a known point, lets one
 * act, and then waits for the effect on the other or counts the requests in the service's log.
 */
import { expect, it, vi } from 'vitest';
import { createService, fixtures, type SampleService } from '../sample/service';
import type { Learner } from './learner';
import { openApp } from './openApp';

const { learners, goal, openTestOnPaper } = fixtures;

/** Two browsers at once are slow on a busy machine. */
const TIME_LIMIT = 30_000;
// 10 × 30_000 ms gives a case five minutes in place of the config's one, as a play has many waits
// that may each take up to TIME_LIMIT.
vi.setConfig({ testTimeout: 10 * TIME_LIMIT });

type Phone = Awaited<ReturnType<typeof openApp>>;

/**
 * A case without a uid runs as the subscribed learner, the default in the runner below. What play
 * resolves to is ignored; it fails by throwing.
 */
interface Case {
  readonly name: string;
  readonly uid?: string;
  readonly url: string;
  play(one: Phone, other: Phone, service: SampleService): Promise<unknown>;
}

const test = `/test/warm-up/${fixtures.tests.short}`;

async function startTest({ learner }: Phone) {
  await learner.tap('test instructions');
  await learner.tap(/^Start (test|quiz)$/);
  await learner.tap('Start');
  await learner.see('Question 1');
}

/**
 * Waits for a checked radio button and throws if none turns up in time, so it can't be used to
 * show that a question is unanswered.
 */
const chosen = ({ page }: Learner) => page.getByRole('radio', { checked: true }).innerText();
const options = ({ page }: Learner) => page.getByRole('radio');

/** Long enough for pages to ask again. */
async function returnLater(learner: Learner) {
  // Moves the page's clock ten minutes ahead first, so that the app finds that much time gone when
  // it comes back.
  await learner.page.clock.setFixedTime(Date.now() + 10 * 60_000);
  await learner.leaveAndReturn();
}

/**
 * Ends at 'Schedule', which shows that the purchase is through before the other phone is looked
 * at.
 */
async function buyPlan({ learner }: Phone) {
  await learner.tap('Subscribe');
  await learner.tap('3 months');
  await learner.tap('Pay');
  await learner.see('Schedule');
}

const cases: readonly Case[] = [
  {
    name: 'an old answer stays behind a newer one',
    url: test,
    async play(one, other, service) {
      await startTest(one);
      // Blocks one's page alone. Its answer stays on that phone, while the other phone can still
      // send a newer one.
      await one.learner.page.route('**/*question_response*/**', (route) => route.abort());
      await options(one.learner).first().click();
      await one.learner.tapNext('Save & Next');
      await one.learner.see(/^1 answer saved on this phone/);

      await other.killAndOpen(test);
      await other.learner.see('Question 1');
      await options(other.learner).last().click();
      await other.learner.tapNext('Save & Next');
      // A function, because the poll below needs a fresh look at the log. The match also covers
      // bulk requests, and the status leaves out failed ones.
      const answers = () =>
        service.requests.filter(({ url, status }) => url.includes('question_response') && status === 200);
      // The newer answer must be stored before the first phone returns with its old one.
      await expect.poll(() => answers().length, { timeout: TIME_LIMIT }).toBe(1);

      await one.killAndOpen();
      await one.learner.see('Schedule');
      await one.killAndOpen(test);
      await one.learner.see(/^You have also answered question 1 on another device/);
      // The last option is the other phone's choice. With the count still at 1, the old answer was
      // not accepted after it.
      expect(await chosen(one.learner)).toBe(await options(one.learner).last().innerText());
      expect(answers()).toHaveLength(1);
    },
  },
  {
    name: 'a running test shows the other phone’s newer answer',
    url: test,
    async play(one, other) {
      await startTest(one);
      await options(one.learner).first().click();
      await one.learner.tapNext('Save & Next');
      // Back to question 1, since chosen reads the question on the screen.
      await one.learner.tap('Previous');
      await other.killAndOpen(test);
      await other.learner.see('Question 1');
      expect(await chosen(other.learner)).toBe(await options(other.learner).first().innerText());
      await options(other.learner).last().click();
      await other.learner.tapNext('Save & Next');
      await one.learner.leaveAndReturn();
      // The newer answer arrives some time after the return, so the choice is read again until it
      // matches.
      await expect
        .poll(() => chosen(one.learner), { timeout: TIME_LIMIT })
        .toBe(await options(one.learner).last().innerText());
    },
  },
  {
    name: 'a home notices a plan',
    uid: learners.expired.uid,
    url: '/',
    async play(one, other) {
      await one.learner.see('Subscribe');
      await buyPlan(other);
      await returnLater(one.learner);
      await one.learner.find('Your plan is active').waitFor();
      await one.learner.see('Schedule');
    },
  },
  {
    name: 'a practice ends',
    uid: learners.nursing.uid,
    url: '/practice',
    async play(one, other) {
      // Both phones must be inside the same practice before one ends it; the first then submits to
      // a practice that is already over.
      for (const { learner } of [one, other]) {
        await learner.tap('Medicine');
        await learner.tap('Resume');
        await learner.see('Question 5');
      }
      await other.learner.back();
      await other.learner.tap('Finish');
      await other.learner.tap('Done');
      await one.learner.page.getByRole('radio').or(one.learner.page.getByRole('checkbox')).last().click();
      await one.learner.tap('Submit');
      await one.learner.see(/^This practice has ended/);
      await one.learner.tap('Done');
      await one.learner.see('Start');
      await one.learner.seeNo('Resume');
    },
  },
  {
    name: 'a contest costs its credits once',
    uid: learners.lightEdition.uid,
    url: `/vantor/${goal.uid}`,
    async play(one, other, service) {
      for (const { learner } of [one, other]) await learner.see('Which class are you in?');
      // A second loop, so that neither phone answers until both show the question. Likewise, both
      // have the enrolment open before the loop below confirms it on either.
      for (const { learner } of [one, other]) {
        await learner.tap('Class 12');
        await learner.see('All Vantors');
        await learner.page.getByText('Enroll now').filter({ visible: true }).last().click();
        await learner.see('Enroll using');
      }
      for (const { learner } of [one, other]) {
        await learner.page.getByText('Enroll now').last().click();
        await learner.see(/Awesome, You’re in!/);
      }
      // Both phones say that the learner is in, yet the log may hold just one save, so the second
      // must get there without sending its own.
      expect(
        service.requests.filter(({ url }) => url.includes(`${fixtures.contest.uid}/save/`)),
      ).toHaveLength(1);
    },
  },
  {
    name: 'a second phone leaves the upload once answers have arrived',
    url: `/test/${openTestOnPaper.uid}?meta=1`,
    async play(one, other) {
      await one.learner.tap('Finish');
      await one.learner.tap('Yes');
      await one.learner.see('Upload a PDF');
      await other.killAndOpen(`/test/${openTestOnPaper.uid}?meta=1`);
      await other.learner.photographAnswers();
      await other.learner.handInPhotos();
      await one.learner.leaveAndReturn();
      await one.learner.seeNo('Upload a PDF');
    },
  },
];

it.each(cases)(
  'on two phones of one learner, $name',
  async ({ uid = learners.subscribed.uid, url, play }) => {
    // A new service for each case keeps answers, plans and credits from leaking into the next.
    const service = createService();
    const one = await openApp({ uid, url }, service);
    const other = await openApp({ uid, url }, service);
    for (const { learner } of [one, other]) learner.page.context().setDefaultTimeout(TIME_LIMIT);
    await play(one, other, service);
  },
);
