/*
 * Turns the server's records of courses and lessons into readonly objects, with links, ratings and
 * progress worked out once, in the constructors. A course builds its lessons from `items`, and a
 * lesson builds the course it belongs to from `collection`, so the objects nest as deep as the
 * record does. Without a record, either constructor still gives a blank object, with empty texts
 * and no generated links. The order of assignments matters, because some fields, such as a
 * course's programme or a lesson's watch time, are derived from ones set before them.
 */
import { path } from '@kovani/app/services/endpoints/path';
import { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
import { readDate } from '@kovani/app/utils/calendar';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { settings } from '@kovani/platform/settings';
import { isIdentified } from '../isIdentified';
import Topic from '../topology/Topic';
import TopologyNode from '../topology/TopologyNode';
import TopologyPath from '../topology/TopologyPath';
import User from '../User';
import { withChanges } from '../withChanges';
import { isSavedRecord } from './isSavedRecord';
import Programme from './Programme';

/** The learner's progress. Only `status` is meaningful if the server has no progress yet. */
interface CourseProgress {
  readonly status: boolean;
  readonly percentage: number;
  readonly isCompleted: boolean;
  readonly lessonsWatched: number;
  readonly nextLessonRelativeLink: string;
  readonly createdAt: string;
  readonly video_data: unknown;
}

/** Course and Lesson reference each other, so they share a file to avoid a circular import. */
export default class Course {
  /**
   * An empty text if the record has no slug, null if there was no record; `slug` is null in both
   * cases.
   */
  readonly id: string | null;
  readonly uid: string;
  readonly slug: string | null;
  readonly name: string;
  readonly title: string;
  readonly analyticsId: string;
  readonly description: string;
  readonly keywords: string;
  readonly target: unknown;
  readonly thumbnail: string;
  readonly language: string;
  readonly languageDisplay: string;
  readonly permaLink: string;
  readonly permalink: string;
  readonly discussPermalink: string;
  readonly relativeLink: string;
  readonly status: unknown;
  readonly isActive: boolean;
  readonly isCompleted: boolean;
  readonly isSpecial: boolean;
  readonly forZelra: boolean;
  readonly forSubscription: boolean;
  readonly programme: Programme | null;

  readonly user: User;
  readonly author: User;
  readonly educatorId: string;
  readonly educatorName: string;
  readonly goalUid: string;
  readonly goalName: string;
  readonly topics: readonly Topic[];
  readonly topologies: readonly TopologyPath[];
  readonly conceptTopology: TopologyNode | null;
  readonly concept: unknown;
  readonly lessons: readonly Lesson[];
  /**
   * The server's own count, read apart from `lessons`, so it need not match the length of that
   * list.
   */
  readonly itemCount: number | undefined;
  readonly totalTime: number;
  readonly posts: unknown;

  readonly updatedAt: string;
  readonly activatedAt: unknown;
  readonly startsAt: string;
  readonly endsAt: string;

  /**
   * Undefined if the server didn't send it, unlike `upvoteCount`, which then falls back on the
   * default of `readNumber`.
   */
  readonly viewCount: number | undefined;
  readonly upvoteCount: number;
  readonly trackCount: number;
  readonly saveCount: number | undefined;
  readonly enrollmentCount: number;
  readonly totalRatings: number | undefined;
  readonly totalReviews: number;
  /** One decimal place, such as "4.0"; the number 0 if there are no ratings; undefined if the server didn't say. */
  readonly avgRating: string | 0 | undefined;
  /** The number of ratings per star value, highest first. */
  readonly ratingCounts: readonly number[];
  readonly review: UnknownRecord | null;

  readonly isSaved: boolean;
  readonly isEnrolled: boolean;
  readonly isUpvoted: boolean;
  /**
   * The server's own flag from `tracking`. `progress.isCompleted` is worked out from a percentage
   * instead, so the two can differ.
   */
  readonly courseCompleted: boolean;
  readonly tracking: {
    readonly status: boolean;
    readonly completed: boolean;
    readonly lessonWatched: number;
    readonly nextLesson: string;
  };
  readonly progress: CourseProgress;
  readonly bookmarkedAt: string;

  readonly lessonsDownloaded: number;
  readonly lessonsFailedDownloading: number;
  readonly lessonsQueued: number;
  readonly lessonsDownloading: number;
  readonly downloadedCount: number;
  readonly latestDownloadTimeStamp: unknown;
  readonly firstDownloadedLessonId: string;
  readonly firstDownloadedLessonDistributionKey: string;
  readonly firstDownloadedLessonRank: number | undefined;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const required = readRecord(value);
    const json = optional(required);
    // `readRecord` hides whether anything came, so this is noted apart: the id, the label and the
    // links are made only for a real record, and a blank course gets no link with an empty slug in
    // it.
    const isSent = isRecord(value);
    const slug = readText(required.slug);

    this.uid = readText(required.uid);
    this.id = isSent ? slug : null;
    this.slug = slug || null;
    this.name = readText(required.name);
    this.title = this.name;
    this.analyticsId = isSent ? `${this.name} [${this.uid}]` : '';
    this.description = readText(json.description);
    this.keywords = readText(json.keywords);
    this.target = json.targeted_for;
    this.thumbnail = readText(json.thumbnail);
    this.language = readText(json.language_display);
    this.languageDisplay = this.language;
    // A link from the server wins; otherwise one is built from the slug and the uid, so `this.uid`
    // must be set before this line.
    this.permaLink = readText(json.permalink) || (isSent ? Course.generatePermalink(slug, this.uid) : '');
    this.permalink = this.permaLink;
    this.discussPermalink = readText(json.discuss_permalink);
    this.relativeLink = readText(json.relative_link) || (isSent ? path`/course/${slug}/${this.uid}` : '');
    this.status = json.status;
    this.isActive = readFlag(json.is_active);
    this.isCompleted = readFlag(json.is_completed);
    this.isSpecial = readFlag(json.is_special);
    this.forZelra = readFlag(json.for_zelra);
    this.forSubscription = readFlag(json.for_subscription);

    this.user = new User(json.author);
    this.author = this.user;
    this.educatorId = this.user.uid || '';
    this.educatorName = this.user.fullName.trim();
    // Must come after `forZelra`, the title, the thumbnail and the educator: `readProgramme` takes
    // them from `this` and would find them undefined if it ran earlier.
    this.programme = this.readProgramme(json.programme);
    this.goalUid = readText(json.goal_uid);
    this.goalName = readText(json.goal_name);
    this.topics = Topic.listFrom(json.topics);
    this.topologies = TopologyPath.listFrom(json.topologies);
    this.conceptTopology = isRecord(json.concept_topology) ? new TopologyNode(json.concept_topology) : null;
    this.concept = json.concept;
    // Each item wraps its lesson in `value`. `Lesson` is declared further down, so no course with
    // items may be built while this module is still loading.
    this.lessons = readRecords(json.items).map((item) => new Lesson(item.value));
    this.itemCount = readOptionalNumber(json.item_count);
    this.totalTime = readNumber(json.total_time);
    this.posts = json.posts;

    this.updatedAt = readText(json.last_item_added_at);
    this.activatedAt = json.activated_at;
    this.startsAt = readText(json.starts_at);
    this.endsAt = readText(json.ends_at);

    this.viewCount = readOptionalNumber(json.view_count);
    this.upvoteCount = readNumber(json.recommend_count);
    this.trackCount = readNumber(json.tracked_count);
    this.saveCount = readOptionalNumber(json.saved_count);
    this.enrollmentCount = readNumber(json.enrollment_count);
    this.totalRatings = readOptionalNumber(json.total_ratings);
    this.totalReviews = readNumber(json.total_reviews);
    // Null means that there are no ratings and is caught first, to keep it apart from a missing
    // field. `toFixed` also rounds: 4.666 gives "4.7" and 4 gives "4.0".
    this.avgRating = json.avg_rating === null ? 0 : readOptionalNumber(json.avg_rating)?.toFixed(1);
    this.ratingCounts = readRatingCounts(json.rating_counts);
    this.review = isRecord(json.review) ? json.review : null;

    const tracking = readRecord(json.tracking);
    this.isSaved = isSavedRecord(required);
    this.bookmarkedAt = readText(json.bookmarked_at);
    this.isEnrolled = readFlag(json.is_enrolled);
    this.isUpvoted = readFlag(json.recommended);
    this.courseCompleted = readFlag(tracking.is_completed);
    // `status` only says whether a tracking record came. `completed` repeats `courseCompleted`,
    // which is therefore set first.
    this.tracking = {
      status: isRecord(json.tracking),
      completed: this.courseCompleted,
      lessonWatched: readNumber(tracking.lessons_watched),
      nextLesson: readText(tracking.next_lesson_uid),
    };
    this.progress = readProgress(json.progress);

    this.lessonsDownloaded = readNumber(json.lessons_downloaded);
    this.lessonsFailedDownloading = readNumber(json.lessons_failed_downloading);
    this.lessonsQueued = readNumber(json.lessons_queued);
    this.lessonsDownloading = readNumber(json.lessons_downloading);
    this.downloadedCount = readNumber(json.downloadedCount);
    this.latestDownloadTimeStamp = json.latestDownloadTimeStamp;
    this.firstDownloadedLessonId = readText(json.first_downloaded_lesson_id);
    this.firstDownloadedLessonDistributionKey = readText(json.first_downloaded_lesson_distribution_key);
    this.firstDownloadedLessonRank = readOptionalNumber(json.first_downloaded_lesson_rank);
    this.dataKey = readText(required.dataKey);
  }

  /**
   * Leaves out the courses that `isIdentified` rejects, while `Lesson.listFrom` has no such
   * filter.
   */
  static listFrom(value: unknown): Course[] {
    return readRecords(value)
      .map((json) => new Course(json))
      .filter(isIdentified);
  }

  static generatePermalink(slug: string, uid: string): string {
    return `${settings.webSite}${path`/course/${slug}/${uid}`}`;
  }

  getNextLessonUrl(): string {
    const { isCompleted, nextLessonRelativeLink } = this.progress;
    // A main-edition or completed course opens its own page. Otherwise the next lesson's link is
    // used, or again the course page if the server named none: at 40 percent without a link, the
    // result is `relativeLink`.
    return this.forZelra || isCompleted ? this.relativeLink : nextLessonRelativeLink || this.relativeLink;
  }

  getGenericAnalyticsData() {
    // Spreading null adds nothing, so the `Concept` key is present only for a course with a
    // concept topology.
    return {
      'Course Name': this.title,
      'Course Uid': this.uid,
      'Educator Name': this.user.fullName,
      ...(this.conceptTopology && { Concept: this.conceptTopology.name }),
      Enrolled: this.isEnrolled,
      Bookmarked: this.isSaved,
    };
  }

  /** A main-edition course overrides its programme's name, image and educator. */
  private readProgramme(value: unknown): Programme | null {
    // Null tells callers that the course has no programme, which a blank `Programme` would hide.
    if (!isRecord(value)) return null;
    const programme = new Programme(value);
    if (!this.forZelra) return programme;
    // `user` goes in twice below, as `user` and as `author`: changing only one of them could leave
    // the programme naming two different educators.
    const { title, thumbnail, user, educatorId, educatorName } = this;
    return withChanges(programme, { title, thumbnail, user, author: user, educatorId, educatorName });
  }
}

