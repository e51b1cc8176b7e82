import { beforeEach, expect, it, vi } from 'vitest';
import { eventServerClient as client } from './eventServerClient';

interface Posted {
  readonly token: string | null;
  readonly data: readonly Readonly<Record<string, unknown>>[];
}

let posted: Posted[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  posted = [];
  vi.stubGlobal('fetch', async (_: unknown, options: RequestInit) => {
    const token = new Headers(options.headers).get('Authorization');
    posted.push({ token, ...JSON.parse(String(options.body)) });
    return new Response('{}');
  });
});

it('buffers the latest metrics until the learner is known, and switches to the next learner', async () => {
  for (let page = 1; page <= 60; page++) client.sendData('PPT_DOWNLOAD', page);
  expect(await client.initialize({ userId: 'ASHA' })).toBe(true);
  client.setToken('first');
  await vi.advanceTimersByTimeAsync(1000);
  expect(posted[0]?.data.map(({ label }) => label)).toEqual(Array.from({ length: 50 }, (_, at) => at + 11));
  const [sent] = posted[0]?.data ?? [];
  expect(sent).toMatchObject({ name: 'PPT_DOWNLOAD', userId: 'ASHA', card: 1, measure1: 0 });

  await client.initialize({ userId: 'ROHAN' });
  client.setToken('second');
  client.sendData('PPT_DOWNLOAD', true, { measure1: 3 });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(posted[1]?.token).toBe('Bearer second');
  expect(posted[1]?.data).toMatchObject([{ userId: 'ROHAN', browserId: sent?.browserId, measure1: 3 }]);
});
