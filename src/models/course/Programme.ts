/*
 * Normalises several shapes of server record into one read-only programme model and answers
 * display and timing questions about it. The constructor merges a wrapping record with the
 * programme inside it and reads the fields from the result, except for the thumbnail, which it
 * looks up in each record separately. Getters and text methods work from the stored fields and are
 * evaluated on each use, so an answer about time can change while the instance stays the same.
 * Wording and analytics shared with other models come from imported helpers that receive the whole
 * programme.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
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
import { isIdentified } from '../isIdentified';
import { ageOf } from '../requestTime';
import User from '../User';
import { isStillOrNowLive } from './classStates';
import { courseAnalyticsData } from './courseAnalyticsData';
import { courseStatusText, timeDisplayText } from './courseTimes';
import { type ProgrammeSession, readSession, sessionStartTime } from './ProgrammeSession';

export const TEST_SERIES_PROGRAMME_TYPE = 2;

/** The backend uses two codes for test series. */
const TEST_SERIES_TYPES: readonly unknown[] = [TEST_SERIES_PROGRAMME_TYPE, 10];

/**
 * Accepts raw codes of unknown type. `includes` doesn't convert, so the number 10 matches but the
 * string '10' doesn't.
 */
export const isTestSeriesType = (programmeType: unknown) => TEST_SERIES_TYPES.includes(programmeType);

/**
 * Values of `class_type` that `getRecordedItemText` counts. They are a separate set of codes, so
 * the 2 here has nothing to do with the programme type 2 above.
 */
const RECORDED_CLASS_TYPES: readonly unknown[] = [1, 2];

export interface TopicGroup {
  readonly uid: string;
  readonly name: string;
  readonly title: string;
}

export interface CourseLanguage {
  readonly label: string;
}

interface TagText {
  readonly text: string;
  readonly color: string;
}

/** A course, test series or special class of the subscription. */
export default class Programme {
  readonly uid: string;
  readonly name: string;
  readonly title: string;
  readonly slug: string;
  readonly description: string;
  readonly thumbnail: string;
  readonly permalink: string;
  readonly relativeLink: string;
  /** A programme type code: 2 is a test series, 9 an offline course, 11 a hybrid course. */
  readonly programmeType: number | undefined;
  readonly isTestSeries: boolean;
  readonly state: number | undefined;

  readonly goal: { readonly uid: string; readonly name: string };
  readonly goalUid: string;
  readonly topicGroups: readonly TopicGroup[];
  readonly languages: readonly CourseLanguage[];
  readonly languageDisplay: string;

  readonly user: User;
  readonly author: User;
  readonly authors: readonly User[];
  readonly educatorId: string;
  readonly educatorName: string;
  readonly educatorCount: number;

  readonly isEnrolled: boolean;
  readonly isOpen: boolean;
  /** A class of it was live when the server was asked. */
  private readonly wasLive: boolean;
  readonly hasWatched: boolean;
  readonly isBatch = false;
  /** Free for everybody. */
  readonly isSpecialCourse: boolean;
  readonly forSubscription: boolean;
  readonly forSorvex: boolean;
  readonly isTestPartOfBatch: boolean;
  readonly isPrimaryCentreCourse: boolean;
  /** Sold as part of a batch group, whose page the host app has. */
  readonly isOfBatchGroup: boolean;
  readonly isLiveClassPresent: boolean;

  readonly startsAt: string;
  readonly endsAt: string;
  readonly opensAt: string;
  /** The application deadline with its time, formatted for display. */
  readonly applicationClosesAt: string;

  readonly nextSession: ProgrammeSession | null;
  readonly previousSession: ProgrammeSession | null;
  readonly nextClassObject: ProgrammeSession | null;
  /** The date of the next class, formatted for display. */
  readonly nextClass: { readonly liveAt: string };

  readonly itemsCount: number;
  readonly sessionsCount: number;
  readonly practiceDppCount: number;
  readonly classCount: readonly { readonly class_type: number; readonly total: number }[];

  readonly offeredFeeAmount: number | undefined;
  readonly tag: { readonly label: TagText; readonly message: TagText } | null;
  /** Null if nobody has posted yet; undefined if the record doesn't say. */
  readonly channel: { readonly uid: string } | null | undefined;
  /** The course's planner entry, kept raw because the host app's planner needs the whole record. */
  readonly plannerSchedule: UnknownRecord | null;
  readonly resumeQuiz: UnknownRecord | null;
  readonly resumeClass: UnknownRecord | null;
  /** Counts of downloaded and downloading lessons, with the host app's field names. */
  readonly downloadedCount: number;
  readonly lessons_downloaded: number;
  readonly lessons_queued: number;
  readonly lessons_downloading: number;
  readonly lessons_failed_downloading: number;
  readonly dataKey: string;

