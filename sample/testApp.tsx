import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import type { FeatureRoutes, ScreenRoute } from '@kovani/app/navigation/types';
import { navigate } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { App } from '@kovani/app/screen-frame/navigators/App';
import { followHostChanges } from '@kovani/app/store/hostChanges';
import { setAppRouter } from '@kovani/app/store/store';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { onTestFinished } from 'vitest';
import { createTestStore } from './testStore';

/** A placeholder for a screen that a test only checks is opened. */
export const emptyPage: ScreenRoute = { load: async () => ({ default: () => null }) };

/** The app with these routes above an empty first page, on a test store. */
export async function openTestApp(routes: FeatureRoutes, app = createTestStore()) {
  const navigator = createAppNavigator({ Main: emptyPage, ...routes });
  setAppRouter(navigator);
  for (const subscription of followHostChanges(app.store.dispatch)) {
    onTestFinished(() => subscription.remove());
  }
  // On a busy machine, loading a screen's modules takes longer than a test waits for its content.
  await Promise.all(Object.values(routes).map(({ load }) => load()));
  await act(async () => {
    render(
      <Provider store={app.store}>
        <App navigator={navigator} />
      </Provider>,
    );
  });
  return {
    ...app,
    open: (routeName: string, params?: RouteParams, key?: string) =>
      act(async () => void app.store.dispatch(navigate({ routeName, params, key }))),
    /** The open routes, the one in front last. */
    openRoutes: () => app.store.getState().nav.routes.map(({ routeName }) => routeName),
  };
}
