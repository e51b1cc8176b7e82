/*
 * Turns a loosely typed server record into a read-only user object, with nearly everything
 * computed once in the constructor. Plain fields pass through the platform readers; names, links
 * and onboarding flags are derived. Subscriptions take two stages: the per-type entries are read
 * first, then reduced to one per goal, and the goal id lists are filtered from the reduced list.
 * Those lists are snapshots, whereas methods that ask whether a plan is running test it again at
 * each call, so the two can disagree once a plan ends; isOutdated detects that.
 */
import { path } from '@kovani/app/services/endpoints/path';
import { readDate } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readOptionalFlag,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { isRunning, readSubscriptionEntries, type SubscriptionEntry } from './subscription/SubscriptionEntry';
import { CENTRE_TYPE, SORVEX_TYPE, TESK_TYPE } from './subscription/subscriptionTypes';
import Topic from './topology/Topic';

interface Country {
  readonly code: string;
  readonly phone_code: string;
  readonly flag_icon_url: string;
}

/** A person: the signed-in learner, or an author, educator or follower inside another record. */
export default class User {
  /**
   * False, not an empty string, when no uid came.
   */
  readonly uid: string | false;
  readonly username: string | null;
  readonly analyticsId: string;
  readonly isAnonymous: boolean;
  readonly isSystemUser: boolean;
  readonly isVisible: boolean;

  readonly firstName: string;
  readonly lastName: string;
  /**
   * First and last name joined by a space that stays even when one of them is empty: 'Ana' without
   * a last name gives 'Ana '.
   */
  readonly fullName: string;
  /**
   * Equals the full name, except that a record without a first name gives 'Anonymous', even if a
   * last name came.
   */
  readonly name: string;
  readonly bio: string | null;
  readonly avatar: string;
  readonly profilePhotoUrl: string | null;
  readonly introPhoto: string;
  readonly introVideo: unknown;
  readonly permaLink: string;
  readonly relativeLink: string;

  readonly email: string;
  readonly phone: string;
  readonly country: Country | null;
  /** The state of residence. */
  readonly state: string;
  readonly language: unknown;
  readonly isEmailVerified: boolean;
  readonly isPhoneVerified: boolean;
  readonly isProfileFilled: boolean;
  readonly isPasswordSet: boolean;
  /**
   * Either profile_since as the server sent it or, when that is null or undefined, what readDate
   * makes of date_joined. Check the type before use.
   */
  readonly profileSince: unknown;
  readonly dateJoined: unknown;

  readonly isEducator: boolean;
  readonly isExEducator: boolean;
  readonly isVerifiedEducator: boolean;
  readonly moderator: boolean;
  readonly credentials: unknown;
  readonly rank: unknown;
  readonly levelInfo: UnknownRecord | null;
  readonly leaderboardMetaInfo: UnknownRecord;
  readonly testimonials: readonly unknown[];
  readonly authorSketch: unknown;
  readonly topics: readonly Topic[];

  readonly isFollowing: boolean;
  /**
   * Same value as isFollowing under the server's spelling; the two must stay equal.
   */
  readonly is_following: boolean;
  readonly directMessaging: boolean;
  readonly direct_messaging: boolean;
  /** Counts missing from the response are NaN. */
  readonly followerCount: number;
  readonly followingCount: number;
  readonly lifetimeViews: number;
  readonly message_credits: number;
  readonly starRatings: number;
  readonly postCount: number;
  readonly courseCount: number;
  /**
   * Undefined, not NaN, when no rating came, unlike the counts parsed by wholeNumber.
   */
  readonly avgRating: number | undefined;
  readonly liveMinutes: number;
  readonly liveClasses: number;
  readonly upvotes: number;
  readonly courseReviewed: number;
  readonly courseCompleted: number;

  readonly onboardingSteps: readonly UnknownRecord[];
  readonly startOnboarding: boolean;
  readonly tutorialShown: boolean;
  readonly checklist: unknown;
  readonly socialSharing: unknown;
  readonly messenger: unknown;
  /** The user's own story channels. */
  readonly channels: readonly UnknownRecord[];
  readonly channelUid: string;
  readonly videoCall: unknown;
  readonly chatWithUsFlag: boolean;
  readonly zelraMasthead: unknown;
  readonly notificationToken: string | false;
  readonly timeStamp: unknown;

