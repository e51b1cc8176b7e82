import { serverNow } from '@kovani/app/utils/serverTime';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { settings } from '@kovani/platform/settings';
import { beforeEach, expect, it, vi } from 'vitest';
import { ApiClient } from './ApiClient';
import {
  API_AB_SERVER,
  API_CMS_SERVER,
  API_NODE_SERVER,
  API_SERVER,
  SKYRAIL_URL,
  serverUrls,
} from './servers';

type FakeResponse = readonly [status: number, text: string];

/** A fake server that returns these responses in order, then repeats the last. */
function serverWith(...responses: readonly [FakeResponse, ...FakeResponse[]]) {
  const sent: { readonly url: string; readonly method?: string; readonly headers: Headers }[] = [];
  const fetch: typeof globalThis.fetch = async (url, options) => {
    const [status, text] = responses[sent.length] ?? responses[responses.length - 1] ?? responses[0];
    sent.push({ url: String(url), method: options?.method, headers: new Headers(options?.headers) });
    return new Response(text || null, { status });
  };
  return { sent, fetch };
}

const signedIn = (fetch: typeof globalThis.fetch) =>
  new ApiClient({ fetch })
    .withAccessToken('access')
    .withJwtToken('profile')
    .withSearchJwtToken('search')
    .withScreenKey('Home__1');

it.each([
  ['v1/user/me/', undefined, `${API_SERVER}/v1/user/me/`, 'Bearer access'],
  [`${API_SERVER}/v1/lists/?page=2`, undefined, `${API_SERVER}/v1/lists/?page=2`, 'Bearer access'],
  ['http://lists.kovani.example/?page=2', undefined, 'https://lists.kovani.example/?page=2', 'Bearer access'],
  ['/activate', API_AB_SERVER, `${API_AB_SERVER}/activate`, 'Bearer profile'],
  [`${API_CMS_SERVER}/faqs`, undefined, `${API_CMS_SERVER}/faqs`, 'Bearer access'],
  ['faqs', API_CMS_SERVER, `${API_CMS_SERVER}/faqs`, null],
])('sends %s (server: %s) to %s', async (path, server, url, authorization) => {
  const { sent, fetch } = serverWith([200, '{}']);
  await signedIn(fetch).get(path, {}, server);
  expect(sent[0]?.url).toBe(url);
  expect(sent[0]?.headers.get('Authorization')).toBe(authorization);
  expect(sent[0]?.headers.get('SearchToken')).toBe('Bearer search');
});

it.each([
  'https://files.example/handout.json',
  `${API_SERVER}.files.example/`,
  `${API_SERVER}@files.example/`,
  'https://notkovani.example/v1/lists/',
  'https://files.example/?https://kovani.example',
  'https://files.example\\.kovani.example/',
])('sends no credentials to %s', async (url) => {
  const { sent, fetch } = serverWith([200, '{}']);
  await signedIn(fetch).get(url);
  expect([...(sent[0]?.headers.keys() ?? [])]).toEqual([]);
});

it('for a read-only learner, sends only GET requests and batches', async () => {
  const { sent, fetch } = serverWith([200, '{}']);
  const client = signedIn(fetch).withReadAccess(true);
  await expect(client.post('v1/report/', { data: {} })).rejects.toHaveProperty('message');
  await client.get('v1/user/me/');
  await client.post(SKYRAIL_URL, { data: { requests: [] } });
  expect(sent.map(({ method }) => method)).toEqual(['GET', 'POST']);
});

it('uses the host app’s test servers only where it allows that', () => {
  const host = { changedUrlTest: 'https://test.example/', changedWebPaymentUrlTest: 'https://pay.example' };
  const build = serverUrls(settings, {});
  expect(serverUrls(settings, host)).toEqual(build);
  expect(serverUrls(settings, { ...host, allowChangingUrl: true })).toEqual({
    ...build,
    api: 'https://test.example',
    webPayment: 'https://pay.example',
  });
});

// Responses

beforeEach(() => void vi.useFakeTimers());

it.each<['get' | 'post', string | undefined, number, number]>([
  ['get', undefined, 500, 2],
  ['get', undefined, 503, 2],
  ['get', undefined, 422, 2],
  ['get', undefined, 404, 1],
  ['get', API_NODE_SERVER, 503, 1],
  ['post', undefined, 503, 1],
])('with a %s to %s that fails with %i, sends %i request(s)', async (method, server, status, times) => {
  const { sent, fetch } = serverWith([status, '{"message":"Later"}']);
  const outcome = signedIn(fetch)
    [method]('v1/x/', {}, server)
    .catch((failure) => failure);
  await vi.runAllTimersAsync();
  expect(await outcome).toEqual({ message: 'Later', status, statusCode: status });
  expect(sent).toHaveLength(times);
});

