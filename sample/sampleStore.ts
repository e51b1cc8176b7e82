import { currentGoalFromHost } from '@kovani/app/models/CurrentGoal';
import { setFollowedObjectives } from '@kovani/app/store/slices/explore';
import {
  setCurrentGoalProps,
  setLaunchProperties,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
import { type AppStore, createAppStore } from '@kovani/app/store/store';
import { setUtilsStore } from '@kovani/app/store/utils';
import { isRecord, parseJson, readFlag } from '@kovani/platform/read';
import { startSampleHost } from './host';
import type { LaunchProperties } from './host/launchProperties';
import { createService } from './service';
import { fixtures } from './service/fixtures';

export interface Preset {
  readonly learner?: keyof typeof fixtures.learners;
  /** Launch properties that replace the defaults. */
  readonly launch?: LaunchProperties;
  /** Minutes that the phone's clock is ahead of the servers'. */
  readonly clockAhead?: number;
}

/**
 * The app's real store with a learner signed in, and its own sample service and host. The state is frozen, so
 * changing it in place throws.
 */
export function createSampleStore({ learner = 'subscribed', launch: given, clockAhead = 0 }: Preset = {}) {
  const service = createService(() => Date.now() - clockAhead * 60_000);
  const launch = startSampleHost({ uid: fixtures.learners[learner].uid, ...given });
  const store = createAppStore({
    fetch: (url, options) => service.handle(new Request(url, options)),
  });
  setUtilsStore(store);
  freezeChanges(store);
  const isSubscribed = readFlag(launch.is_subscribed_to_goal);
  store.dispatch(setLaunchProperties(launch));
  store.dispatch(updateUserMeFromAndroid(parseJson(launch.user_me)));
  store.dispatch(setCurrentGoalProps(currentGoalFromHost(parseJson(launch.current_goal), isSubscribed)));
  store.dispatch(setFollowedObjectives(parseJson(launch.followed_objective)));
  return { store, service };
}

/** Route parameters aren't frozen: screens may pass objects that change. */
function freezeChanges(store: AppStore): void {
  const freeze = () => {
    const { nav: _nav, ...slices } = store.getState();
    Object.values(slices).forEach(deepFreeze);
  };
  freeze();
  store.subscribe(freeze);
}

function deepFreeze(value: unknown): void {
  if (!(Array.isArray(value) || isRecord(value)) || Object.isFrozen(value)) return;
  Object.freeze(value);
  Object.values(value).forEach(deepFreeze);
}