/** Video types: our own player and YouTube. */
export const VIDEO_TYPE_PLAYER = 1;
export const VIDEO_TYPE_YOUTUBE = 2;

/** A lesson of a free course. */
export class Lesson {
  readonly uid: string | null;
  /**
   * The distribution key if there is one, otherwise the plain `key`; null without either.
   */
  readonly key: string | null;
  readonly distributionKey: string | null;
  readonly slug: string;
  readonly title: string;
  readonly smallTitle: string;
  readonly analyticsId: string;
  readonly description: string;
  readonly keywords: unknown;
  readonly language: unknown;
  readonly rank: number | undefined;
  readonly permalink: string;
  readonly permaLink: string;
  readonly relativeLink: string;
  readonly isActive: boolean;
  readonly isPublished: boolean;
  readonly flagged: boolean;
  readonly createdAt: string;

  readonly user: User;
  readonly collection: Course | null;
  /**
   * Read from a field of its own, not from `collection`, so it can be filled while `collection` is
   * null.
   */
  readonly collectionName: string;
  readonly topics: readonly Topic[];
  readonly upvoteCount: number;
  readonly commentsCount: number;
  readonly isUpvoted: boolean;
  readonly isSaved: boolean;
  readonly bookmarkedAt: string;
  /** The whole record of a class of a plan, which the class player takes; null for a free lesson. */
  readonly planClass: UnknownRecord | null;

