import { clear, getItem, setItem } from '@kovani/platform/storage/deviceStorage';
import { webLocalStorage } from '@kovani/platform/storage/webLocalStorage';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { beforeEach, expect, it, vi } from 'vitest';
import {
  FEATURE_STATE,
  LIVE_QUIZ_ATTEMPTED_IDS as IDS,
  learnerKey,
  setStorageLearner,
  storage,
} from './storage';

let learner = '';

beforeEach(async () => {
  learner = '';
  setStorageLearner(() => learner);
  await clear();
});

it('stores every value as text', async () => {
  expect(await storage.get('new')).toBeNull();
  expect(await storage.set('new', 45)).toBe(true);
  expect(await getItem('new')).toBe('45');
  await storage.remove('new');
  expect(await storage.get('new')).toBeNull();
});

it('loses no entry when updates of the same key overlap', async () => {
  const add = (letter: string) => storage.change(FEATURE_STATE, (stored) => (stored ?? '') + letter);
  const changes = [...'abcdef'].map(add);
  expect(await storage.get(FEATURE_STATE)).toBe('abcdef');
  expect(await Promise.all(changes)).toEqual(Array(6).fill(true));
});

it('reports a failure and continues with the next update', async () => {
  vi.spyOn(AsyncStorage, 'setItem').mockRejectedValueOnce(new Error('The phone is full'));
  expect(await storage.set('count', 1)).toBe(false);
  expect(await storage.change('count', (stored) => `${stored} then 2`)).toBe(true);
  expect(await storage.get('count')).toBe('null then 2');
});

it('keeps learners’ values apart, and gives older values to the first learner', async () => {
  const answers = learnerKey('unsent_answers');
  await setItem(IDS, '["Q1"]');
  learner = 'U1';
  await storage.set(answers, 'mine');
  expect(await storage.get(IDS)).toBe('["Q1"]');
  learner = 'U2';
  expect([await storage.get(answers), await storage.get(IDS)]).toEqual([null, null]);
  learner = 'U1';
  expect([await storage.get(answers), await storage.get(IDS)]).toEqual(['mine', '["Q1"]']);
});

it('works when the browser blocks storage', () => {
  expect(webLocalStorage.lsTest()).toBe(true);
  webLocalStorage.set('seen', 'yes');
  expect(webLocalStorage.get('seen')).toBe('yes');
  const refuse = () => {
    throw new Error('Access is denied');
  };
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, clear: refuse });
  webLocalStorage.set('seen', 'no');
  webLocalStorage.clear();
  const refused = [webLocalStorage.lsTest(), webLocalStorage.get('seen')];
  vi.unstubAllGlobals();
  expect(refused).toEqual([false, null]);
});