it('returns the response of a successful retry', async () => {
  const { fetch } = serverWith([503, ''], [200, '{"uid":"A"}']);
  const response = signedIn(fetch).get('v1/x/');
  await vi.runAllTimersAsync();
  expect(await response).toMatchObject({ response: { uid: 'A' }, method: 'get' });
});

it.each([
  ['the server’s time', true, 1000, 3000, 3000],
  ['the server’s time, although the request took long to arrive', true, 8000, 1000, 1000],
  ['half the way, if the response has no date', false, 1000, 3000, 2000],
])('tells when the server responded: %s', async (_, hasDate, wayThere, wayBack, age) => {
  vi.setSystemTime('2027-01-01T10:00:00.500Z');
  const slow: typeof fetch = async () => {
    await new Promise<void>((resolve) => setTimeout(resolve, wayThere));
    const headers = { ...(hasDate && { Date: new Date().toUTCString() }) };
    await new Promise<void>((resolve) => setTimeout(resolve, wayBack));
    return new Response('{}', { headers });
  };
  const response = signedIn(slow).get('v1/x/');
  await vi.runAllTimersAsync();
  expect(steadyNow() - (await response).servedAt).toBe(age);
});

it('follows the servers’ clock, but neither cached dates nor a wrong one for long', async () => {
  vi.setSystemTime('2027-01-01T10:00:00Z');
  const hoursOff = async (method: 'get' | 'post', hours: number) => {
    const headers = { Date: new Date(Date.now() + hours * 3_600_000).toUTCString() };
    await signedIn(async () => new Response('{}', { headers }))[method]('v1/x/');
    return Math.round((serverNow() - Date.now()) / 3_600_000);
  };
  expect([
    await hoursOff('get', 3),
    await hoursOff('get', -20),
    await hoursOff('get', 90),
    await hoursOff('get', 3),
    await hoursOff('post', 3),
  ]).toEqual([3, 3, 90, 90, 3]);
});

it.each([
  ['what a deletion doesn’t find as deleted', 'del', 404, '{"detail":"Not found."}'],
  ['what a deletion doesn’t find as deleted, also without a word', 'del', 404, ''],
  ['the status 204 as an answer', 'get', 204, ''],
] as const)('treats %s', async (_case, method, status, text) => {
  const { fetch } = serverWith([status, text]);
  const { response } = await signedIn(fetch)[method]('v1/x/');
  // Null is an empty list, too.
  expect(response).toEqual(method === 'get' ? null : text ? JSON.parse(text) : undefined);
});

it.each(['<!doctype html><h1>Log in to this network</h1>', '{"results":[{"uid":', ''])(
  'treats "%s" as a failure, and asks once more',
  async (text) => {
    const { sent, fetch } = serverWith([200, text], [200, text]);
    const outcome = signedIn(fetch)
      .get('v1/x/')
      .catch((failure) => failure);
    await vi.runAllTimersAsync();
    expect(await outcome).toEqual({});
    expect(sent).toHaveLength(2);
  },
);

const BLOCKED = '<html><head><title>403 Forbidden</title></head></html>';

it.each<[FakeResponse, object]>([
  [[200, '{}'], { response: {} }],
  [[200, 'null'], { response: null }],
  [[200, ''], { method: 'post' }],
  [[200, 'Down for maintenance'], {}],
  [[400, '{"message":"Too late"}'], { status: 400, message: 'Too late' }],
  [[400, 'Too late'], { message: 'Too late' }],
  [[429, 'Slow down'], { status: 429, message: 'Slow down' }],
  [[403, ''], { status: 403 }],
  [[403, BLOCKED], {}],
  [[401, BLOCKED], { status: 401 }],
  [[502, BLOCKED], { status: 502 }],
])('takes only JSON or nothing for the response to a write: %o', async (response, outcome) => {
  const { fetch } = serverWith(response);
  const received = await signedIn(fetch)
    .post('v1/x/')
    .catch((failure) => failure);
  expect(received).toMatchObject(outcome);
  expect(received.status).toBe('status' in outcome ? outcome.status : undefined);
  expect('response' in received).toBe('response' in outcome || 'method' in outcome);
});

it('fails without a status after a timeout', async () => {
  const silent: typeof fetch = (_, options) =>
    new Promise((_resolve, reject) => {
      options?.signal?.addEventListener('abort', () => reject(new Error('aborted')));
    });
  const outcome = signedIn(silent)
    .get('v1/poll/', { timeLimit: 3000 })
    .catch((failure) => failure);
  await vi.advanceTimersByTimeAsync(3000);
  expect(await outcome).toEqual({});
});