  /** A video type code; undefined if the lesson has no video. */
  readonly type: number | undefined;
  readonly url: string;
  readonly cdnUrl: string;
  readonly embedUrl: string;
  readonly youtubeId: string;
  readonly thumbnail: string;
  readonly plays: number | undefined;
  readonly duration: number;
  readonly isPdfAvailable: boolean;
  readonly pdfUrl: string;

  readonly watched: boolean;
  readonly watchInfo: UnknownRecord | null;
  /** An ISO timestamp in UTC. */
  readonly watchedAt: string | null;
  /**
   * 0 counts as no time and becomes null, like a missing value.
   */
  readonly watchedAtEpoch: number | null;
  /**
   * A missing state and 0 both become `THEME_CONSTANTS.NOT_DOWNLOADED`.
   */
  readonly downloadState: number;
  readonly downloadTimeStamp: unknown;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    const extras = optional(json);
    // Keeps a blank lesson from getting a label or links made of empty parts.
    const isSent = isRecord(value);
    const uid = readText(json.uid);

    this.uid = uid || null;
    this.distributionKey = readText(json.distribution_key) || null;
    // `distributionKey` is already null when empty, so `??` is enough for it. The parentheses are
    // required, because JavaScript doesn't allow `??` and `||` to be mixed without them.
    this.key = this.distributionKey ?? (readText(json.key) || null);
    this.slug = readText(json.slug);
    this.title = readText(json.title);
    // `text_truncate` is a static field, set while the class is evaluated and thus before a lesson
    // is built.
    this.smallTitle = Lesson.text_truncate(this.title, 30);
    this.analyticsId = isSent ? `${this.title} [${uid}]` : '';
    this.description = readText(extras.description);
    this.keywords = extras.keywords;
    this.language = json.language;
    this.rank = readOptionalNumber(json.rank);
    this.permalink = readText(json.permalink) || (isSent ? Lesson.generatePermalink(this.slug, uid) : '');
    this.permaLink = this.permalink;
    this.relativeLink = readText(json.relative_link) || (isSent ? path`/lesson/${this.slug}/${uid}` : '');
    this.isActive = readFlag(extras.is_active);
    this.isPublished = readFlag(extras.is_public);
    this.flagged = readFlag(extras.flagged);
    this.createdAt = readText(extras.created_at);

