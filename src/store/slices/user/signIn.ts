import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { goalAccess } from '@kovani/app/models/goalAccess';
import User from '@kovani/app/models/User';
import { readOptionalNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { initialState } from './initialState';
import { type LaunchProperties, readLaunchProperties } from './launchProperties';
import { isGuest, selectLearnerUid } from './learner';
import { displayFlags, type UserState } from './types';

/** Clears the learner's data and keeps device and app session state. */
function withoutLearner(state: UserState): UserState {
  const display = Object.fromEntries(displayFlags.map((flag) => [flag, state[flag]]));
  return {
    ...initialState,
    ...display,
    limitingLiveClass: false,
    isReportModalVisible: false,
    isExpCMSTime: state.isExpCMSTime,
  };
}

const withIdentity = (auth: LaunchProperties, user: User): LaunchProperties => ({
  ...auth,
  uid: user.uid || undefined,
  username: user.username ?? undefined,
  avatar: user.avatar,
  is_anonymous: user.isAnonymous,
  is_educator: user.isEducator,
});

/** Also updates the launch properties, which would otherwise still describe the previous learner. */
function signIn(state: UserState, user: User): UserState {
  const auth = {
    ...withIdentity(state.auth, user),
    user_me: undefined,
    current_goal: undefined,
    current_goal_access_control: undefined,
    followed_objective: undefined,
    is_subscribed_to_goal: undefined,
    pending_payment: undefined,
    ttk_qmv_data: undefined,
    zelra_subscribed_goal_default: undefined,
  };
  if (isGuest(state)) {
    const { currentGoal, goals } = state;
    return { ...withoutLearner(state), auth, currentGoal, goals };
  }
  // The goal is loaded again: its record says what the previous learner has enrolled in.
  const goalUid = goalFor(user, state.currentGoal?.uid ?? auth.user_default_goal_id);
  return {
    ...withoutLearner(state),
    auth: { ...auth, user_default_goal_id: goalUid, user_feed_goal_id: goalUid },
  };
}

/** The open goal, unless the learner subscribes only to others. */
const goalFor = ({ zelraSubscriptionUids: uids }: User, openUid?: string) =>
  uids.find((uid) => uid === openUid) ?? uids[0] ?? openUid;

/**
 * Whether the server made this copy of the learner's profile before the one that is known. If it doesn't say when it
 * made them, nobody knows.
 */
export const isOlderProfile = ({ uid, current_epoch }: UnknownRecord, known: User | null): boolean =>
  readText(uid) === known?.uid &&
  (readOptionalNumber(current_epoch) ?? Number.POSITIVE_INFINITY) < (known?.serverTime ?? 0);

/** What a copy of the learner's profile doesn't mention stays as it was. An empty list or text removes what was there. */
function withFieldsOf(json: UnknownRecord, { data, profile }: UserState): UnknownRecord {
  if (!data || data.isAnonymous || data.uid !== readText(json.uid)) return json;
  const mentioned = Object.entries(json).filter(([, value]) => value !== null && value !== undefined);
  return { ...profile, ...Object.fromEntries(mentioned) };
}

/** Applies a profile from the server or the host app. */
export function withProfile(state: UserState, json: UnknownRecord): UserState {
  const profile = withFieldsOf(json, state);
  const data = new User(profile);
  if (!data.uid) return state;
  const known = selectLearnerUid({ user: state });
  const stored = known && known !== data.uid ? signIn(state, data) : state;
  // A guest who signs up may keep their uid.
  const auth = stored.auth.is_anonymous && !data.isAnonymous ? withIdentity(stored.auth, data) : stored.auth;
  return withUser({ ...stored, auth, profile }, data);
}

/** The goals follow the learner's plans. */
export function withUser(state: UserState, data: User): UserState {
  const goals = Object.entries(state.goals).map(([uid, goal]) => [uid, goal && withSubscription(goal, data)]);
  return {
    ...state,
    data,
    currentGoal: state.currentGoal && withSubscription(state.currentGoal, data),
    goals: Object.fromEntries(goals),
  };
}

function withSubscription(goal: CurrentGoal, user: User): CurrentGoal {
  const isSubscribed = goalAccess(user, goal.uid).hasPlan;
  return goal.isSubscribed === isSubscribed ? goal : { ...goal, isSubscribed };
}

/** Applies launch properties. The host may launch again, possibly for another learner. */
export function withLaunch(state: UserState, properties: UnknownRecord): UserState {
  const auth = readLaunchProperties(properties);
  const isSameLearner = selectLearnerUid({ user: state }) === (auth.uid ?? '');
  return { ...(isSameLearner ? state : withoutLearner(state)), auth };
}
