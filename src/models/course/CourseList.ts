/*
 * Turns an untyped server record for a list of courses into a read-only model. The constructor
 * does nearly all the work: it passes fields through the `read…` helpers or keeps them raw, builds
 * the author, topologies and courses with their own models, and derives the completion percentage.
 * Nothing is recalculated afterwards, so changed progress needs a new instance. `listFrom` runs
 * the constructor over a batch of records.
 */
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
import TopologyPath from '../topology/TopologyPath';
import User from '../User';
import Course from './Course';
import { isSavedRecord } from './isSavedRecord';

export default class CourseList {
  readonly id: string | null;
  readonly uid: string;
  readonly slug: string;
  readonly name: string;
  readonly title: string;
  readonly description: string;
  readonly type: unknown;
  readonly color: string;
  readonly position: number | undefined;
  readonly thumbnailUrl: string;
  readonly permalink: string;
  readonly permaLink: string;
  readonly relativeLink: string;
  readonly createdAt: string;
  readonly updatedAt: string;
  readonly languageCode: unknown;
  readonly language: string;
  readonly privacyCode: unknown;
  readonly privacy: string;
  readonly isFeatured: boolean;

  readonly author: User;
  readonly listAuthorType: unknown;
  readonly listGoalName: string | null;
  readonly topic: unknown;
  readonly topologies: readonly TopologyPath[];
  readonly peekCourses: readonly Course[];

  readonly isSaved: boolean;
  readonly saveCount: number | undefined;
  readonly courseExists: boolean;
  readonly courseCount: number | undefined;
  readonly completedCourses: number;
  readonly completedPercentage: number;
  /** The course to continue with; `course` is the raw server record. */
  readonly nextCourse: {
    readonly rank: number | undefined;
    readonly created_at: string;
    readonly course: UnknownRecord;
  } | null;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    const extras = optional(json);
    const progress = readRecord(json.progress);

    this.uid = readText(json.uid);
    // Null marks an instance built from something other than a record, such as `new CourseList()`.
    // For a record it equals `uid`.
    this.id = isRecord(value) ? this.uid : null;
    this.slug = readText(json.slug);
    this.name = readText(json.name);
    this.title = this.name;
    this.description = readText(json.description);
    this.type = extras.type;
    this.color = readText(extras.color);
    this.position = readOptionalNumber(extras.position);
    this.thumbnailUrl = readText(json.thumbnail_url);
    this.permalink = readText(json.permalink);
    this.permaLink = this.permalink;
    this.relativeLink = readText(json.relative_link);
    this.createdAt = readText(extras.created_at);
    this.updatedAt = readText(extras.updated_at);
    // The code stays raw and untyped, while `language` takes its text from `language_display`.
    // Privacy is split the same way below.
    this.languageCode = json.language;
    this.language = readText(json.language_display);
    this.privacyCode = extras.privacy;
    this.privacy = readText(extras.privacy_display);
    this.isFeatured = readFlag(extras.is_featured);

    this.author = new User(json.author);
    this.listAuthorType = extras.list_author_type;
    // `||` also replaces an empty name, so callers have only null to check for.
    this.listGoalName = readText(readRecord(json.goal).name) || null;
    this.topic = extras.topic;
    this.topologies = TopologyPath.listFrom(extras.topologies);
    // Each entry wraps its course in a `course` field, which is unwrapped before it reaches the
    // model. No `isIdentified` filter is applied here, unlike in `listFrom`.
    this.peekCourses = readRecords(json.peek_courses).map(({ course }) => new Course(course));

    this.isSaved = isSavedRecord(json);
    this.saveCount = readOptionalNumber(json.saved_count);
    this.courseExists = readFlag(extras.course_exists);
    this.courseCount = readOptionalNumber(json.courses_count);
    this.completedCourses = readNumber(progress.total_completed_courses);
    // An unknown count or a count of 0 gives 0 instead of dividing by it. With 3 of 12 courses
    // completed, the result is 3 / 12 * 100 = 25. It is not rounded.
    this.completedPercentage = this.courseCount ? (this.completedCourses / this.courseCount) * 100 : 0;
    const { next_course } = optional(progress);
    // `rank` comes from the progress record, whereas `created_at` is read from the course itself.
    this.nextCourse = isRecord(next_course)
      ? {
          rank: readOptionalNumber(progress.course_rank),
          created_at: readText(next_course.created_at),
          course: next_course,
        }
      : null;
    this.dataKey = readText(extras.dataKey);
  }

  static listFrom(value: unknown): CourseList[] {
    // The filter runs on the finished models, so the result can be shorter than the input and
    // positions may shift.
    return readRecords(value)
      .map((json) => new CourseList(json))
      .filter(isIdentified);
  }

  getGenericAnalyticsData() {
    return {
      'List Name': this.name,
      'List Uid': this.uid,
      Saved: this.isSaved,
      'List Topic': this.topic,
      'List Author': this.author.fullName,
    };
  }
}
