/*
 * Turns one untyped server record into a flat node with read-only fields, so that its users
 * needn't probe raw JSON. The values pass through the platform's readers, and
 * `TopologyNodeDetails` runs this constructor before it adds fields of its own.
 */
import { isRecord, readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** A followed goal, topic or concept of the syllabus tree. */
export default class TopologyNode {
  readonly id: string | null;
  readonly uid: string;
  readonly name: string;
  readonly title: string;
  readonly color: string;
  readonly icon: string;
  readonly level: number | undefined;
  readonly permalink: string;
  readonly relativeLink: string;
  readonly coursesCount: number | undefined;
  readonly courseCount: number | undefined;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const required = readRecord(value);
    const json = optional(required);
    this.uid = readText(required.uid);
    // Null marks a node built from something other than a record, as `new TopologyNode()` does.
    this.id = isRecord(value) ? this.uid : null;
    this.name = readText(required.name);
    this.title = readText(json.title);
    this.color = readText(json.color);
    // An empty `icon` also gives way to `icon_url`, because `||` tests for truth, not presence.
    this.icon = readText(json.icon) || readText(json.icon_url);
    this.level = readOptionalNumber(json.level);
    this.permalink = readText(json.permalink);
    this.relativeLink = readText(json.relative_link);
    this.coursesCount = readOptionalNumber(json.courses_count);
    // Both spellings hold the number from `courses_count`.
    this.courseCount = this.coursesCount;
    this.dataKey = readText(required.dataKey);
  }

  static listFrom(value: unknown): TopologyNode[] {
    return readRecords(value).map((json) => new TopologyNode(json));
  }

  getGenericAnalyticsData() {
    return {};
  }
}
