import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** A search filter; its option values are sent back to the server unchanged. */
export default class SearchFilter {
  readonly key: string;
  readonly values: readonly UnknownRecord[] | null;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.key = readText(json.key);
    this.values = Array.isArray(json.values) ? readRecords(json.values) : null;
  }

  static listFrom(value: unknown): SearchFilter[] {
    return readRecords(value).map((json) => new SearchFilter(json));
  }
}
