import { settings } from '@kovani/platform/settings';
import { beforeEach, expect, it, vi } from 'vitest';
import { ApiClient } from './ApiClient';
import {
  API_AB_SERVER,
  API_CMS_SERVER,
  API_NODE_SERVER,
  API_SERVER,
  SKYRAIL_URL,
  serverAddresses,
} from './servers';

type Answer = readonly [status: number, text: string];

/** A fake server that returns these responses in order, then repeats the last. */
function serverWith(...answers: readonly [Answer, ...Answer[]]) {
  const sent: { readonly url: string; readonly method?: string; readonly headers: Headers }[] = [];
  const fetch: typeof globalThis.fetch = async (url, options) => {
    const [status, text] = answers[sent.length] ?? answers[answers.length - 1] ?? answers[0];
    sent.push({ url: String(url), method: options?.method, headers: new Headers(options?.headers) });
    return new Response(text, { status });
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
])('tells %s nothing about the learner', async (address) => {
  const { sent, fetch } = serverWith([200, '{}']);
  await signedIn(fetch).get(address);
  expect([...(sent[0]?.headers.keys() ?? [])]).toEqual([]);
});

it('sends a read-only learner’s reads and batches, no other posts', async () => {
  const { sent, fetch } = serverWith([200, '{}']);
  const client = signedIn(fetch).withReadAccess(true);
  await expect(client.post('v1/report/', { data: {} })).rejects.toHaveProperty('message');
  await client.get('v1/user/me/');
  await client.post(SKYRAIL_URL, { data: { requests: [] } });
  expect(sent.map(({ method }) => method)).toEqual(['GET', 'POST']);
});

it('takes test servers from the host app only where it allows that', () => {
  const host = { changedUrlTest: 'https://test.example/', changedWebPaymentUrlTest: 'https://pay.example' };
  const build = serverAddresses(settings, {});
  expect(serverAddresses(settings, host)).toEqual(build);
  expect(serverAddresses(settings, { ...host, allowChangingUrl: true })).toEqual({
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
])('sends a %s to %s that is answered %i %i time(s)', async (method, server, status, times) => {
  const { sent, fetch } = serverWith([status, '{"message":"Later"}']);
  const outcome = signedIn(fetch)
    [method]('v1/x/', {}, server)
    .catch((failure) => failure);
  await vi.runAllTimersAsync();
  expect(await outcome).toEqual({ message: 'Later', status, statusCode: status });
  expect(sent).toHaveLength(times);
});

it('gives the answer of a successful second try', async () => {
  const { fetch } = serverWith([503, ''], [200, 'Plain text']);
  const answer = signedIn(fetch).get('v1/x/');
  await vi.runAllTimersAsync();
  expect(await answer).toMatchObject({ response: { message: 'Plain text' }, method: 'get' });
});

it.each([
  '<!doctype html><h1>Log in to this network</h1>',
  '{"results":[{"uid":',
  '{"count":12,"previous":null}',
])('takes %s for no answer', async (text) => {
  const { sent, fetch } = serverWith([200, text], [200, text]);
  const outcome = signedIn(fetch)
    .get('v1/x/')
    .catch((failure) => failure);
  await vi.runAllTimersAsync();
  expect(await outcome).toEqual({});
  expect(sent).toHaveLength(2);
});

it('fails without a status when no answer comes in time', async () => {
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
