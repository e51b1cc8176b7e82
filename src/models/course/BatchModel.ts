/*
 * Turns a batch record from the server into readonly fields, once, in the constructor, and answers
 * questions about its time from them. The start and end that it settles on feed two getters, which
 * compare them with the current time on each read, so the status texts can change while the batch
 * stays the same. The plain and detailed texts and the analytics data come from helpers that take
 * the whole batch.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { isRecord, readFlag, readRecord, readRecords, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import User from '../User';
import { courseAnalyticsData } from './courseAnalyticsData';
import { courseStatusText, timeDisplayText } from './courseTimes';
import { type CourseLanguage, readLanguages, readTopicGroups, type TopicGroup } from './Programme';

/** A set of subscription courses that one group of learners takes together. */
export default class BatchModel {
  readonly uid: string;
  readonly name: string;
  readonly title: string;
  readonly slug: string;
  readonly description: string;
  readonly thumbnail: string;
  readonly permalink: unknown;
  readonly relativeLink: string;
  readonly state: unknown;
  readonly isBatch = true;

  /** The first educator in the server's list. */
  readonly user: User;
  readonly author: User;
  readonly educatorFirstName: string;
  readonly educatorName: string;
  readonly educatorId: string;
  readonly educatorType: unknown;
  readonly authors: readonly User[] | null;
  /**
   * Counts only the list: null without one, even if a single `author` filled `authors`.
   */
  readonly educatorCount: number | null;

  readonly startsAt: string;
  readonly endsAt: string;
  /**
   * Unlike `startsAt`, this has no fallback on `live_at`.
   */
  readonly opensAt: string;
  /** "5 Mar - 3 Aug" */
  readonly coursePeriod: string;

  /** Holds the educators' updates. */
  readonly channel: { readonly uid: string } | null;
  readonly goal: { readonly uid: string; readonly name: string };
  readonly goalUid: string;
  readonly topicGroups: readonly TopicGroup[];
  readonly languages: readonly CourseLanguage[];
  readonly isEnrolled: boolean;
  readonly inAppPurchase: unknown;
  readonly throughSubscription: unknown;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    const extras = optional(json);
    this.uid = readText(json.uid);
    this.name = readText(json.name);
    this.title = this.name;
    this.slug = readText(extras.slug);
    this.description = readText(json.description);
    this.thumbnail = readText(json.cover_photo) || readText(json.thumbnail);
    this.permalink = json.permalink;
    this.relativeLink = readText(json.relative_link);
    this.state = extras.state;

    // Null marks a missing list, so that an empty one can be told apart from it below.
    const authors = Array.isArray(json.authors) ? readRecords(json.authors) : null;
    const first = authors?.[0];
    this.user = new User(first);
    this.author = this.user;
    this.educatorFirstName = readText(first?.first_name);
    this.educatorName = `${this.educatorFirstName} ${readText(first?.last_name)}`.trim();
    this.educatorId = readText(first?.uid);
    this.educatorType = extras.educator_type;
    // An entry may wrap the educator in `author_details` or be the educator itself. Since `??`
    // doesn't replace an empty list, that stays empty, and the single `author` is used only if no
    // list came.
    this.authors =
      authors?.map((author) => new User(optional(author).author_details ?? author)) ??
      (isRecord(json.author) ? [new User(json.author)] : null);
    this.educatorCount = authors?.length ?? null;

    // `||` rather than `??`, because a missing time is read as an empty text, and that has to let
    // the second field in.
    this.startsAt = readText(json.starts_at) || readText(json.live_at);
    this.endsAt = readText(json.ends_at) || readText(json.completed_at);
    this.opensAt = readText(json.starts_at);
    // Dropping empty dates before joining leaves "5 Mar" for a batch with just a start, without a
    // loose dash.
    this.coursePeriod = [this.startsAt, this.endsAt]
      .map((time) => DateTimeUtils.formatDateMonth(time))
      .filter(Boolean)
      .join(' - ');

    this.channel = isRecord(extras.channel) ? { uid: readText(extras.channel.uid) } : null;
    const goal = readRecord(json.goal);
    this.goal = { uid: readText(goal.uid), name: readText(goal.name) };
    this.goalUid = this.goal.uid;
    this.topicGroups = readTopicGroups(json.topic_groups);
    this.languages = readLanguages(json.languages);
    this.isEnrolled = readFlag(json.is_enrolled);
    this.inAppPurchase = extras.in_app_product;
    this.throughSubscription = json.through_subscription;
    this.dataKey = readText(json.dataKey);
  }

  get hasCourseStarted(): boolean {
    return DateTimeUtils.checkPastTime(this.startsAt);
  }

  /**
   * False while the end is unknown, so such a batch counts as running once it has started.
   */
  get hasCourseEnded(): boolean {
    return DateTimeUtils.checkPastTime(this.endsAt);
  }

  courseStatusText(): string {
    return courseStatusText(this);
  }

  /** As `courseStatusText`, with the year in place of the time: "Starts on 5 Mar, 24". */
  courseStatusTextNewFormat(): string {
    const { startsAt } = this;
    // Without a start, or after the end, there is no "Starts on" form, so the plain text stands:
    // empty or, for example, "2 days ago".
    if (!startsAt || this.hasCourseEnded) return this.courseStatusText();
    const day = DateTimeUtils.formatDateMonth(startsAt);
    // Leaves the last two digits: "2024" becomes "24".
    const year = DateTimeUtils.formatYearString(startsAt).slice(2);
    return `${this.hasCourseStarted ? 'Started' : 'Starts'} on ${day}, ${year}`;
  }

  /**
   * With `detailed`, a running batch whose end is known shows that end, as in "Ends on 12 Mar,
   * 2024", and not its start.
   */
  getTimeDisplayText(detailed = false): string {
    return timeDisplayText(this, detailed);
  }

  getGenericAnalyticsData() {
    return courseAnalyticsData(this);
  }
}
