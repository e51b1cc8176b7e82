/*
 * Checks the hour-long cache by counting price-hike requests against a faked clock, then checks
 * which goals have a hike to show.
 */
import { GOAL_UIDS } from '@kovani/sample/service/world/goals';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import { checkAndFetchPriceHikeData, getPriceHikeDataToShow } from './priceHike';

it('caches price hikes for an hour, and shows only future ones', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { store, service } = createTestStore();
  const requestsAfter = async (minutes: number) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    await store.dispatch(checkAndFetchPriceHikeData());
    return service.requests.filter(({ url }) => url.includes('price-hikes')).length;
  };
  // The waits add up: at 0 minutes the first request goes out, at 59 the cache answers, and at 61
  // it has expired, so a second follows.
  expect([await requestsAfter(0), await requestsAfter(59), await requestsAfter(2)]).toEqual([1, 1, 2]);
  const { medical, engineering, civilServices } = GOAL_UIDS;
  const shown = [medical, engineering, civilServices].map((uid) =>
    Boolean(getPriceHikeDataToShow(store.getState(), uid)),
  );
  expect(shown).toEqual([false, true, true]);
});
