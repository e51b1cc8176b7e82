import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** An autocomplete suggestion: a keyword, a person or a syllabus node. */
export default class SearchResult {
  readonly id: unknown;
  readonly rank: unknown;
  readonly label: string;
  readonly score: unknown;
  readonly type: string;
  /** Details of the person or node; empty for a keyword. */
  readonly details: UnknownRecord;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.id = isRecord(value) ? json.id : null;
    this.rank = json.rank;
    this.label = readText(json.label);
    this.score = json.score;
    this.type = readText(json.type);
    this.details = readRecord(json.details);
    this.dataKey = readText(json.dataKey);
  }

  static listFrom(value: unknown): SearchResult[] {
    return readRecords(value).map((json) => new SearchResult(json));
  }
}
