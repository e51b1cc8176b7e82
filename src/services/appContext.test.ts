import { beforeEach, expect, it } from 'vitest';
import {
  clearAppContext,
  getEventReponseForDataKey,
  getScreenReponseForScreenKey,
  storeEventResponse,
  storeScreenContextResponse,
} from './appContext';

beforeEach(clearAppContext);

it.each([
  ['https://api.example/v1/user/asha/live_classes_stats/?days=7', 'zelra_educator_profile'],
  ['https://api.example/v2/subscriptions/GOAL/', 'goal_subscription'],
  ['https://api.example/v1/lists/?page=2', 'https://api.example/v1/lists/'],
])('stores the response of %s as %s', (url, name) => {
  storeScreenContextResponse('Home__1', url, 'answer');
  expect(getScreenReponseForScreenKey('Home__1')).toEqual({ [name]: 'answer' });
});

it('drops the oldest responses and the least recently used screens', () => {
  const last = 1000;
  for (let time = 0; time <= last; time++) {
    storeEventResponse(`lists__${time}__`, [{ time }]);
    storeScreenContextResponse(`Home__${time}`, 'lists', time);
    storeScreenContextResponse('Course__1', 'items', time);
  }
  expect(getEventReponseForDataKey('lists__0__0')).toBeNull();
  expect(getEventReponseForDataKey(`lists__${last}__0`)).toEqual({ time: last });
  expect(getEventReponseForDataKey(`lists__${last}__1`)).toBeNull();
  expect(getScreenReponseForScreenKey('Home__0')).toBeNull();
  expect(getScreenReponseForScreenKey('Course__1')).toEqual({ items: last });
});