  readonly credits: number;
  readonly referralCode: string | null;
  readonly zelraReferralCode: string | null;
  /** The invite-code unlock state; absent if the platform was never locked. */
  readonly platform_unlock: {
    /** Only false asks for a code: without the flag, the server decides. */
    readonly is_platform_unlocked: boolean | undefined;
    readonly referral_code: string;
  } | null;

  readonly jwtToken: string;
  readonly searchJwtToken: string;
  /** Above 1 the learner's requests go through the batching service. */
  readonly skyrailThreshold: number;
  readonly serverTime: number | undefined;
  /**
   * The device clock at construction, to be compared with serverTime.
   */
  readonly systemTime: number;

  /** The latest subscription of each type. */
  readonly allLatestSubscriptionsTypeWise: readonly SubscriptionEntry[] | null;
  /** One subscription per goal; the goal lists below are derived from it. */
  readonly zelraSubscriptions: readonly SubscriptionEntry[] | null;
  /**
   * Goals whose plan was running at construction. It must stay a snapshot, because isOutdated
   * compares its length with a fresh count.
   */
  readonly zelraSubscriptionUids: readonly string[];
  readonly expiredSubscriptionGoalIds: readonly string[];
  readonly practiceSubscriptionUids: readonly string[];
  readonly nonTeskZelraSubscriptionIds: readonly string[];
  /**
   * Keyed by goal uid. Expired plans are included and marked by hasExpired.
   */
  readonly sorvexSubscriptions: Readonly<Record<string, { readonly hasExpired: boolean }>>;
  readonly dataKey: string;

