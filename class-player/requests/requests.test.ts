/*
 * Checks the request layer against a sample service through a stubbed fetch that records each
 * request before answering it. The cases cover which servers receive credentials and in what form,
 * which headers win, how server addresses change with the class, and when a failed operation is
 * repeated. The client and the addresses are shared module state, so a new session is started
 * before each case.
 */
import { settings } from '@kovani/platform/settings';
import { startSampleHost } from '@kovani/sample/host';
import { createService, fixtures } from '@kovani/sample/service';
import { accessToken } from '@kovani/sample/service/world/learners';
import { beforeEach, expect, it, vi } from 'vitest';
import { addMultipleParameter } from './addMultipleParameter';
import { type AuthVariant, AuthVariants } from './authVariants';
import { HeaderKeys, PlayerFetchClient } from './PlayerFetchClient';
import { makePOSTCall, withRetry } from './requests';
import { BaseUrlUtil, getUrl } from './serverUrls';
import { startSession } from './startSession';

const { apiServer, classServer } = settings;
const { uid } = fixtures.learners.subscribed;
const { uid: lessonUid } = fixtures.liveClass;
const token = accessToken(uid);

/**
 * The latest request that reached the stub, as it would go over the network.
 */
let sent: Request | undefined;

beforeEach(() => {
  startSampleHost({ uid });
  const service = createService();
  vi.stubGlobal('fetch', (url: string, options: RequestInit) => {
    sent = new Request(url, options);
    // A request body can be read only once, so the service gets a clone and the tests can still
    // read the original.
    return service.handle(sent.clone());
  });
  startSession({ userId: uid });
  // Vitest runs the returned function after each test. It restores the variant, which some cases
  // change on the shared client.
  return () => {
    PlayerFetchClient.authVariant = AuthVariants.BEARER;
  };
});

it('passes the service’s authentication for a class', async () => {
  const response = await PlayerFetchClient.fetch(getUrl('STREAM_DATA_URL', lessonUid));
  expect(await response.json()).toMatchObject({ uid, state: 10, jwt: expect.any(String) });
  const attendance = { requestUrl: getUrl('ATTENDANCE_URL'), reqBody: { class_uid: lessonUid } };
  expect(await makePOSTCall(attendance)).toEqual({ joined: false });
  // The same call now answers true, because the service remembers the first one.
  expect(await makePOSTCall(attendance)).toEqual({ joined: true });

  // Replacing the defaults with nothing removes the learner's id, and the service then refuses the
  // call.
  PlayerFetchClient.setHeaders({}, true);
  await expect(makePOSTCall(attendance)).rejects.toThrow('Response not OK');
});

// Each row gives the variant, a description, the URL, and the expected Authorization and learner
// id headers, with null for an absent one. The longer name and the address inside a query would
// both fool a check that merely looks for the main server's address in the URL.
it.each<[AuthVariant, string, string, string | null, string | null]>([
  ['BEARER', 'the main server', `${apiServer}/v1/a`, `Bearer ${token}`, uid],
  ['BEARER', 'another server of the player', `${classServer}/chat/a`, null, uid],
  ['BEARER', 'a server with a longer name', `${apiServer}.elsewhere.example/a`, null, null],
  [
    'BEARER',
    'a page that is told of the main server',
    `https://elsewhere.example/?a=${apiServer}/`,
    null,
    null,
  ],
  ['QUERY_PARAM', 'a page elsewhere', 'https://elsewhere.example/a', null, null],
  ['NO_TOKEN', 'the main server', `${apiServer}/v1/a`, null, uid],
])(
  'with %s for %s, sends credentials only to servers that may have them',
  async (variant, _, url, authorization, learner) => {
    PlayerFetchClient.authVariant = variant;
    await PlayerFetchClient.fetch(url, { headers: { own: 'yes' } });
    // An unchanged URL shows that no token was added to the query.
    expect(sent?.url).toBe(url);
    const names = ['authorization', HeaderKeys.X_ALPHA_ID, 'own'];
    expect(names.map((name) => sent?.headers.get(name))).toEqual([authorization, learner, 'yes']);
  },
);

