/*
 * Reads a raw profile record into the object that a profile page shows. readUserProfile does this
 * in one pass and hands nested parts, such as hats, credentials and statistics, to the small
 * readers above it. Nothing is kept between calls. The UserProfile type is inferred from the
 * returned object, so changing a field there changes the type for its users too.
 */
import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

export type ProfileKind = 'educator' | 'platformEducator' | 'exEducator' | 'learner';

/**
 * The order of the checks settles overlapping flags: a record marked both is_educator and
 * is_ex_educator is an 'exEducator', unless the platform flag makes it a 'platformEducator'.
 */
export function profileKind(record: UnknownRecord): ProfileKind {
  const isEx = readFlag(record.is_ex_educator);
  if (!isEx && !readFlag(record.is_educator)) return 'learner';
  // Reached only for current and former educators, so a learner who carries this flag is still a
  // 'learner'.
  if (readFlag(record.is_platform_educator)) return 'platformEducator';
  return isEx ? 'exEducator' : 'educator';
}

function readDedication(record: UnknownRecord) {
  // The hat's details are nested, while the count sits beside them on the outer record and is read
  // with 1 as its fallback.
  const hat = readRecord(record.hat);
  return {
    id: readText(hat.milestone_registry_id),
    name: readText(hat.name),
    hatName: readText(hat.hat_name),
    picture: readText(hat.hat_icon) || readText(hat.icon),
    count: readNumber(record.count, 1),
  };
}

/** The hats that learners dedicated to an educator. */
export const readDedications = (value: unknown) => readRecords(value).map(readDedication);

const readCredentials = (groups: unknown) =>
  readRecords(groups).map((group) => ({
    type: readNumber(group.type),
    entries: readRecords(group.value).map((entry) => ({
      title: readText(entry.title),
      isCurrent: readFlag(entry.currently_related),
    })),
  }));

/** The server counts seconds, whatever its keys say. */
function readMinutes(value: unknown): number | undefined {
  // A missing figure stays undefined instead of becoming 0. Otherwise 90 seconds round to 2
  // minutes, 89 to 1, and 20 to 0.
  const seconds = readOptionalNumber(value);
  return seconds === undefined ? undefined : Math.round(seconds / 60);
}

const readStatistics = (record: UnknownRecord) => ({
  watchMinutes: readMinutes(record.TOTAL_WATCH_TIME_MINUTES),
  recentWatchMinutes: readMinutes(optional(record).LAST_MONTH_WATCH_TIME),
  lessonViews: readOptionalNumber(record.LESSON_VIEWS),
  recentLessonViews: readOptionalNumber(record.THIS_MONTH_LESSON_VIEWS),
});

export function readUserProfile(value: unknown) {
  const record = readRecord(value);
  const extras = optional(record);
  // Decides the whole name: when it is empty, the name is 'Anonymous' and a last name is ignored.
  // When only the last name is missing, trimming removes the joining space.
  const firstName = readText(record.first_name);
  // Read as a record so that the uid and name can be taken from it even when the level has no
  // goal.
  const levelGoal = readRecord(readPath(record, 'level_info.goal'));
  // Takes the first channel only. Without channels this is undefined, hence the optional access at
  // channelUid.
  const [channel] = readRecords(record.channels);
  return {
    uid: readText(record.uid),
    username: readText(record.username),
    kind: profileKind(record),
    isEducator: readFlag(record.is_educator),
    isExEducator: readFlag(record.is_ex_educator),
    isVerified: readFlag(record.is_verified_educator),
    educatorType: readNumber(record.educator_type),
    firstName: firstName || 'Anonymous',
    name: firstName ? `${firstName} ${readText(record.last_name)}`.trim() : 'Anonymous',
    avatar: readText(record.avatar) || readText(record.self_avatar),
    bio: readText(record.bio),
    hasSubscription: readFlag(record.has_zelra_subscription),
    isFollowing: readFlag(record.is_following),
    followers: readOptionalNumber(extras.followers),
    followsCount: readNumber(record.follows_count),
    lessonViews: Math.max(0, Math.round(readNumber(record.lesson_views))),
    statistics: isRecord(record.statistics) ? readStatistics(record.statistics) : undefined,
    dedications: readDedications(record.dedications),
    levelId: readText(readPath(record, 'level_info.current_level_id')),
    levelGoal: { uid: readText(levelGoal.uid), name: readText(levelGoal.name) },
    leaderboardGoalUid: readOptionalText(readPath(record, 'leaderboard_meta_info.goal_uid')),
    leaderboardSubjectUid: readOptionalText(readPath(record, 'leaderboard_meta_info.topic_group.uid')),
    channelUid: readOptionalText(channel?.uid),
    credentials: Array.isArray(extras.credentials) ? readCredentials(extras.credentials) : undefined,
    languages: readTexts(extras.languages),
    topics: readTexts(extras.knows_about),
    educatorSince: readOptionalText(extras.become_educator_at),
    upvotes: readOptionalNumber(extras.upvotes),
    overallRating: readNumber(extras.overall_rating),
    dataKey: readText(record.dataKey) || '-',
  };
}

/** What a profile page shows of a learner or an educator. */
export type UserProfile = Readonly<ReturnType<typeof readUserProfile>>;

/** Empty if the count didn't come. */
export const followersText = (count: number) =>
  Number.isNaN(count) ? '' : formatUtils.pluralize(count, 'Follower');
