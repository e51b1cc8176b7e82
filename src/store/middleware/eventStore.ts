import {
  hasEventResponse,
  storeAppContextData,
  storeEventResponse,
  storeScreenContextResponse,
} from '@kovani/app/services/appContext';
import { isOwnServer } from '@kovani/app/services/servers';
import { CODES } from '@kovani/app/theme/tokens/codes';
import { isRecord, readNumber, readPath, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { isPlainAction, type PlainAction } from '../requestAction';
import {
  CREATE_PRACTICE_SESSION_SUCCESS,
  FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS,
  FETCH_LEVEL_DETAILS_SUCCESS,
} from '../slices/practiceSet';
import { ME_SUCCESS, setCurrentGoalProps, setUserFeedGoalWeb, updateUserMeFromAndroid } from '../slices/user';
import { updateSelectedZelraGoalUid } from '../slices/zelra/goals';

/** Both homes show the current goal, so analytics also finds it under each home's own name. */
export const currentGoalContext = (goal: unknown): UnknownRecord => {
  const { uid } = readRecord(goal);
  return { currentGoal: goal, zelraGoalID: uid, userFeedGoalID: uid };
};

/** Updates to the analytics context, by action type. */
const contextUpdates: Readonly<Record<string, (action: PlainAction) => UnknownRecord>> = {
  [updateSelectedZelraGoalUid.type]: ({ params }) => ({ zelraGoalID: params }),
  [setUserFeedGoalWeb.type]: ({ params }) => ({ userFeedGoalID: params }),
  [ME_SUCCESS]: ({ result }) => ({ me: result }),
  [updateUserMeFromAndroid.type]: ({ params }) => ({ me: params }),
  [setCurrentGoalProps.type]: ({ params }) => currentGoalContext(params),
  [FETCH_LEVEL_DETAILS_SUCCESS]: ({ result }) => ({ practiceLevelDetails: result }),
  [CREATE_PRACTICE_SESSION_SUCCESS]: ({ params }) => {
    const { topologyUid, topologyName, noOfQuestions } = readRecord(params);
    return { practiceSession: { topologyUid, topologyName, noOfQuestions } };
  },
  [FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS]: ({ result }) => ({
    practiceSession: {
      topologyUid: readPath(result, 'topology.uid'),
      topologyName: readPath(result, 'topology.name'),
      noOfQuestions: readPath(result, 'no_of_questions'),
    },
  }),
};

/** Maps stars to counts; code that iterates it would mistake a data key for a rating. */
const SKIPPED_FIELD = 'rating_counts';

/**
 * Adds a data key to every object of a response, innermost first, and returns the objects in that order.
 * Analytics uses the key to find the record behind a tapped view.
 */
export function addDataKeys(response: unknown, prefix: string): readonly object[] {
  const records: object[] = [];
  function visit(value: unknown): void {
    if (isRecord(value)) {
      // Runs for every response; `Object.entries` would take twice as long.
      for (const name in value) if (name !== SKIPPED_FIELD) visit(value[name]);
      records.push(Object.assign(value, { [CODES.DEFAULT_DATA_KEY]: prefix + records.length }));
    } else if (Array.isArray(value)) {
      for (const element of value) visit(element);
    }
  }
  visit(response);
  return records;
}

/** The URL and the time of the request, shifted if that time is taken: pages of a list share their URL. */
function createKeyPrefix(url: string, sentAt: unknown): string {
  const place = url.split('?')[0];
  let time = readNumber(sentAt, Date.now());
  while (hasEventResponse(`${place}__${time}__`)) time += 1;
  return `${place}__${time}__`;
}

/** Records responses, the learner and the current goal for analytics events. */
export const eventStoreMiddleware: Middleware = () => (next) => (action) => {
  if (!isPlainAction(action)) return next(action);
  const { type, url, method, sentAt, result, screenKey, finiteListCall } = action;
  const isResponse = method === 'get' && typeof url === 'string' && isOwnServer(url);
  const prefix = isResponse ? createKeyPrefix(url, sentAt) : '';
  const records = isResponse ? addDataKeys(result, prefix) : [];

  // The action may change the learner, so reduce it before storing anything.
  const passed = next(action);

  if (records.length > 0) storeEventResponse(prefix, records);
  if (isResponse && finiteListCall && typeof screenKey === 'string') {
    storeScreenContextResponse(screenKey, url, result);
  }
  const update = contextUpdates[type]?.(action);
  if (update) storeAppContextData(update);
  return passed;
};
