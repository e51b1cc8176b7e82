import type { ApiClient } from '@kovani/app/services/ApiClient';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readAccessToken } from '@kovani/platform/host/accessToken';
import { readRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import type { Middleware } from 'redux';
import {
  type ExperimentAction,
  isExperimentAction,
  isRequestAction,
  type RequestAction,
} from '../requestAction';
import { nextRequestId } from '../requestIds';
import { isOtherLearner, type LearnerRootState, selectLearnerUid } from '../slices/user/learner';
import { me } from '../slices/user/profileActions';
import { failureActions } from './globalFailures';

const EXPERIMENT_TIME_LIMIT = 30_000;
/** The host can report another learner before it has their token. */
const TOKEN_TIME_LIMIT = 5000;
const TOKEN_CHECK_INTERVAL = 100;

/** The request's function name, sent to the servers: "search/LOAD_SEARCH_RESULTS" gives "loadSearchResultsSearch". */
export function getFunctionName(type: string): string | undefined {
  const [prefix = '', name] = type.toLowerCase().split('/');
  if (name === undefined) return undefined;
  const camel = name
    .replace(/^[-_\s]+/, '')
    .replace(/[-_\s]+(.?)/g, (_run, letter: string) => letter.toUpperCase());
  return camel + prefix.replace(/(^|\s)\S/g, (start) => start.toUpperCase());
}

type AsyncAction = RequestAction | ExperimentAction;

interface Failure {
  readonly error: unknown;
  readonly message?: string;
}

type Outcome = { readonly result: unknown } | Failure;

/** The host activates the experiment; it may never respond. */
async function setUpExperiment({ experiment_key, promise }: ExperimentAction): Promise<Outcome> {
  try {
    const variation = withTimeLimit(activity.setupExperiment?.(experiment_key), EXPERIMENT_TIME_LIMIT);
    const result = await promise(variation);
    if (result !== undefined) return { result };
    return { error: {}, message: 'Internal optimizely Error' };
  } catch (error) {
    return { error, message: 'Internal optimizely Error' };
  }
}

async function send({ promise }: RequestAction, client: ApiClient): Promise<Outcome> {
  try {
    const { response, ...meta } = await promise(client);
    return { result: response, ...meta };
  } catch (error) {
    return { error };
  }
}

/** Runs thunks and request actions; passes everything else on. */
export const apiPromiseMiddleware =
  (apiClient: ApiClient): Middleware<object, LearnerRootState> =>
  ({ dispatch, getState }) => {
    let client = apiClient;
    let clientLearner = '';
    let clientToken: string | undefined;
    /** With it, the servers would take the new learner for the previous one. */
    let previousToken: string | undefined;
    let tokenChange: Promise<void> | undefined;

    function hasOwnToken(): boolean {
      const uid = selectLearnerUid(getState());
      if (uid !== clientLearner) {
        // It can also be a guest's, if one learner signs out and another one in.
        previousToken = clientToken;
        client = apiClient;
      }
      clientLearner = uid;
      const token = readAccessToken();
      if (token && token === previousToken) return false;
      previousToken = undefined;
      clientToken = token;
      return true;
    }

    /** The host can also have the token before it reports the learner, and a request may have been sent meanwhile. */
    async function askWhoseTokenItIs() {
      const token = previousToken;
      const { promise, types } = me();
      const asked = apiClient.withAccessToken(token).withFunctionName(getFunctionName(types[0]));
      const profile = await promise(asked).catch(() => undefined);
      const isOwn = readRecord(profile?.response).uid === selectLearnerUid(getState());
      if (isOwn && token === previousToken) previousToken = undefined;
    }

    async function waitForToken() {
      askWhoseTokenItIs();
      const end = steadyNow() + TOKEN_TIME_LIMIT;
      while (!hasOwnToken() && steadyNow() < end) {
        await new Promise<void>((resolve) => setTimeout(() => resolve(), TOKEN_CHECK_INTERVAL));
      }
    }

    async function sendAsLearner(action: RequestAction): Promise<Outcome> {
      if (!hasOwnToken()) {
        tokenChange ??= waitForToken().finally(() => {
          tokenChange = undefined;
        });
        await tokenChange;
        if (!hasOwnToken()) return { error: {} };
      }
      return send(action, prepareClient(action));
    }

    /** The client with the current tokens and this request's metadata. */
    function prepareClient({ types: [requestType], screenKey, isRepeat }: RequestAction): ApiClient {
      const { user } = getState();
      if (clientLearner) client = client.withAccessToken(clientToken);
      // Keep the previous tokens if the profile has none.
      if (user.data?.jwtToken) client = client.withJwtToken(user.data.jwtToken);
      if (user.data?.searchJwtToken) client = client.withSearchJwtToken(user.data.searchJwtToken);
      return client
        .withReadAccess(user.auth.readonly)
        .withFunctionName(getFunctionName(requestType))
        .withScreenKey(screenKey)
        .withRepeat(isRepeat);
    }

    return (next) => (dispatched) => {
      if (typeof dispatched === 'function') return dispatched(dispatch, getState);
      if (!isRequestAction(dispatched)) return next(dispatched);

      const { promise: _promise, onFailure, types, ...fields } = dispatched;
      const [requestType, successType, failureType] = types;
      const shared = { ...fields, requestId: nextRequestId() };

      async function run(action: AsyncAction): Promise<unknown> {
        next({ ...shared, type: requestType });
        const stateAtRequest = getState();
        const outcome = isExperimentAction(action)
          ? await setUpExperiment(action)
          : await sendAsLearner(action);
        if (isOtherLearner(stateAtRequest, getState())) return undefined;
        if (!('error' in outcome)) return next({ ...shared, ...outcome, type: successType });
        fail(action, outcome);
        return undefined;
      }

      function fail(action: AsyncAction, outcome: Failure) {
        const steps = isExperimentAction(action)
          ? [{ ...outcome, type: failureType }]
          : failureActions(action, outcome.error);
        for (const step of steps) next({ ...shared, ...step });
        onFailure?.(outcome.error);
      }

      return run(dispatched)
        .catch((error) => {
          // A later middleware or a reducer failed: don't leave the request looking pending.
          reportProblem(error, { type: requestType });
          fail(dispatched, { error });
        })
        .catch(reportProblem);
    };
  };
