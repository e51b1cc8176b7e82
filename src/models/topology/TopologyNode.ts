import {
  isRecord,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { requiredField } from '@kovani/platform/requiredField';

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
  readonly coursesCount: number;
  readonly courseCount: number;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.uid = readText(requiredField(json, 'uid'));
    this.id = isRecord(value) ? this.uid : null;
    this.name = readText(requiredField(json, 'name'));
    this.title = readText(json.title);
    this.color = readText(json.color);
    this.icon = readText(json.icon) || readText(json.icon_url);
    this.level = readOptionalNumber(json.level);
    this.permalink = readText(json.permalink);
    this.relativeLink = readText(json.relative_link);
    this.coursesCount = readNumber(json.courses_count);
    this.courseCount = this.coursesCount;
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): TopologyNode[] {
    return readRecords(value).map((json) => new TopologyNode(json));
  }

  getGenericAnalyticsData() {
    return {};
  }
}
