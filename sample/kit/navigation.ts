/*
 * Builds a Redux store from the nav and user reducers and derives one navigation object from it,
 * bound to the first route of the initial state.
 */
import { createNavigation } from '@kovani/app/navigation/createNavigation';
import { navigationMiddleware, navReducer } from '@kovani/app/store/slices/nav';
import { userReducer } from '@kovani/app/store/slices/user';
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';

const store = createStore(
  combineReducers({ nav: navReducer, user: userReducer }),
  applyMiddleware(navigationMiddleware),
);
/**
 * Read once at load, so the exported object keeps this route even after later dispatches change
 * the list.
 */
const [route] = store.getState().nav.routes;
if (!route) throw new Error('The store starts without a route');

/** The navigation of an open, uncovered screen, for components that need one. */
export const navigation = createNavigation(
  { getState: store.getState, dispatch: (action) => store.dispatch({ ...action }) },
  route,
);