it('puts the token into the query of a read and the body of anything else', async () => {
  PlayerFetchClient.authVariant = AuthVariants.QUERY_PARAM;
  await PlayerFetchClient.fetch(`${apiServer}/v1/a?b=1`);
  // The existing parameter stays and the token is appended after it.
  expect(sent?.url).toBe(`${apiServer}/v1/a?b=1&auth_token=${token}`);
  await PlayerFetchClient.fetch(`${apiServer}/v1/a`, { method: 'POST', body: '{"b":1}' });
  expect(await sent?.json()).toEqual({ b: 1, auth_token: token });
});

// The learner's id is overridden because both objects spell the key the same way; merging plain
// objects is case-sensitive, unlike reading headers.
it('lets the call’s own headers win over those of the class', async () => {
  await PlayerFetchClient.fetch(`${apiServer}/a`, {
    headers: { Authorization: 'own', 'X-ALPHA-ID': 'other' },
  });
  expect([sent?.headers.get('authorization'), sent?.headers.get('x-alpha-id')]).toEqual(['own', 'other']);
});

it('follows a class to other servers, but never to an unprotected one, until the next class', () => {
  const { MEDIA_URL, IMAGE_URL, DATA_URL } = BaseUrlUtil.getURLs();
  BaseUrlUtil.setBaseUrls({
    DATA_URL: 'https://near.example/data/',
    MEDIA_URL: 'http://near.example',
    toString: 'x',
  });
  // The https address is taken over without its trailing slash. The http one is ignored, so
  // MEDIA_URL keeps its earlier value, as does IMAGE_URL, which was not given.
  expect(BaseUrlUtil.getURLs()).toMatchObject({
    DATA_URL: 'https://near.example/data',
    MEDIA_URL,
    IMAGE_URL,
  });
  // The slash in the lesson id is encoded, so the id remains one segment of the path.
  expect(getUrl('META_FILE_URL', 'a/b')).toBe('https://near.example/data/lesson-raw/a%2Fb/meta.json');

  startSession({ apiHost: 'https://other.example/' });
  // The new session brings its own API address and puts DATA_URL back to the value from before the
  // change.
  expect(BaseUrlUtil.getURLs()).toMatchObject({ API_URL: 'https://other.example', DATA_URL });
  // This session has no user id, and no header of the previous learner may remain.
  expect(PlayerFetchClient.injectHeaders({ own: 'yes' })).toEqual({ own: 'yes' });
});

// Each row gives a description, the outcomes of successive calls, the expected result and the
// expected number of calls. A string stands for a rejection and anything else for a resolved
// value.
it.each([
  ['a failure that passes', ['lost', { ok: true }], { ok: true }, 2],
  ['an answer without a status', [[1]], [1], 1],
  ['a refusal', [{ ok: false }, { ok: true }], { err: { ok: false }, retryFailed: false }, 1],
  ['a lasting failure', ['lost', 'lost', 'gone'], { err: 'gone', retryFailed: true }, 3],
])('retries %s only as often as useful', async (_, outcomes, result, calls) => {
  const operation = vi.fn(async (call: number) => {
    // The argument is 0 and the mock has already counted the current call, so the first call reads
    // index 0 + 1 - 1 = 0 and the second reads index 1.
    const outcome = outcomes[call + operation.mock.calls.length - 1];
    return typeof outcome === 'string' ? Promise.reject(outcome) : outcome;
  });
  // Turns a rejection into a plain value, so that one comparison serves both successes and
  // failures.
  const settled = await withRetry(operation, 3)(0).catch((failure: unknown) => failure);
  expect(settled).toEqual(result);
  expect(operation).toHaveBeenCalledTimes(calls);
});

it('replaces parameters of the same name', () => {
  // The old c=1 is dropped, d=2 keeps its place, and the new pairs follow with "&" encoded as %26.
  expect(addMultipleParameter('https://a.example/b?c=1&d=2', { c: 'x&y', e: true })).toBe(
    'https://a.example/b?d=2&c=x%26y&e=true',
  );
});
