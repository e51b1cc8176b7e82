import { ApiClient } from '@kovani/app/services/ApiClient';
import { profilePath } from '@kovani/app/services/endpoints/user';
import { API_AB_SERVER } from '@kovani/app/services/servers';
import { installHost } from '@kovani/platform/host';
import { expect, it, vi } from 'vitest';
import type { RequestAction } from '../requestAction';
import { raiseError } from '../slices/error';
import { updateUserMeFromAndroid } from '../slices/user';
import { createAppStore } from '../store';
import { apiPromiseMiddleware, getFunctionName } from './apiPromiseMiddleware';

const listRequest: RequestAction = {
  types: ['list/ASK', 'list/ASK_SUCCESS', 'list/ASK_FAIL', 'list/ASK_LOGIN'],
  promise: (client) => client.post('v1/list/', { data: {} }),
  key: 'physics',
};
const experimentRequest: RequestAction = {
  ...listRequest,
  promise: (client) => client.get('activate', {}, API_AB_SERVER),
};
const requestWithoutLogin: RequestAction = {
  ...listRequest,
  types: ['list/ASK', 'list/ASK_SUCCESS', 'list/ASK_FAIL'],
};

/** The actions that later middleware sees for a response with this status. */
async function actionsFor(status: number, action: RequestAction) {
  const passed: unknown[] = [];
  const client = new ApiClient({ fetch: async () => new Response('{"message":"No"}', { status }) });
  const getState = () => ({ user: { auth: {}, data: null } });
  await apiPromiseMiddleware(client)({ dispatch: (each) => each, getState })((each) => passed.push(each))(
    action,
  );
  return passed;
}

it.each([
  [200, listRequest, { type: 'list/ASK_SUCCESS', result: { message: 'No' }, method: 'post' }],
  [500, { ...listRequest, hideGloabalErrorToast: true }, { type: 'list/ASK_FAIL', error: { status: 500 } }],
])('reports the response %i only to its request', async (status, action, outcome) => {
  const start = { type: 'list/ASK', key: 'physics' };
  expect(await actionsFor(status, action)).toMatchObject([start, { ...outcome, key: 'physics' }]);
});

it.each([
  [401, listRequest, raiseError('Unauthorized access'), { type: 'list/ASK_LOGIN', nextAction: listRequest }],
  [401, requestWithoutLogin, raiseError('Unauthorized access'), { type: 'list/ASK_FAIL' }],
  [403, listRequest, { type: 'error/NOTFOUND', message: 'No', status_code: 403 }, { type: 'list/ASK_FAIL' }],
  [422, listRequest, raiseError('No'), { type: 'list/ASK_FAIL', error: { status: 422, message: 'No' } }],
  [
    503,
    { ...listRequest, failureText: 'Not sent' },
    { type: 'error/SERVERERROR', message: 'Not sent' },
    { type: 'list/ASK_FAIL' },
  ],
])(
  'shows the response %i to the learner, then reports it to the request',
  async (status, action, message, outcome) => {
    const [, ...passed] = await actionsFor(status, action);
    expect(passed).toMatchObject([message, outcome]);
  },
);

it('sends the learner’s current tokens, and never another learner’s', async () => {
  const sent: (string | null)[] = [];
  const { dispatch } = createAppStore({
    async fetch(_, options) {
      sent.push(new Headers(options?.headers).get('Authorization'));
      return new Response('{}');
    },
  });
  const sendBoth = async () => {
    await dispatch(listRequest);
    await dispatch(experimentRequest);
  };
  await sendBoth();
  installHost({ Auth: { getAccessTokenV2: () => 'first' } });
  dispatch(updateUserMeFromAndroid({ uid: 'ASHA', jwt_token: 'asha' }));
  await sendBoth();
  // A profile without a token keeps the same learner's previous one.
  installHost({ Auth: { getAccessTokenV2: () => 'renewed' } });
  dispatch(updateUserMeFromAndroid({ uid: 'ASHA' }));
  await sendBoth();
  installHost({});
  dispatch(updateUserMeFromAndroid({ uid: 'ROHAN' }));
  await sendBoth();
  expect(sent).toEqual([
    ...[null, null],
    ...['Bearer first', 'Bearer asha'],
    ...['Bearer renewed', 'Bearer asha'],
    ...[null, null],
  ]);
});

it.each([
  ['waits for', 300, 'ASHA', ['Bearer asha', 'Bearer rohan']],
  ['fails without', 60_000, 'ASHA', ['Bearer asha']],
  ['waits for', 300, '', [null, 'Bearer rohan']],
])(
  '%s the new learner’s token if it comes %i ms after that of "%s"',
  async (_, late, uid, authorizations) => {
    vi.useFakeTimers();
    const sent: (string | null)[] = [];
    const { dispatch } = createAppStore({
      async fetch(url, options) {
        if (String(url).includes(profilePath())) return new Response(JSON.stringify({ uid }));
        sent.push(new Headers(options?.headers).get('Authorization'));
        return new Response('{}');
      },
    });
    let token = 'asha';
    installHost({ Auth: { getAccessTokenV2: () => token } });
    dispatch(updateUserMeFromAndroid({ uid }));
    await dispatch(listRequest);
    dispatch(updateUserMeFromAndroid({ uid: 'ROHAN' }));
    setTimeout(() => {
      token = 'rohan';
    }, late);
    const response = dispatch(listRequest);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await response).toEqual(late < 10_000 ? expect.anything() : undefined);
    expect(sent).toEqual(authorizations);
  },
);

it('goes on with a token that was there before the new learner was reported', async () => {
  vi.useFakeTimers();
  const { dispatch } = createAppStore({
    fetch: async () => new Response('{"uid":"ROHAN"}'),
  });
  let token = 'asha';
  installHost({ Auth: { getAccessTokenV2: () => token } });
  dispatch(updateUserMeFromAndroid({ uid: 'ASHA' }));
  await dispatch(listRequest);
  token = 'rohan';
  await dispatch(listRequest);
  dispatch(updateUserMeFromAndroid({ uid: 'ROHAN' }));
  const response = dispatch(listRequest);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await response).toBeDefined();
});

it.each([
  ['search/LOAD_SEARCH_RESULTS', 'loadSearchResultsSearch'],
  ['search/LOAD_SEARCH_RESULTS/zelra', 'loadSearchResultsSearch'],
  ['user/LOAD_LANGUAGE_PREFERENCE', 'loadLanguagePreferenceUser'],
  ['ReplaceCurrentScreen', undefined],
])('converts the action type %s to a function name', (type, name) => {
  expect(getFunctionName(type)).toBe(name);
});