  /** Takes a programme record, or a course or story record that wraps one; the outer record's fields win. */
  constructor(value?: unknown) {
    const outer = readRecord(value);
    const inner = readRecord(optional(outer).programme);
    // Null fields of the outer record are dropped so that they can't hide the programme's values.
    // With an outer `{ name: null, state: 3 }` and an inner `{ name: 'A', state: 1 }`, the merge
    // has name 'A' and state 3. Other falsy values, such as false, 0 or an empty string, still win
    // over the inner ones.
    const said = Object.entries(outer).filter(([, field]) => field !== null);
    const json: UnknownRecord = { ...inner, ...Object.fromEntries(said) };

    this.uid = readText(json.uid);
    // A record with only a title uses it as the name. `title` then repeats the result, so when a
    // record has both, its own title is not kept.
    this.name = readText(json.name) || readText(json.title);
    this.title = this.name;
    this.slug = readText(json.slug);
    this.description = readText(json.description);
    // Works on the two records rather than the merged one, because any picture of the outer record
    // has to beat every picture of the programme. After the merge, an inner `cover_photo_v1` would
    // win over an outer `thumbnail`, since `thumbnailOf` tries that field first.
    this.thumbnail = thumbnailOf(outer) || thumbnailOf(inner);
    this.permalink = readText(json.permalink);
    this.relativeLink = readText(json.relative_link);
    this.programmeType = readOptionalNumber(json.programme_type);
    this.isTestSeries = isTestSeriesType(this.programmeType);
    this.state = readOptionalNumber(json.state);

    const goal = readRecord(json.goal);
    // Each part falls back to its flat field separately, so the uid can come from the nested goal
    // and the name from `goal_name`.
    this.goal = {
      uid: readText(goal.uid) || readText(json.goal_uid),
      name: readText(goal.name) || readText(json.goal_name),
    };
    this.goalUid = this.goal.uid;
    this.topicGroups = readTopicGroups(json.topic_groups);
    this.languages = readLanguages(json.languages);
    this.languageDisplay = readText(json.language_display);

    // An entry may hold the user under `author_details`; otherwise the entry itself is taken as
    // the user.
    const authors = readRecords(json.authors).map((author) => optional(author).author_details ?? author);
    // The main author is the record's own, or else the first of `authors`. With neither, `User` is
    // still constructed, so `user` is never null and the educator fields below can read from it.
    this.user = new User(json.author ?? authors[0]);
    this.author = this.user;
    // Falls back to the single author only if the record really has one. Otherwise the empty user
    // built above would be counted, and `educatorCount` would be 1 instead of 0.
    this.authors = authors.length > 0 ? User.listFrom(authors) : json.author ? [this.user] : [];
    this.educatorId = this.user.uid || '';
    this.educatorName = this.user.fullName.trim();
    this.educatorCount = this.authors.length;

    this.isEnrolled = readFlag(json.is_enrolled);
    this.isOpen = readFlag(json.is_open);
    // `??` moves on only for null or undefined, so an `is_live_now` of false is final even if
    // `is_live` is true.
    this.wasLive = readFlag(json.is_live_now ?? json.is_live);
    this.hasWatched = readFlag(json.has_watched);
    this.isSpecialCourse = readFlag(json.is_special);
    this.forSubscription = readFlag(json.for_subscription);
    this.forSorvex = readFlag(json.is_sorvex);
    this.isTestPartOfBatch = readFlag(json.is_test_part_of_batch);
    this.isOfBatchGroup = readFlag(json.is_batch_group);
    this.isPrimaryCentreCourse = readFlag(json.is_primary_centre_course);
    this.isLiveClassPresent = readFlag(json.is_live_class_present);

    // The start and the end each have two possible field names. The second is used only if the
    // first yields no text.
    this.startsAt = readText(json.starts_at) || readText(json.live_at);
    this.endsAt = readText(json.ends_at) || readText(json.completed_at);
    this.opensAt = readText(json.opens_at);
    this.applicationClosesAt = DateTimeUtils.formatDateTimeString(json.application_closes_at);

    this.nextSession = readSession(json.next_session);
    this.previousSession = readSession(json.previous_session);
    this.nextClassObject = readSession(json.next_class);
    // Has to follow the assignment of `nextClassObject`, from which the date is derived.
    this.nextClass = { liveAt: DateTimeUtils.formatDateMonth(sessionStartTime(this.nextClassObject)) };

    // An `items_count` of 0 is kept here and doesn't lead to `item_count`. `getItemsText` later
    // treats that 0 as a reason to use the sessions instead.
    this.itemsCount = readNumber(json.items_count ?? json.item_count);
    this.sessionsCount = readNumber(json.sessions_count);
    this.practiceDppCount = readNumber(json.practice_dpp_count);
    this.classCount = readRecords(json.class_count).map((count) => ({
      class_type: readNumber(count.class_type),
      total: readNumber(count.total),
    }));

    this.offeredFeeAmount = readOptionalNumber(json.offered_fee_amount);
    this.tag = isRecord(json.tag)
      ? { label: readTagText(json.tag.label), message: readTagText(json.tag.message) }
      : null;
    const { channel } = json;
    this.channel = isRecord(channel)
      ? { uid: readText(channel.uid) }
      : channel === undefined
        ? channel
        : null;
    this.plannerSchedule = isRecord(json.planner_schedule) ? json.planner_schedule : null;
    this.resumeQuiz = isRecord(json.resume_quiz) ? json.resume_quiz : null;
    this.resumeClass = isRecord(json.resume_class) ? json.resume_class : null;
    this.downloadedCount = readNumber(json.downloadedCount);
    this.lessons_downloaded = readNumber(json.lessons_downloaded);
    this.lessons_queued = readNumber(json.lessons_queued);
    this.lessons_downloading = readNumber(json.lessons_downloading);
    this.lessons_failed_downloading = readNumber(json.lessons_failed_downloading);
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): Programme[] {
    return readRecords(value)
      .map((json) => new Programme(json))
      .filter(isIdentified);
  }

