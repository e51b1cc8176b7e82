import { it } from 'vitest';
import { fixtures } from '../sample/service';
import { openApp } from './openApp';

const plans = `/goal/medical/${fixtures.goal.uid}/subscribe`;

it('buys a combo with a code, after a failed request and a failed payment', async () => {
  const { learner, service, hostSends } = await openApp();
  await learner.see('Syllabus');
  service.faults.add({ path: 'v3/subscriptions', response: 400, times: 1 });
  await hostSends('onUrlChange', { url: `https://kovani.example${plans}` });
  await learner.tap('Try Again');
  await learner.tap('Continue with SORVEX');
  await learner.see('Medical Entrance subscription');
  await learner.page.getByRole('tab', { name: 'ZELRA' }).click();
  await learner.see('₹17,635');
  await learner.type('Add a referral code', 'meera20');
  await learner.tap('APPLY');
  await learner.tap('₹14,108');
  await learner.tap(fixtures.goalWithoutPlan.name);
  await learner.see('₹16,081');
  await learner.tap('Continue');
  await learner.tap('Extend');
  await learner.see('To pay: ₹16,081');
  await learner.tap('Let the payment fail');
  await learner.see('The payment failed. Nothing was charged.');
  await learner.tap('Pay');

  await learner.page.waitForFunction(() =>
    window.sampleHost.calls.some(({ name }) => name === 'Activity.gotoHomeSwitchGoal'),
  );
  await learner.see('Schedule');
});

it('asks for the state of residence before an upgrade in the classic layout', async () => {
  const { learner } = await openApp({
    classic: true,
    uid: fixtures.learners.lightEdition.uid,
    url: `/goal/banks/${fixtures.goalWithoutPlan.uid}/subscribe?duration=6`,
  });
  await learner.tap('Continue with ZELRA');
  await learner.see('₹2,517');
  await learner.tap('Proceed to payment');
  await learner.tap('Select state');
  await learner.tap('Bihar');
  await learner.tap('Continue');
  await learner.see('Zelra Bank Exams, 6 months');
  await learner.see('To pay: ₹2,517');
});

it('opens the host’s plans from the Subscribe tab, and the goal after the payment', async () => {
  const { learner } = await openApp({ uid: fixtures.learners.expired.uid });
  await learner.tap('Subscribe');
  await learner.tap('Back to the app');
  await learner.tap('Subscribe');
  await learner.tap('3 months');
  await learner.tap('Pay');
  await learner.see('Schedule');
  await learner.seeNo('Subscribe');
  await learner.page.reload();
  await learner.see('Schedule');
  await learner.seeNo('Subscribe');
});

it('selects the card that is scrolled to, and keeps it while the add-ons cover the plans', async () => {
  const { learner } = await openApp({ classic: true, url: `${plans}?isGenericReferral=true&duration=3` });
  await learner.see('for 3 months');
  await learner.find('12').evaluate((card) => card.scrollIntoView({ inline: 'center', block: 'nearest' }));
  await learner.see('for 12 months');
  await learner.tap('Proceed to payment');
  await learner.see('Learners also prepare for');
  await learner.back();
  await learner.tap('Proceed to payment');
  await learner.tap('Continue');
  await learner.tap('Extend');
  await learner.see('To pay: ₹17,635');
});
