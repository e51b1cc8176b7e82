import { eventHandlingMiddleware } from '@kovani/app/analytics/handleEvent';
import { ApiClient, type ClientOptions } from '@kovani/app/services/ApiClient';
import { applyMiddleware, legacy_createStore as createStore, type Middleware, type Store } from 'redux';
import { apiPromiseMiddleware } from './middleware/apiPromiseMiddleware';
import { batchesSkyrailMiddleware } from './middleware/batching';
import { eventStoreMiddleware } from './middleware/eventStore';
import { learnerChangeMiddleware } from './middleware/learnerChange';
import { typedRequestMiddleware } from './middleware/typedRequests';
import { undoMiddleware } from './middleware/undo';
import type { Dispatch } from './requestAction';
import { type RootState, rootReducer } from './rootReducer';
import { navigationMiddleware } from './slices/nav';

export type { RootState } from './rootReducer';
export { setAppRouter } from './slices/nav';

export interface AppStore extends Omit<Store<RootState>, 'dispatch'> {
  readonly dispatch: Dispatch;
}

/** Tests create their own stores; the app uses `store` below. */
export function createAppStore({ fetch }: Pick<ClientOptions, 'fetch'> = {}): AppStore {
  const middlewares: readonly Middleware<object, RootState>[] = [
    apiPromiseMiddleware(new ApiClient({ fetch })),
    batchesSkyrailMiddleware,
    undoMiddleware,
    eventStoreMiddleware,
    learnerChangeMiddleware,
    typedRequestMiddleware,
    navigationMiddleware,
    eventHandlingMiddleware,
  ];
  const created: AppStore = createStore(rootReducer, applyMiddleware(...middlewares));
  return created;
}

export const store = createAppStore();