  /** Without a record, builds an empty user. */
  constructor(value?: unknown) {
    const required = readRecord(value);
    const json = optional(required);
    // Tells no record from an empty one: without a record the names and the analytics id are
    // empty, while {} gives the name 'Anonymous' and the full name ' '.
    const isSent = isRecord(value);

    this.uid = readText(required.uid) || false;
    this.username = readText(required.username) || null;
    // Must be set before analyticsId, which depends on it.
    this.isAnonymous = readFlag(json.is_anonymous);
    this.analyticsId = isSent ? analyticsIdOf(required, this.isAnonymous) : '';
    this.isSystemUser = readFlag(json.is_system_user);
    this.isVisible = readFlag(json.is_visible);

    this.firstName = capitalised(readText(required.first_name));
    this.lastName = readText(required.last_name);
    this.fullName = isSent ? `${this.firstName} ${this.lastName}` : '';
    this.name = isSent && !this.firstName ? 'Anonymous' : this.fullName;
    this.bio = readText(required.bio) || null;
    this.avatar = readText(required.avatar_v1) || readText(required.avatar);
    this.profilePhotoUrl = this.avatar || null;
    this.introPhoto = readText(json.intro_photo_v1) || readText(json.intro_photo);
    this.introVideo = json.intro_video;
    this.permaLink = readText(required.permalink);
    // Without a link from the server, one is built from the username, which must therefore be
    // assigned already. With neither, the link is empty.
    this.relativeLink =
      readText(required.relative_link) || (this.username ? path`/user/${this.username}` : '');

    this.email = readText(json.email);
    this.phone = readText(json.phone);
    this.country = readCountry(json.country);
    this.state = readText(json.state);
    this.language = json.language;
    this.isEmailVerified = readFlag(json.is_email_verified);
    this.isPhoneVerified = readFlag(json.is_phone_verified);
    this.isProfileFilled = readFlag(json.is_profile_filled);
    this.isPasswordSet = readFlag(json.is_password_set);
    this.dateJoined = json.date_joined;
    this.profileSince = json.profile_since ?? readDate(json.date_joined);

    this.isEducator = readFlag(required.is_educator);
    this.isExEducator = readFlag(json.is_ex_educator);
    this.isVerifiedEducator = readFlag(required.is_verified_educator);
    this.moderator = readFlag(json.is_moderator);
    this.credentials = json.credentials ?? null;
    this.rank = json.rank ?? null;
    this.levelInfo = isRecord(json.level_info) ? json.level_info : null;
    this.leaderboardMetaInfo = readRecord(json.leaderboard_meta_info);
    this.testimonials = readList(json.testimonials);
    this.authorSketch = json.author_sketch;
    this.topics = Topic.listFrom(json.topics);

    this.isFollowing = readFlag(required.is_following);
    this.is_following = this.isFollowing;
    this.directMessaging = readFlag(json.direct_messaging);
    this.direct_messaging = this.directMessaging;
    this.followerCount = wholeNumber(required.followers_count);
    this.followingCount = wholeNumber(required.follows_count);
    this.lifetimeViews = wholeNumber(json.lifetime_views);
    this.message_credits = wholeNumber(json.message_credits);
    this.starRatings = wholeNumber(json.star_ratings);
    this.postCount = wholeNumber(json.posts_count);
    this.courseCount = wholeNumber(required.courses_count);
    this.avgRating = readOptionalNumber(required.avg_rating);
    // A live_minutes of 0 is treated like a missing one and falls through to total_watch_time.
    this.liveMinutes = readNumber(required.live_minutes) || readNumber(json.total_watch_time);
    this.liveClasses = readNumber(json.live_classes);
    this.upvotes = readNumber(json.upvotes);
    this.courseReviewed = readNumber(json.course_reviewed);
    // The fallback applies only to null and undefined, so a topic count of 0 beside an overall
    // count of 5 gives 0.
    this.courseCompleted = readNumber(json.topic_courses_completed_count ?? json.courses_completed_count);

    const steps = readRecords(json.boarding_steps_v3);
    this.onboardingSteps = steps;
    // An empty list means there is nothing to start. Otherwise only the first step matters: an
    // open one starts onboarding, whatever the later ones say.
    this.startOnboarding = steps.length > 0 && !steps[0]?.completed;
    // Shown means that there are no steps at all or that the third one, at index 2, is completed.
    // A list of one or two steps therefore gives false.
    this.tutorialShown = steps.length === 0 || Boolean(steps[2]?.completed);
    this.checklist = json.checklist;
    this.socialSharing = json.social_sharing;
    this.messenger = json.messenger_connected;
    this.channels = readRecords(json.channels);
    // Only the first channel counts; without channels the optional access keeps this from
    // throwing.
    this.channelUid = readText(this.channels[0]?.uid);
    this.videoCall = json.video_call;
    this.chatWithUsFlag = readFlag(json.chat_with_us_flag);
    this.zelraMasthead = json.zelra_masthead;
    const notifications = readRecord(json.notification_token);
    this.notificationToken = readText(notifications.token) || false;
    this.timeStamp = notifications.timestamp ?? null;

    this.credits = readNumber(json.credits);
    const referral = readRecord(json.referral_info);
    this.referralCode = readText(referral.code) || null;
    this.zelraReferralCode = readText(referral.zelra_referral) || null;
    this.platform_unlock = isRecord(json.platform_unlock)
      ? {
          is_platform_unlocked: readOptionalFlag(json.platform_unlock.is_platform_unlocked),
          referral_code: readText(json.platform_unlock.referral_code),
        }
      : null;

    this.jwtToken = readText(json.jwt_token);
    this.searchJwtToken = readText(json.search_jwt_token);
    this.skyrailThreshold = readNumber(json.skyrail_api_threshold);
    this.serverTime = readOptionalNumber(json.current_epoch);
    this.systemTime = Date.now();

    // The entries are read against the moment the server made the response; without a server time,
    // serverNow() stands in.
    const madeAt = readDate(this.serverTime)?.getTime() ?? serverNow();
    // Null means that the field didn't come as a list. An empty list is still read as a list here,
    // though zelraSubscriptions is null in both cases.
    this.allLatestSubscriptionsTypeWise = Array.isArray(json.latest_user_subscriptions_type_wise)
      ? readSubscriptionEntries(json.latest_user_subscriptions_type_wise, madeAt)
      : null;
    // Order matters from here on: the reduction reads allLatestSubscriptionsTypeWise, and the
    // running, expired, practice and non-TESK lists read zelraSubscriptions, so each must be
    // assigned before the calls that use it.
    const subscriptions = this.getZelraSubscriptionGoals();
    this.zelraSubscriptions = subscriptions.length > 0 ? subscriptions : null;
    this.zelraSubscriptionUids = this.getZelraSubscriptionsUids();
    this.expiredSubscriptionGoalIds = this.getExpiredSubscriptionUids();
    this.practiceSubscriptionUids = this.getPracticeSubscriptionsUids();
    this.nonTeskZelraSubscriptionIds = this.getNonTeskZelraSubscriptionIds();
    this.sorvexSubscriptions = this.getSorvexSubscriptionData();
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): User[] {
    return readRecords(value).map((json) => new User(json));
  }

