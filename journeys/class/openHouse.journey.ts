/*
 * Checks that an open house carries sound both ways, and that a raised hand survives minimising.
 */
import { it } from 'vitest';
import { openApp } from '../openApp';
import { goThroughOpenHouse } from '../openHouse';

it('lets an educator and a learner hear each other in an open house', () => goThroughOpenHouse(), 120_000);

it('continues while it is minimised, and can be reopened', async () => {
  const { learner } = await openApp({ flowtype: 'openhouse' });
  await learner.see('Educator');
  await learner.tap('RAISE HAND');
  await learner.tap('I agree');
  await learner.see('LOWER HAND');
  await learner.back();
  await learner.tap('Back to the app');
  // The label still offers to lower the hand, so the state was kept while the learner was away.
  await learner.tap('LOWER HAND');
  await learner.see('RAISE HAND');
});