  /** A special course is a single class, which may also have begun since the server was asked. */
  get isLiveNow(): boolean {
    // For other programmes the start time is withheld, because the start of a course with many
    // classes doesn't tell whether one of them is running now.
    return isStillOrNowLive(this.wasLive, this.isSpecialCourse ? this.startsAt : undefined, ageOf(this));
  }

  get hasCourseStarted(): boolean {
    return DateTimeUtils.checkPastTime(this.startsAt);
  }

  get hasCourseEnded(): boolean {
    return DateTimeUtils.checkPastTime(this.endsAt);
  }

  getGenericAnalyticsData() {
    // An amount of 0 or 1 counts as a sale, while an unknown amount doesn't. Both keys below
    // report this price test and are independent of `isSpecialCourse`. They come after the spread,
    // so they replace any shared entries of the same name.
    const isSale = this.offeredFeeAmount !== undefined && this.offeredFeeAmount <= 1;
    return {
      ...courseAnalyticsData(this),
      Price: this.offeredFeeAmount,
      'Is Special': isSale,
      'Sale Course': isSale,
    };
  }

  /** Shows the start time for a single class in progress, otherwise the date. */
  courseStatusText(isSingleClass = this.isSpecialCourse): string {
    // A caller can pass true to get this wording for a programme that isn't special. Without a
    // start time there is nothing to format, so the shared text is used.
    if (isSingleClass && this.isLiveNow && this.startsAt) {
      return `Started at ${DateTimeUtils.formatTime(this.startsAt)}`;
    }
    // Calls the imported function, not this method: a bare name inside a class body doesn't refer
    // to a member, so this is no recursion.
    return courseStatusText(this);
  }

  courseStatusTextCardExp(): string {
    return this.getTimeDisplayText();
  }

  getTimeDisplayText(detailed = false): string {
    return timeDisplayText(this, detailed);
  }

  getItemsText(): string {
    // `||` makes an item count of 0 fall back to the sessions. With 0 items and 12 sessions, 12 is
    // combined with 'lesson', or with 'test' for a test series. If both are 0, the text is empty.
    const count = this.itemsCount || this.sessionsCount;
    const word = this.isTestSeries ? 'test' : 'lesson';
    return count > 0 ? formatUtils.pluralize(count, word) : '';
  }

  /**
   * Returns the labelled text of `getItemsText`, not a bare number.
   */
  getLessonCount(): string {
    return this.getItemsText();
  }

  /** The formatted number of recorded lessons in a hybrid course, without a label. */
  getRecordedItemText(): string {
    const recorded = this.classCount.filter((count) => RECORDED_CLASS_TYPES.includes(count.class_type));
    // Entries of types 1, 2 and 3 with totals 5, 7 and 4 give 5 + 7 = 12, as type 3 was filtered
    // out. The initial 0 is needed because `reduce` throws on an empty array without one.
    return formatUtils.nFormatter(
      recorded.reduce((sum, count) => sum + count.total, 0),
      1,
    );
  }

  /**
   * The default applies only when the argument is left out or undefined. An explicit null is
   * passed on and doesn't select `nextSession`.
   */
  getNextSessionStartTime(session: ProgrammeSession | null = this.nextSession): string | undefined {
    return sessionStartTime(session);
  }
}

/**
 * Name and title stand in for each other, so both have text whenever either was sent. A group with
 * neither is still kept.
 */
export function readTopicGroups(value: unknown): readonly TopicGroup[] {
  return readRecords(value).map((group) => ({
    uid: readText(group.uid),
    name: readText(group.name) || readText(group.title),
    title: readText(group.title) || readText(group.name),
  }));
}

export function readLanguages(value: unknown): readonly CourseLanguage[] {
  return readRecords(value).map(({ label }) => ({ label: readText(label) }));
}

/**
 * The first field with text wins, in this order. An empty result is falsy, which lets the
 * constructor chain two calls with `||`.
 */
function thumbnailOf(json: UnknownRecord): string {
  const extras = optional(json);
  return readText(extras.cover_photo_v1) || readText(extras.cover_photo) || readText(extras.thumbnail);
}

/**
 * Reads through `readRecord`, so a tag with only a label still gets a message object, and
 * consumers needn't check for a missing part.
 */
function readTagText(value: unknown): TagText {
  const { text, color } = readRecord(value);
  return { text: readText(text), color: readText(color) };
}