  getGenericAnalyticsData() {
    return {};
  }

  /**
   * NaN when the response carried no server time. Check for that first, since every ordering
   * comparison with NaN is false.
   */
  getSystemAndServerTimeDiff(): number {
    return this.systemTime - (this.serverTime ?? Number.NaN);
  }

  /** One subscription per goal: active before expired, then the earliest to expire. */
  getZelraSubscriptionGoals(): readonly SubscriptionEntry[] {
    // A Map keeps a key's first position when its value is replaced, so goals come out in the
    // order they first appeared, even where a later entry won.
    const byGoal = new Map<string, SubscriptionEntry>();
    for (const entry of this.allLatestSubscriptionsTypeWise ?? []) {
      const current = byGoal.get(goalOf(entry));
      // With two running plans for one goal, ending in 2088 and then 2087, the second replaces the
      // first; in the opposite order the second is dropped.
      if (!current || takesPriority(entry, current)) byGoal.set(goalOf(entry), entry);
    }
    return [...byGoal.values()];
  }

  /**
   * Tests the entries afresh, so once a plan ends the result is shorter than the stored
   * zelraSubscriptionUids.
   */
  getZelraSubscriptionsUids(): readonly string[] {
    return (this.zelraSubscriptions ?? []).filter(isRunning).map(goalOf);
  }

  /**
   * The complement of the running list over the same entries. A goal with both a running and an
   * ended plan isn't here, because its running plan was the one kept.
   */
  getExpiredSubscriptionUids(): readonly string[] {
    return (this.zelraSubscriptions ?? []).filter((entry) => !isRunning(entry)).map(goalOf);
  }

  getPracticeSubscriptionsUids(): readonly string[] {
    // A practice plan is seen only if it won its goal; one that lost to another plan was dropped
    // in the reduction.
    return (this.zelraSubscriptions ?? [])
      .filter((entry) => isRunning(entry) && entry.subscription.value.is_practice_session)
      .map(goalOf);
  }

  getNonTeskZelraSubscriptionIds(): readonly string[] {
    // Judges a goal by its kept plan alone: with a TESK plan ending in 2087 and a SORVEX plan
    // ending in 2088, the goal is left out.
    return (this.zelraSubscriptions ?? [])
      .filter((entry) => isRunning(entry) && entry.subscription.type !== TESK_TYPE)
      .map(goalOf);
  }

  /** Includes expired subscriptions. */
  getSubscriptionForGoal(goalUid: string): SubscriptionEntry | null {
    // The list holds at most one entry per goal, so the first match is the only one. Uids are
    // compared exactly, including their case.
    return this.zelraSubscriptions?.find((entry) => goalOf(entry) === goalUid) ?? null;
  }

  /** Active subscriptions only. */
  getSubscriptionDetailsForGoal(goalUid: string): SubscriptionEntry | null {
    const entry = this.getSubscriptionForGoal(goalUid);
    // Null stands both for a goal without a plan and for one whose plan has ended.
    return entry && isRunning(entry) ? entry : null;
  }

  isOfflineCentreLearner(goalUid: string): boolean {
    // Without a running plan the optional chain gives undefined, which equals no type, so the
    // answer is false.
    return this.getSubscriptionDetailsForGoal(goalUid)?.subscription.type === CENTRE_TYPE;
  }

  isTeskUser(goalUid: string): boolean {
    return this.getSubscriptionDetailsForGoal(goalUid)?.subscription.type === TESK_TYPE;
  }

  isSorvexAvailableInSubscriptions(): boolean {
    // Searches the entries from before the reduction, so a running SORVEX plan counts even where
    // another plan was kept for its goal.
    return (this.allLatestSubscriptionsTypeWise ?? []).some((entry) => isSorvex(entry) && isRunning(entry));
  }

  isSorvexAvailableInAllSubscriptionsForGoal(goalUid: string): boolean {
    // False both when the goal has no running plan and when its running plans are all of other
    // types.
    return this.getLatestSubscriptionWithTypesForGoal(goalUid)?.sorvex !== undefined;
  }

  getSorvexSubscriptionData(): Readonly<Record<string, { readonly hasExpired: boolean }>> {
    // If a goal occurs twice among the SORVEX entries, the later one wins, because fromEntries
    // keeps the last value for a key.
    return Object.fromEntries(
      (this.allLatestSubscriptionsTypeWise ?? [])
        .filter(isSorvex)
        .map((entry) => [goalOf(entry), { hasExpired: !isRunning(entry) }]),
    );
  }

