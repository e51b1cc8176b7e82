/*
 * Turns learners and educators into the plain records that the service hands out. personRecord
 * gives the short form, and profileRecord spreads that first and then the contact details, so its
 * own follows_count and live_minutes replace the short form's values. Subscriptions pass through
 * subscriptionRecord on the way. Figures are worked out on each call from viewer.state and the
 * world's clock, so a record is a snapshot and goes stale as either changes.
 */
import { iso } from '../world/clock';
import { courses } from '../world/courses';
import { findGoal } from '../world/goals';
import { type Learner, profileToken, type Subscription } from '../world/learners';
import type { Educator, Person } from '../world/people';
import { secondsInLast, watchedFreeCourses } from '../world/watching';
import { links, picture, type Viewer } from './viewer';

/**
 * The flag alone decides the narrowing, so whoever carries it must also have followers_count,
 * live_minutes and avg_rating.
 */
const isEducator = (person: Person): person is Educator => person.is_educator;

/** A person as shown beside a course or story, or in a list. */
export function personRecord(viewer: Viewer, person: Person) {
  const avatar = picture(viewer, 'avatars', person.uid);
  // Authors are compared by identity: a copied person object would get a courses_count of 0. The
  // links come last and win over any key of the same name.
  return {
    uid: person.uid,
    username: person.username,
    first_name: person.first_name,
    last_name: person.last_name,
    name: `${person.first_name} ${person.last_name}`.trim(),
    avatar,
    avatar_v1: avatar,
    bio: person.bio,
    is_educator: person.is_educator,
    is_verified_educator: person.is_educator,
    is_following: viewer.state.followedEducators.has(person.username),
    followers_count: isEducator(person) ? person.followers_count : 0,
    follows_count: 0,
    courses_count: courses.filter(({ authors }) => authors.some((author) => author === person)).length,
    live_minutes: isEducator(person) ? person.live_minutes : 0,
    avg_rating: isEducator(person) ? person.avg_rating : null,
    ...links(viewer, `@${person.username}`),
  };
}

function subscriptionRecord({ world: { clock } }: Viewer, entry: Subscription) {
  // The goal may not be found; the names and is_practice_session are then undefined instead of the
  // call failing.
  const goal = findGoal(entry.goal_uid);
  // In milliseconds, hence the two divisions below: a span of 2,592,000,000 gives a duration of 30
  // days, while time_remaining is in seconds and turns negative after expiry.
  const expires = clock.at(entry.expires);
  return {
    subscription: {
      uid: `SUB${entry.goal_uid}${entry.type}`,
      type: entry.type,
      name: goal?.name,
      duration: Math.round((expires - clock.at(entry.started)) / 86_400_000),
      is_bonus: false,
      value: {
        uid: entry.goal_uid,
        name: goal?.name,
        title: goal?.name,
        is_practice_session: goal?.offer.is_practice_session,
      },
    },
    started_at: iso(clock.at(entry.started)),
    expired_at: iso(expires),
    time_remaining: Math.round((expires - clock.now()) / 1000),
  };
}

/** The learner's own profile, with which the host app also starts this layer. */
export function profileRecord(viewer: Viewer) {
  const { learner, credits, followedEducators, unlockedWith } = viewer.state;
  const { clock } = viewer.world;
  // One array serves both subscription keys below, so they can't differ.
  const subscriptions = learner.subscriptions.map((entry) => subscriptionRecord(viewer, entry));
  const token = profileToken(learner.uid);
  // The spreads must stay first, or they would undo the values set here. A learner called Asha
  // gets the code ASHA10, and 119 seconds watched count as 1 live minute.
  return {
    ...personRecord(viewer, learner),
    ...contactDetails(learner),
    credits,
    follows_count: followedEducators.size,
    date_joined: iso(clock.at(learner.joined)),
    current_epoch: clock.now(),
    is_anonymous: learner.is_anonymous,
    is_password_set: !learner.is_anonymous,
    is_moderator: false,
    is_visible: true,
    jwt_token: token,
    search_jwt_token: token,
    skyrail_api_threshold: learner.batching_threshold,
    topics: [],
    channels: learner.has_channel ? [{ uid: learner.uid }] : [],
    testimonials: [],
    boarding_steps_v3: [{ completed: true }, { completed: true }, { completed: true }],
    courses_completed_count: watchedFreeCourses(viewer.state, true).length,
    live_minutes: Math.floor(secondsInLast(viewer.state) / 60),
    latest_user_subscriptions_type_wise: subscriptions,
    zelra_subscriptions: subscriptions,
    referral_info: learner.is_anonymous
      ? null
      : {
          code: `${learner.first_name.toUpperCase()}10`,
          zelra_referral: `${learner.first_name.toUpperCase()}10`,
        },
    platform_unlock: learner.is_anonymous
      ? undefined
      : { is_platform_unlocked: isUnlocked(viewer), referral_code: unlockedWith },
    level_info: null,
    leaderboard_meta_info: {},
  };
}

/** A plan unlocks as an invite code does. */
export const isUnlocked = ({ state }: Viewer) =>
  state.learner.is_platform_unlocked || state.unlockedWith !== null || state.learner.subscriptions.length > 0;

/**
 * The country is fixed, whatever the learner's state, and is_profile_filled follows from the
 * account not being anonymous, not from the fields themselves.
 */
function contactDetails({ email, phone, state, is_anonymous }: Learner) {
  return {
    email,
    phone,
    state,
    country: {
      code: 'IN',
      name: 'India',
      phone_code: '+91',
      flag_icon_url: 'flags/in.svg',
    },
    is_email_verified: email !== '',
    is_phone_verified: phone !== '',
    is_profile_filled: !is_anonymous,
  };
}