    this.user = new User(json.author);
    // The nested course builds lessons from its own `items` in turn, so the record must not
    // contain itself.
    this.collection = isRecord(json.collection) ? new Course(json.collection) : null;
    this.collectionName = readText(json.collection_name);
    this.topics = Topic.listFrom(extras.topics);
    this.upvoteCount = readNumber(extras.recommend_count);
    this.commentsCount = readNumber(extras.comments_count);
    this.isUpvoted = readFlag(extras.recommended);
    this.isSaved = isSavedRecord(json);
    this.bookmarkedAt = readText(extras.bookmarked_at);
    this.planClass = readFlag(extras.for_zelra) ? json : null;

    // A lesson without a video reads as an empty record here, so `type` ends as undefined and the
    // links as empty texts.
    const required = readRecord(json.video);
    const video = optional(required);
    this.type = readOptionalNumber(required.type);
    this.url = readText(video.url);
    this.cdnUrl = readText(video.cdn_url);
    this.embedUrl = readText(video.embed_url);
    this.youtubeId = readText(video.youtube_id);
    this.thumbnail = readText(required.thumbnail);
    this.plays = readOptionalNumber(required.play_count);
    this.duration = readNumber(required.duration);
    this.isPdfAvailable = readFlag(video.is_pdf_available);
    this.pdfUrl = readText(video.pdf_url);

    this.watched = readFlag(extras.watched);
    this.watchInfo = isRecord(json.watch_info) ? json.watch_info : null;
    // Builds on `watchInfo`, and `watchedAt` builds on this, so the three assignments must stay in
    // this order.
    this.watchedAtEpoch = readNumber(this.watchInfo?.updated_at) || null;
    this.watchedAt = readDate(this.watchedAtEpoch)?.toISOString() ?? null;
    this.downloadState = readNumber(extras.download_state) || THEME_CONSTANTS.NOT_DOWNLOADED;
    this.downloadTimeStamp = extras.downloadTimeStamp;
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): Lesson[] {
    return readRecords(value).map((json) => new Lesson(json));
  }

  static text_truncate = formatUtils.truncate;

  static generatePermalink(slug: string, uid: string): string {
    return `${settings.webSite}${path`/lesson/${slug}/${uid}`}`;
  }

  getGenericAnalyticsData() {
    return {
      'Lesson Name': this.title,
      'Lesson Uid': this.uid,
      'Lesson Collection': this.collectionName,
      'Educator Name': this.user.fullName,
      Bookmarked: this.isSaved,
    };
  }
}

function readProgress(value: unknown): CourseProgress {
  // `json` is a record in either case, so `status` below tests the raw value to tell whether any
  // progress came.
  const json = readRecord(value);
  // Completion compares the whole part of this with 100: 99.9 is cut to 99 and isn't complete,
  // whereas rounding would complete the course too early.
  const percentage = readNumber(json.percentage);
  return {
    status: isRecord(value),
    percentage,
    isCompleted: Math.trunc(percentage) === 100,
    lessonsWatched: readNumber(json.lessons_watched),
    nextLessonRelativeLink: readText(json.next_lesson_relative_link),
    createdAt: readText(json.created_at),
    video_data: optional(json).video_data,
  };
}

/** The response has an analytics label among the counts; skip it. */
function readRatingCounts(value: unknown): readonly number[] {
  // An object lists whole-number keys in rising order, however they were sent, and text keys after
  // them. Reversed, `{"1": 2, "4": 7, "5": 9}` therefore gives 9, 7, 2. The label has to go first,
  // or it would end up at the head of the list as a count. A star value that wasn't sent leaves no
  // gap, so a place in the list stands for a fixed star value only if the server sends all of
  // them.
  return Object.entries(readRecord(value))
    .filter(([key]) => key !== THEME_CONSTANTS.DEFAULT_DATA_KEY)
    .map(([, count]) => readNumber(count))
    .reverse();
}
