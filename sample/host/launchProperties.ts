import { settings } from '@kovani/platform/settings';
import { nodeDetails, nodeRecord } from '../service/records/goals';
import { profileRecord } from '../service/records/people';
import type { Viewer } from '../service/records/viewer';
import { createWorld } from '../service/world';
import { findGoal, type Goal, goals } from '../service/world/goals';
import { type Learner, learners } from '../service/world/learners';

export type LaunchProperties = Readonly<Record<string, unknown>>;

/** Who holds the phone: `guest`, or the learner whose uid is given, or the first one. */
export function learnerOf({ guest, uid }: LaunchProperties): Learner {
  const learner = learners.find((one) => (guest ? one.is_anonymous : uid === undefined || one.uid === uid));
  if (!learner) throw new Error(`The sample world has no learner ${String(uid)}`);
  return learner;
}

/** What the host app hands to the layer when it starts it for the learner on one of their goals. */
export function launchProperties(learner: Learner, goalUid = learner.goal_uids[0]): LaunchProperties {
  const goal = findGoal(goalUid ?? '') ?? goals[0];
  if (!goal) throw new Error('The sample world has no goals');
  const viewer = viewerOf(learner);
  const subscribed = learner.subscriptions.map(({ goal_uid }) => goal_uid);
  const followed = learner.goal_uids.flatMap((uid) => findGoal(uid) ?? []);
  const profile = profileRecord(viewer);
  return {
    uid: learner.uid,
    username: learner.username,
    avatar: profile.avatar,
    is_educator: false,
    is_anonymous: learner.is_anonymous,
    readonly: false,
    user_me: JSON.stringify(profile),
    followed_objective: JSON.stringify(followed.map((followedGoal) => nodeRecord(viewer, followedGoal))),
    current_goal: JSON.stringify(currentGoal(viewer, goal)),
    user_default_goal_id: goal.uid,
    user_feed_goal_id: goal.uid,
    zelra_subscribed_goal_default: subscribed.find((uid) => uid === goal.uid) ?? subscribed[0] ?? '',
    deep_link_zelra_goal: '',
    is_subscribed_to_goal: subscribed.includes(goal.uid),
    pending_payment: false,
    on_boarding_completed: true,
    levels: {},
    ttk_qmv_data: '{}',
    url: homeAddress(goal.uid, subscribed.includes(goal.uid)),
    deferred_url: '',
    base_url: settings.webSite,
    app_start_time: Date.now(),
    is_dark_mode_on: false,
    is_new_feed: true,
    is_for_kovani_halvens: false,
    isAiMentorEnabled: false,
    zelra_home_optimization_enabled: false,
    redirect_to_guest_welcome: false,
    is_default_landing_to_zelra_exp: false,
  };
}

function viewerOf(learner: Learner): Viewer {
  const world = createWorld();
  return { world, state: world.stateOf(learner), addresses: settings };
}

function homeAddress(goalId: string, isSubscribed: boolean): string {
  const drawerNav = isSubscribed ? 'ZelraDrawer' : 'ZelraMain';
  const query = new URLSearchParams({ goalId, isSubscribed: String(isSubscribed), drawerNav });
  return `${settings.webSite}/navigation_reset?${query}`;
}

/** The host keeps the goal under names of its own. */
function currentGoal(viewer: Viewer, goal: Goal) {
  const details = nodeDetails(viewer, goal);
  const { offer } = goal;
  return {
    uid: goal.uid,
    name: goal.name,
    icon: details.icon,
    zelraIconUrl: details.zelra_icon_url,
    isFreeBlocked: offer.is_free_unavailable,
    isPracticeAvailable: offer.is_practice_session,
    isHostQuizAvailable: offer.is_host_quiz_available,
    isZelraAvailable: offer.is_zelra_available,
    isSorvexAvailable: offer.is_sorvex_available,
    isCentreAvailable: offer.is_centre_available,
    isContestFeatureEnabled: offer.is_contest_feature_enabled,
    isBookClassFeatureAvailable: offer.is_book_class_feature_available,
    hasEnrolledInCourses: viewer.state.enrolled.size > 0,
    isTestV2Enabled: offer.is_test_v2_enabled,
    isRecordedGoal: offer.is_recorded_goal,
  };
}
