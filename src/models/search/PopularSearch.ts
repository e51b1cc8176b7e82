import { readRecord, readRecords, readText } from '@kovani/platform/read';

/** A popular search, or one of the learner's recent searches (type "recent"). */
export default class PopularSearch {
  readonly label: string;
  readonly score: unknown;
  readonly type: string;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.label = readText(json.query);
    this.score = json.score;
    this.type = readText(json.type) || 'popular';
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): PopularSearch[] {
    return readRecords(value).map((json) => new PopularSearch(json));
  }

  getGenericAnalyticsData() {
    return { 'Search Term': this.label, 'Search Score': this.score, 'Search Type': this.type };
  }
}
