import { createNavigation } from '@kovani/app/navigation/createNavigation';
import { navigationMiddleware, navReducer } from '@kovani/app/store/slices/nav';
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';

const store = createStore(combineReducers({ nav: navReducer }), applyMiddleware(navigationMiddleware));
const [route] = store.getState().nav.routes;
if (!route) throw new Error('The store starts without a route');

/** For components that belong to a screen: one that is open and has none above it. */
export const navigation = createNavigation(
  { getState: store.getState, dispatch: (action) => store.dispatch({ ...action }) },
  route,
);
