/*
 * Starts crash reporting as soon as the module loads, and exports the component that ties a launch
 * to its screens. Its first render launches from the host's properties and shows the navigator
 * inside the store and an error boundary. Its effect then holds the subscriptions until unmount,
 * when all of them are released.
 */
import { AppNavigationRoot } from '@kovani/app/screen-frame/AppNavigationRoot';
import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { ErrorBoundary, startCrashReporter } from '@kovani/platform/telemetry/crashReporter';
import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { store } from './appStore';
import { followLearnerOnEventServer } from './eventServer';
import { listenToHost } from './hostEvents';
import { launch } from './launch';
import { watchLeaderProfiles } from './leaderProfiles';
import { AppNavigator } from './navigator';
import { noticePlans } from './noticePlans';
import { ProfileEvents } from './ProfileEvents';
import { resumeEarlierRun } from './resumeEarlierRun';
import { prepareSession } from './session';

startCrashReporter(settings.release);

/** The root component. The host app mounts it each time it opens this layer. */
export function AppRoot(properties: UnknownRecord) {
  // As a state initializer, the launch runs before the children render and before the effect
  // subscribes. Later renders with changed properties don't launch again.
  useState(() => launch(properties));
  useEffect(() => {
    const subscriptions = [
      ...prepareSession(),
      ...listenToHost(),
      watchLeaderProfiles(),
      ...noticePlans(),
      resumeEarlierRun(),
    ];
    // This returns a plain function, not an object with remove(), so it can't join the list above.
    const stopFollowing = followLearnerOnEventServer();
    return () => {
      for (const subscription of subscriptions) subscription.remove();
      stopFollowing();
    };
  }, []);
  return (
    <ErrorBoundary isDark={readFlag(properties.is_dark_mode_on)}>
      <Provider store={store}>
        <AppNavigationRoot navigator={AppNavigator} />
        <ProfileEvents />
      </Provider>
    </ErrorBoundary>
  );
}
