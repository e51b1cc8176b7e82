/*
 * Turns one server record into a read-only item that schedules, history lists and the player can
 * use alike. The constructor unwraps the record and settles the kind first, because the kind
 * decides which server fields supply the title, start, duration and watched flag. The stored
 * fields then stay fixed, while the getters set the start time against the clock at each read, so
 * their answers change as time passes. The live and never-started checks also pass on the record's
 * age, since what the server said holds only for the moment it was asked.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { ageOf } from '../requestTime';
import { isStillOrNowLive, secondsBefore, wasNeverStarted } from './classStates';
import { isLowLatency } from './isLowLatency';
import Programme from './Programme';

type ItemKind = 'Lesson' | 'Quiz' | 'Test';

/** In seconds; used when a quiz or test has no duration. */
const DEFAULT_TEST_DURATION = 3600;

interface ItemAuthor extends UnknownRecord {
  readonly username: string | null;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly name?: string;
}

/** A class, quiz or test from a course schedule or the watch history, normalised to one shape. */
export default class ProgrammeItem {
  readonly uid: string;
  readonly type: ItemKind;
  readonly typeText: string;
  /** The raw date by which the watch history groups it. */
  readonly date: unknown;
  readonly title: string;
  readonly rank: number;
  readonly isSaved: boolean;
  readonly isSpecial: boolean;
  readonly goalUid: string;
  readonly goalName: string;
  readonly programmeType: number | undefined;
  readonly programme: Programme | null;
  readonly author: ItemAuthor;
  readonly thumbnail: string;

  readonly startsAt: string;
  /** Null while the duration isn't known. */
  readonly endsAt: string | null;
  /** Seconds. */
  readonly classDuration: number;
  /** As the server counted them. */
  private readonly countedSeconds: number;
  /** It was live when the server was asked. */
  private readonly wasLive: boolean;
  /** A class state code. */
  readonly state: number | undefined;
  readonly classType: number | undefined;

  readonly videoUrl: string;
  readonly liveClassUrl: string;
  readonly isLowLatency: boolean;
  readonly relativeLink: string;
  readonly permalink: string;

  readonly hasWatched: boolean;
  /** Seconds. */
  readonly watchTime: number;
  /** In percent; 0 once the item is fully watched. */
  readonly progress: number;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const entry = readRecord(value);
    const { data, value: inner, date } = optional(entry);
    // The fields may sit under data or value, or in the record itself. FeedStory passes { type:
    // 'Quiz', value: record }, for example, so the fields come from the inner record.
    const json = [data, inner].find(isRecord) ?? entry;
    const extras = optional(json);
    const programme = readRecord(extras.programme);

    this.uid = readText(json.uid);
    // Read from the outer record, as a wrapper carries the type beside the wrapped fields. It has
    // to come before the fields below that branch on isLesson.
    this.type = kindOf(entry);
    const isLesson = this.type === 'Lesson';
    this.typeText = this.type;
    this.date = date;
    this.title = readText(isLesson ? json.name : json.title);
    // A rank of 0 counts as missing here and falls through to the next field.
    this.rank = readNumber(extras.content_type_item_rank) || readNumber(extras.rank);
    // With ?? a false on the wrapper still wins over a true inside it.
    this.isSaved = readFlag(entry.is_saved ?? json.is_saved);
    this.isSpecial = readFlag(extras.is_special) || readFlag(programme.is_special);
    const goal = readRecord(extras.goal ?? programme.goal);
    this.goalUid = readText(goal.uid);
    this.goalName = readText(goal.name);
    this.programmeType = readOptionalNumber(programme.programme_type);
    // Tests the raw value, so that an item without a course record gets null and not a Programme
    // built from nothing.
    this.programme = isRecord(extras.programme) ? new Programme(extras.programme) : null;
    this.author = readAuthor([extras.author, programme.author].find(isRecord));
    this.thumbnail = thumbnailOf(json, programme) || placeholderOf(this.type);

    const videoDuration = readNumber(extras.video_duration);
    // A lesson may end up with 0, which means unknown. A quiz or test can't, because the default
    // takes over.
    this.classDuration = isLesson
      ? videoDuration
      : readNumber(json.duration) || videoDuration || DEFAULT_TEST_DURATION;
    this.startsAt = isLesson ? readText(json.live_at) || readText(json.starts_at) : readText(json.start_time);
    // The division turns seconds into minutes: 5400 adds 90. A duration of 0 skips the sum and
    // gives null.
    this.endsAt =
      (this.classDuration && DateTimeUtils.addTime(this.startsAt, this.classDuration / 60)) || null;
    this.countedSeconds = readNumber(json.seconds_before_live);
    this.wasLive = readFlag(json.is_live);
    this.state = readOptionalNumber(extras.state);
    this.classType = readOptionalNumber(extras.class_type);

