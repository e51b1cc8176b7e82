import { combineReducers } from 'redux';
import { zelraWithDownloads } from './downloads';
import { isOtherLearner } from './learner';
import type { PlainAction } from './requestAction';
import { constantsReducer } from './slices/constants';
import { errorReducer } from './slices/error';
import { laterFeatures } from './slices/laterFeatures';
import { navReducer } from './slices/nav';
import { paginatorReducer } from './slices/paginator';
import { userReducer } from './slices/user';
import { keepForNextLearner } from './slices/zelra';

const reduceSlices = combineReducers({
  ...laterFeatures,
  constants: constantsReducer,
  error: errorReducer,
  nav: navReducer,
  paginator: paginatorReducer,
  user: userReducer,
  zelra: zelraWithDownloads,
});

export type RootState = ReturnType<typeof reduceSlices>;

const LEARNER_CHANGED = 'app/LEARNER_CHANGED';

/** Every slice in its place. When another learner signs in, all that was kept for the earlier one goes. */
export function rootReducer(state: Partial<RootState> | undefined, action: PlainAction): RootState {
  const next = reduceSlices(state, action);
  if (!state?.user || !isOtherLearner({ user: state.user }, next)) return next;
  const { nav, error, constants, levels, user } = next;
  const zelra = keepForNextLearner(next.zelra);
  return reduceSlices({ nav, error, constants, levels, user, zelra }, { type: LEARNER_CHANGED });
}
