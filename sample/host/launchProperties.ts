/*
 * Works out who holds the phone and builds the properties the app is started with. learnerOf picks
 * the learner before there is a viewer; launchProperties then reads the viewer's state, settles on
 * one goal and derives the goal, plan and URL fields from it. Objects such as the current goal are
 * passed as JSON text. Nothing is stored here, so each call reads the learner's plans and goals
 * afresh.
 */
import { readOptionalText, type UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { nodeDetails, nodeRecord } from '../service/records/goals';
import { isUnlocked } from '../service/records/people';
import { picture, type Viewer } from '../service/records/viewer';
import { findGoal, type Goal, goals } from '../service/world/goals';
import { type Learner, learners } from '../service/world/learners';
import { lastProfile } from './serviceRequests';

export type LaunchProperties = UnknownRecord;

/** Who holds the phone: a guest, or the learner whose uid is given, or the first one. */
export function learnerOf({ guest, uid }: LaunchProperties): Learner {
  // guest goes before uid, so a uid given along with it is ignored. With neither, the first
  // learner in the list matches.
  const learner = learners.find((one) => (guest ? one.is_anonymous : uid === undefined || one.uid === uid));
  if (!learner) throw new Error(`The sample world has no learner ${String(uid)}`);
  return learner;
}

/**
 * The properties with which the host starts the app; any of them can be overridden. `url` can be a path, and
 * the site's root opens the goal's home.
 */
export function launchProperties(
  viewer: Viewer,
  { guest: _, url, ...given }: LaunchProperties,
): LaunchProperties {
  const { learner } = viewer.state;
  // The learner's first goal is used only when no id is given. An id that isn't found, whether
  // given or the learner's own, leads straight to the first goal of the world.
  const goal =
    findGoal(readOptionalText(given.user_default_goal_id) ?? learner.goal_uids[0] ?? '') ?? goals[0];
  if (!goal) throw new Error('The sample world has no goals');
  const subscribed = subscribedGoals(viewer);
  const isSubscribed = subscribed.includes(goal.uid);
  // The empty array makes flatMap drop a uid that no goal has, so the JSON list below has no gaps.
  const followed = learner.goal_uids.flatMap((uid) => findGoal(uid) ?? []);
  // The given properties are spread last and replace entries of the same name, but other fields
  // aren't worked out again: a given is_subscribed_to_goal leaves zelra_subscribed_goal_default as
  // it was.
  return {
    uid: learner.uid,
    username: learner.username,
    avatar: picture(viewer, 'avatars', learner.uid),
    is_educator: false,
    is_anonymous: learner.is_anonymous,
    readonly: false,
    user_me: lastProfile(viewer),
    followed_objective: JSON.stringify(followed.map((followedGoal) => nodeRecord(viewer, followedGoal))),
    current_goal: JSON.stringify(currentGoal(viewer, goal)),
    current_goal_access_control: JSON.stringify({
      tesk_sub_exists: goal.offer.tesk_sub_exists,
      is_platform_unlocked: isUnlocked(viewer),
    }),
    user_default_goal_id: goal.uid,
    user_feed_goal_id: goal.uid,
    zelra_subscribed_goal_default: isSubscribed ? goal.uid : (subscribed[0] ?? ''),
    deep_link_zelra_goal: '',
    is_subscribed_to_goal: isSubscribed,
    pending_payment: false,
    on_boarding_completed: true,
    levels: { 2: { name: 'Master', color: { primary: '#8a63e8' } } },
    ttk_qmv_data: '{}',
    url: absoluteUrl(readOptionalText(url) ?? '/', goal.uid),
    deferred_url: '',
    base_url: `${settings.webSite}/`,
    app_start_time: Date.now(),
    is_dark_mode_on: false,
    is_new_feed: true,
    is_for_kovani_halvens: false,
    isAiMentorEnabled: false,
    zelra_home_optimization_enabled: false,
    redirect_to_guest_welcome: false,
    is_default_landing_to_zelra_exp: false,
    ...given,
  };
}

/** The goals for which the learner holds a plan that hasn't run out. */
export function subscribedGoals({ state, world: { clock } }: Viewer): readonly string[] {
  // A plan that expires at this very moment no longer counts. Two running plans for one goal give
  // its uid twice, which doesn't matter to callers that use includes.
  const running = state.learner.subscriptions.filter(({ expires }) => clock.at(expires) > clock.now());
  return running.map(({ goal_uid }) => goal_uid);
}

function absoluteUrl(url: string, goalUid: string): string {
  // With goal g1, "/" becomes navigation_reset?goalId=g1 on the web site, "/search" gets the site
  // in front of it, and "verify/email" stays as it is.
  if (url === '/') return `${settings.webSite}/navigation_reset?goalId=${goalUid}`;
  return url.startsWith('/') ? settings.webSite + url : url;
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
    isGtpGoal: offer.is_gtp_goal,
  };
}
