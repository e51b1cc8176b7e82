import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import User from '@kovani/app/models/User';
import { readRecord } from '@kovani/platform/read';
import { selectLearnerUid } from '../../learner';
import { initialState } from './initialState';
import { readLaunchProperties } from './launchProperties';
import { displayFlags, type UserState } from './types';

/** Clears the learner's data and keeps device and app session state. */
function withoutLearner(state: UserState): UserState {
  const display = Object.fromEntries(displayFlags.map((flag) => [flag, state[flag]]));
  return { ...initialState, ...display, limitingLiveClass: false, isExpCMSTime: state.isExpCMSTime };
}

/** Also updates the launch properties, which would otherwise still describe the previous learner. */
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

/** Applies a profile from the server or the host app. */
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

/** Applies launch properties. The host may launch again, possibly for another learner. */
export function withLaunch(state: UserState, properties: unknown): UserState {
  const auth = readLaunchProperties(readRecord(properties));
  const isSameLearner = selectLearnerUid({ user: state }) === (auth.uid ?? '');
  return { ...(isSameLearner ? state : withoutLearner(state)), auth };
}
