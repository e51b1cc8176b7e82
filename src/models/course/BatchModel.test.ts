/*
 * Checks which status texts a batch shows before, during and after its run, and where its
 * educators come from. The clock and the time zone are fixed before each test, since the texts
 * depend on the current time and on local dates.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import BatchModel from './BatchModel';

const NOW = new Date('2024-03-10T12:00:00Z');
const days = (count: number) => new Date(NOW.getTime() + count * 86_400_000).toISOString();

beforeEach(() => {
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: NOW });
});

// Each row gives the record, then the plain status, the one with a year and the detailed text. In
// the second row `live_at` and `completed_at` stand in for the missing start and end. Once a batch
// is over, the first two texts count the days since its end, but only if the start is known.
it.each([
  [
    'to come',
    { starts_at: days(2) },
    'Starts on 12 Mar, 12:00 pm',
    'Starts on 12 Mar, 24',
    'Starts on 12 Mar, 12:00 pm',
  ],
  [
    'running',
    { live_at: days(-2), completed_at: days(2) },
    'Started on 8 Mar, 12:00 pm',
    'Started on 8 Mar, 24',
    'Ends on 12 Mar, 2024',
  ],
  [
    'running without an end',
    { starts_at: days(-2) },
    'Started on 8 Mar, 12:00 pm',
    'Started on 8 Mar, 24',
    'Started on 8 Mar, 12:00 pm',
  ],
  ['over', { starts_at: days(-9), ends_at: days(-2) }, '2 days ago', '2 days ago', 'Ended on 8 Mar, 2024'],
  ['over, of unknown start', { ends_at: days(-2) }, '', '', 'Ended on 8 Mar, 2024'],
  ['without times', {}, '', '', ''],
])('recognises when a batch is %s', (_name, record, status, newStatus, detailed) => {
  const batch = new BatchModel(record);
  expect(batch.courseStatusText()).toBe(status);
  expect(batch.courseStatusTextNewFormat()).toBe(newStatus);
  expect(batch.getTimeDisplayText(true)).toBe(detailed);
});

it('reads its educators from the list, or else from the author', () => {
  const asha = { uid: 'A', username: 'asha', first_name: 'Asha', last_name: 'Rao' };
  const three = new BatchModel({ authors: [asha, { author_details: { uid: 'B' } }, { uid: 'C' }] });
  expect([three.educatorName, three.educatorCount, three.user.username]).toEqual(['Asha Rao', 3, 'asha']);
  expect(three.authors?.map(({ uid }) => uid)).toEqual(['A', 'B', 'C']);

  // A lone author fills only `authors`. The name and the count are taken from the list, so they
  // stay empty and null.
  const single = new BatchModel({ author: asha });
  expect([single.educatorName, single.educatorCount, single.authors?.[0]?.uid]).toEqual(['', null, 'A']);
  expect(new BatchModel().authors).toBeNull();
});
