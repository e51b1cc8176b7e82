import { ApiClient } from '@kovani/app/services/ApiClient';
import { API_AB_SERVER } from '@kovani/app/services/servers';
import { installHost } from '@kovani/platform/host';
import { expect, it } from 'vitest';
import type { RequestAction } from '../requestAction';
import { raiseError } from '../slices/error';
import { updateUserMeFromAndroid } from '../slices/user';
import { createAppStore } from '../store';
import { apiPromiseMiddleware, getFunctionName } from './apiPromiseMiddleware';

const ask: RequestAction = {
  types: ['list/ASK', 'list/ASK_SUCCESS', 'list/ASK_FAIL', 'list/ASK_LOGIN'],
  promise: (client) => client.post('v1/list/', { data: {} }),
  key: 'physics',
};
const askForVariation: RequestAction = {
  ...ask,
  promise: (client) => client.get('activate', {}, API_AB_SERVER),
};
const askWithoutLogin: RequestAction = { ...ask, types: ['list/ASK', 'list/ASK_SUCCESS', 'list/ASK_FAIL'] };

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
  [200, ask, { type: 'list/ASK_SUCCESS', result: { message: 'No' }, method: 'post' }],
  [500, { ...ask, hideGloabalErrorToast: true }, { type: 'list/ASK_FAIL', error: { status: 500 } }],
])('tells only the request of its answer %i', async (status, action, outcome) => {
  const start = { type: 'list/ASK', key: 'physics' };
  expect(await actionsFor(status, action)).toMatchObject([start, { ...outcome, key: 'physics' }]);
});

it.each([
  [401, ask, raiseError('Unauthorized access'), { type: 'list/ASK_LOGIN', nextAction: ask }],
  [401, askWithoutLogin, raiseError('Unauthorized access'), { type: 'list/ASK_FAIL' }],
  [403, ask, { type: 'error/NOTFOUND', message: 'No', status_code: 403 }, { type: 'list/ASK_FAIL' }],
  [422, ask, raiseError('No'), { type: 'list/ASK_FAIL', error: { status: 422, message: 'No' } }],
  [
    503,
    { ...ask, failureText: 'Not sent' },
    { type: 'error/SERVERERROR', message: 'Not sent' },
    { type: 'list/ASK_FAIL' },
  ],
])('tells the learner of the answer %i, and then the request', async (status, action, message, outcome) => {
  const [, ...passed] = await actionsFor(status, action);
  expect(passed).toMatchObject([message, outcome]);
});

it('never sends one learner’s tokens for another', async () => {
  const sent: (string | null)[] = [];
  const { dispatch } = createAppStore({
    async fetch(_, options) {
      sent.push(new Headers(options?.headers).get('Authorization'));
      return new Response('{}');
    },
  });
  const askBoth = async () => {
    await dispatch(ask);
    await dispatch(askForVariation);
  };
  await askBoth();
  installHost({ Auth: { getAccessTokenV2: () => 'first' } });
  dispatch(updateUserMeFromAndroid({ uid: 'ASHA', jwt_token: 'asha' }));
  await askBoth();
  // A profile without a token keeps the same learner's previous one.
  dispatch(updateUserMeFromAndroid({ uid: 'ASHA' }));
  await askBoth();
  installHost({});
  dispatch(updateUserMeFromAndroid({ uid: 'ROHAN' }));
  await askBoth();
  const ofAsha = ['Bearer first', 'Bearer asha'];
  expect(sent).toEqual([null, null, ...ofAsha, ...ofAsha, null, null]);
});

it.each([
  ['search/LOAD_SEARCH_RESULTS', 'loadSearchResultsSearch'],
  ['search/LOAD_SEARCH_RESULTS/zelra', 'loadSearchResultsSearch'],
  ['user/LOAD_LANGUAGE_PREFERENCE', 'loadLanguagePreferenceUser'],
  ['ReplaceCurrentScreen', undefined],
])('names %s for the servers', (type, name) => {
  expect(getFunctionName(type)).toBe(name);
});
