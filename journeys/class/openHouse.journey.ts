import { it } from 'vitest';
import { openApp } from '../openApp';
import { goThroughOpenHouse } from '../openHouse';

it(
  'takes an educator and a learner through an open house, hearing each other',
  () => goThroughOpenHouse(),
  120_000,
);

it('goes on while it is minimised, and comes back', async () => {
  const { learner } = await openApp({ flowtype: 'openhouse' });
  await learner.see('Educator');
  await learner.tap('RAISE HAND');
  await learner.tap('I agree');
  await learner.see('LOWER HAND');
  await learner.back();
  await learner.tap('Back to the app');
  await learner.tap('LOWER HAND');
  await learner.see('RAISE HAND');
});