  /** The goal's active subscriptions: the last premium one and the last of any other edition. */
  getLatestSubscriptionWithTypesForGoal(
    goalUid: string,
  ): { readonly sorvex?: SubscriptionEntry; readonly zelra?: SubscriptionEntry } | null {
    // Starts from the unreduced entries: after the reduction a goal has a single plan, so the two
    // editions could never appear together.
    const running = (this.allLatestSubscriptionsTypeWise ?? []).filter(
      (entry) => isRunning(entry) && goalOf(entry) === goalUid,
    );
    if (running.length === 0) return null;
    const sorvex = running.findLast(isSorvex);
    const zelra = running.findLast((entry) => !isSorvex(entry));
    // Spreading a missing edition adds no key, so callers can test by key as well as by value. At
    // least one key is present, since the empty case has returned already.
    return { ...(sorvex && { sorvex }), ...(zelra && { zelra }) };
  }

  /** Whether a plan has ended since this object was built. */
  isOutdated(): boolean {
    // Filters the same stored entries again: three running at construction and two now gives true.
    // Counts are enough because the stored list isn't replaced. The snapshots aren't refreshed by
    // this; that takes a new User.
    return this.getZelraSubscriptionsUids().length !== this.zelraSubscriptionUids.length;
  }

  /** The public profile for the host app, with the server's field names. */
  getPublicUserObjectForNative() {
    // Every falsy value goes out as null: a count of 0 or NaN and a false flag just like an empty
    // text.
    return {
      uid: this.uid || null,
      username: this.username || null,
      first_name: this.firstName || null,
      last_name: this.lastName || null,
      followers_count: this.followerCount || null,
      follows_count: this.followingCount || null,
      avatar: this.avatar || null,
      is_verified_educator: this.isVerifiedEducator || null,
      permalink: this.permaLink || null,
      relative_link: this.relativeLink || null,
      bio: this.bio || null,
      is_following: this.isFollowing || null,
      direct_messaging: this.directMessaging || null,
      message_credits: this.message_credits || null,
      is_educator: this.isEducator || null,
      courses_count: this.courseCount || null,
      lifetime_views: this.lifetimeViews || null,
      is_anonymous: this.isAnonymous || null,
    };
  }
}

/**
 * Gives 'guest U1' for an anonymous learner and 'asha [U1]' otherwise. Without a username the
 * bracket follows a lone space.
 */
function analyticsIdOf(json: UnknownRecord, isAnonymous: boolean): string {
  const uid = readText(json.uid);
  return isAnonymous ? `guest ${uid}` : `${readText(json.username)} [${uid}]`;
}

function readCountry(value: unknown): Country | null {
  // Null keeps a missing country apart from one whose fields are empty.
  if (!isRecord(value)) return null;
  return {
    code: readText(value.code),
    phone_code: readText(value.phone_code),
    flag_icon_url: readText(value.flag_icon_url),
  };
}

/** Words begin with a letter, digit or underscore and end at white space: "mary-ANN" is one word. */
function capitalised(text: string): string {
  return text.replace(
    /[\p{L}\d_]\S*/gu,
    (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase(),
  );
}

/**
 * Parses the leading digits in base 10: '12.9' gives 12. Empty text gives NaN, which keeps an
 * unsent count apart from a real 0.
 */
function wholeNumber(value: unknown): number {
  return Number.parseInt(readText(value), 10);
}

function goalOf(entry: SubscriptionEntry): string {
  return entry.subscription.value.uid;
}

function isSorvex(entry: SubscriptionEntry): boolean {
  return entry.subscription.type === SORVEX_TYPE;
}

function takesPriority(entry: SubscriptionEntry, current: SubscriptionEntry): boolean {
  // The running state decides before any date is compared, so a plan that ended in 2024 loses to
  // one running until 2087 despite its earlier end. Between two of the same state the comparison
  // below is strict, so equal ends leave the current entry in place.
  if (isRunning(entry) !== isRunning(current)) return isRunning(entry);
  return (
    DateTimeUtils.getMillisFromIso(entry.expired_at) < DateTimeUtils.getMillisFromIso(current.expired_at)
  );
}