    this.videoUrl = readText(extras.video_url);
    this.liveClassUrl = readText(extras.live_class_url);
    this.isLowLatency = isLowLatency(json);
    this.relativeLink = readText(json.relative_link);
    this.permalink = readText(json.permalink);

    // For a quiz or test, having attempted it counts as having watched it.
    this.hasWatched = readFlag(isLesson ? json.has_watched : json.has_attempted);
    this.watchTime = readNumber(extras.watch_time);
    // Both bounds matter: 900 of 3600 seconds gives 25, but 3600 of 3600 gives 0. An unknown
    // duration of 0 fails the second test, so nothing is divided by zero.
    const isBegun = this.watchTime > 0 && this.watchTime < this.classDuration;
    this.progress = isBegun ? (this.watchTime / this.classDuration) * 100 : 0;
    this.dataKey = readText(json.dataKey);
  }

  get isUpcoming(): boolean {
    // Goes by the start time alone, without the fallback to the server's count that
    // secondsBeforeLive has.
    return DateTimeUtils.getTimeLeft(this.startsAt) > 0;
  }

  get secondsBeforeLive(): number {
    return secondsBefore(this.startsAt, this.countedSeconds) ?? 0;
  }

  /** Also if it has begun since the server was asked. */
  get isLive(): boolean {
    // An unknown length must become undefined and not 0: undefined lets the three-hour default
    // apply, while a length of 0 would leave no time in which the class could run.
    const length = this.classDuration * 1000 || undefined;
    // If the server said "not live", only a start since then counts. With a record 5 minutes old,
    // a class that began 2 minutes ago is live, but one due 20 minutes ago isn't.
    return isStillOrNowLive(this.wasLive, this.startsAt, ageOf(this), length);
  }

  /**
   * The threshold is in milliseconds, three hours if left out. The wait is measured up to the
   * request, because the state is known only for then: a start 4 hours ago in a record 2 hours old
   * makes 2 hours, which isn't enough by default.
   */
  checkIfClassDidNotHappen(threshold?: number): boolean {
    const { type, state, startsAt } = this;
    return type === 'Lesson' && wasNeverStarted(state, startsAt, { threshold, age: ageOf(this) });
  }

  /** The props that the player needs, with the server's field names. */
  getLiveClassProps() {
    // A snapshot: seconds_before_live is worked out at the call and doesn't count down afterwards.
    return {
      name: this.title,
      description: '',
      uid: this.uid,
      live_at: this.startsAt,
      slug: '',
      permalink: this.permalink,
      relative_link: this.relativeLink,
      rank: this.rank,
      state: this.state,
      has_watched: this.hasWatched,
      seconds_before_live: this.secondsBeforeLive,
      video_url: this.videoUrl || null,
      slides_pdf: {},
      author: this.author,
      created_at: '',
      class_type: this.classType,
      started_at: this.startsAt,
      finished_at: this.endsAt,
      live_class_url: this.liveClassUrl || null,
      isLlHLSEnabled: this.isLowLatency,
      is_reviewed: false,
      video_duration: this.classDuration,
      watch_time: this.watchTime,
      is_special: this.isSpecial,
      goal_uid: this.goalUid,
      goal_name: this.goalName,
      is_saved: this.isSaved,
      programme_type: this.programmeType,
    };
  }
}

/**
 * The first match wins, so a secondary type of 1 makes a quiz even if the type says 'Test'.
 * Anything unrecognised, including a missing type, is a lesson.
 */
function kindOf(json: UnknownRecord): ItemKind {
  const { type } = json;
  const { quiz_secondary_type } = optional(json);
  if (quiz_secondary_type === 1 || type === 'Quiz') return 'Quiz';
  return quiz_secondary_type === 2 || type === 'Test' ? 'Test' : 'Lesson';
}

function readAuthor(author: UnknownRecord | undefined): ItemAuthor {
  if (!author) return { username: null };
  const firstName = readText(author.first_name);
  const lastName = readText(author.last_name);
  // The spread comes first so that the normalised fields replace the raw ones while other server
  // fields survive. The display name hangs on the first name: without it the author is
  // 'Anonymous', even with a last name.
  return {
    ...author,
    username: readText(author.username) || null,
    firstName,
    lastName,
    name: firstName ? `${firstName} ${lastName}` : 'Anonymous',
  };
}

/** The first available image; the item's own takes priority over its course's. */
const thumbnailOf = (json: UnknownRecord, programme: UnknownRecord) =>
  [
    optional(json).cover_photo_v1,
    optional(json).cover_photo,
    optional(programme).cover_photo_v1,
    optional(json).post_thumbnail_v1,
    programme.cover_photo,
    optional(json).post_thumbnail,
  ]
    .map((url) => readText(url))
    .find(Boolean);

/**
 * A quiz shares the course placeholder; only a test has its own.
 */
const placeholderOf = (kind: ItemKind) =>
  formatUtils.getImageUrl(kind === 'Test' ? 'testseries-placeholder.png' : 'placeholder-course.png');
