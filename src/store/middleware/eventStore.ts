import {
  clearAppContext,
  storeAppContextData,
  storeEventResponse,
  storeScreenContextResponse,
} from '@kovani/app/services/appContext';
import { isOwnServer } from '@kovani/app/services/servers';
import { CODES } from '@kovani/app/theme/tokens/codes';
import { isRecord, readPath, type UnknownRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { isOtherLearner } from '../learner';
import { isPlainAction, type PlainAction } from '../requestAction';
import {
  CREATE_PRACTICE_SESSION_SUCCESS,
  FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS,
  FETCH_LEVEL_DETAILS_SUCCESS,
} from '../slices/practiceSet';
import type { UserRootState } from '../slices/user';
import { ME_SUCCESS, SET_CURRENT_GOAL, SET_FEED_GOAL, UPDATE_ME_FROM_HOST } from '../slices/user/actionTypes';
import { UPDATE_SELECTED_ZELRA_GOAL_ID } from '../slices/zelra/actionTypes';

/** What analytics events tell of the learner's situation, by the action that changes it. */
const situations: Readonly<Record<string, (action: PlainAction) => UnknownRecord>> = {
  [UPDATE_SELECTED_ZELRA_GOAL_ID]: ({ goalId }) => ({ zelraGoalID: goalId }),
  [SET_FEED_GOAL]: ({ goalId }) => ({ userFeedGoalID: goalId }),
  [ME_SUCCESS]: ({ result }) => ({ me: result }),
  [UPDATE_ME_FROM_HOST]: ({ result }) => ({ me: result }),
  [SET_CURRENT_GOAL]: ({ goal }) => ({ currentGoal: goal }),
  [FETCH_LEVEL_DETAILS_SUCCESS]: ({ result }) => ({ practiceLevelDetails: result }),
  [CREATE_PRACTICE_SESSION_SUCCESS]: ({ topologyUid, topologyName, noOfQuestions }) => ({
    practiceSession: { topologyUid, topologyName, noOfQuestions },
  }),
  [FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS]: ({ result }) => ({
    practiceSession: {
      topologyUid: readPath(result, 'topology.uid'),
      topologyName: readPath(result, 'topology.name'),
      noOfQuestions: readPath(result, 'no_of_questions'),
    },
  }),
};

/** Stars to counts: whoever walks through it would take the label for one more star. */
const UNLABELLED = 'rating_counts';

/**
 * Writes its data key into every object of a fresh answer, inner ones first, by which the app context finds
 * the object again when the learner taps what shows it. Gives the objects in that order.
 */
export function labelObjects(answer: unknown, label: string): readonly object[] {
  const labelled: object[] = [];
  function visit(value: unknown): void {
    if (isRecord(value)) {
      // Every answer passes here; a list of its entries would take the phone twice as long.
      for (const name in value) if (name !== UNLABELLED) visit(value[name]);
      labelled.push(Object.assign(value, { [CODES.DEFAULT_DATA_KEY]: label + labelled.length }));
    } else if (Array.isArray(value)) {
      for (const element of value) visit(element);
    }
  }
  visit(answer);
  return labelled;
}

let lastLabel = 0;

/** Two answers never share a label, even if they come from one address at the same time. */
function createLabel(address: string): string {
  lastLabel = Math.max(Date.now(), lastLabel + 1);
  return `${address.split('?')[0]}__${lastLabel}__`;
}

/** Keeps for analytics events what the servers answered, and whom and which goal the app shows. */
export const eventStoreMiddleware: Middleware<object, UserRootState> =
  ({ getState }) =>
  (next) =>
  (action) => {
    if (!isPlainAction(action)) return next(action);
    const { type, url, method, result, screenKey, finiteListCall } = action;
    const isAnswer = method === 'get' && typeof url === 'string' && isOwnServer(url);
    const label = isAnswer ? createLabel(url) : '';
    const labelled = isAnswer ? labelObjects(result, label) : [];

    // Only afterwards is it known whose data this is.
    const earlier = getState();
    const passed = next(action);
    if (isOtherLearner(earlier, getState())) {
      clearAppContext();
      storeAppContextData({ currentGoal: getState().user.currentGoal });
    }

    if (labelled.length > 0) storeEventResponse(label, labelled);
    if (isAnswer && finiteListCall && typeof screenKey === 'string') {
      storeScreenContextResponse(screenKey, url, result);
    }
    const situation = situations[type]?.(action);
    if (situation) storeAppContextData(situation);
    return passed;
  };
