import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import User from '@kovani/app/models/User';
import { readRecord } from '@kovani/platform/read';
import { selectLearnerUid } from '../../learner';
import { initialState } from './initialState';
import { readLaunchProperties } from './launchProperties';
import { displayFlags, type UserState } from './types';

/** What concerns the phone and this run of the app stays when the learner goes. */
function withoutLearner(state: UserState): UserState {
  const display = Object.fromEntries(displayFlags.map((flag) => [flag, state[flag]]));
  return { ...initialState, ...display, limitingLiveClass: false, isExpCMSTime: state.isExpCMSTime };
}

/** Another learner signed in while the app runs: the launch properties must not tell of the earlier one. */
const signIn = (state: UserState, { uid, username, avatar, isAnonymous, isEducator }: User): UserState => ({
  ...withoutLearner(state),
  currentGoal: state.currentGoal,
  auth: {
    ...state.auth,
    uid: uid || undefined,
    username: username ?? undefined,
    avatar,
    is_anonymous: isAnonymous,
    is_educator: isEducator,
    user_me: undefined,
    current_goal_access_control: undefined,
    is_subscribed_to_goal: undefined,
    pending_payment: undefined,
    ttk_qmv_data: undefined,
    zelra_subscribed_goal_default: undefined,
  },
});

/** The learner's profile arrived, from the server or the host app. */
export function withProfile(state: UserState, profile: unknown): UserState {
  const data = new User(profile);
  if (!data.uid) return state;
  const known = selectLearnerUid({ user: state });
  const held = known && known !== data.uid ? signIn(state, data) : state;
  return { ...held, data, currentGoal: held.currentGoal && withSubscription(held.currentGoal, data) };
}

function withSubscription(goal: CurrentGoal, { zelraSubscriptionUids }: User): CurrentGoal {
  const isSubscribed = zelraSubscriptionUids.includes(goal.uid);
  return goal.isSubscribed === isSubscribed ? goal : { ...goal, isSubscribed };
}

/** The host app started the layer, perhaps once more and for somebody else. */
export function withLaunch(state: UserState, properties: unknown): UserState {
  const auth = readLaunchProperties(readRecord(properties));
  const isSameLearner = selectLearnerUid({ user: state }) === (auth.uid ?? '');
  return { ...(isSameLearner ? state : withoutLearner(state)), auth };
}
