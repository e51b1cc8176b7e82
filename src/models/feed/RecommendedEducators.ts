/*
 * Pairs a goal's uid with the educators recommended for it. listFrom makes one instance for each
 * record, and the constructor leaves reading the raw results to User.listFrom.
 */
import { readRecord, readRecords, readText } from '@kovani/platform/read';
import User from '../User';

export default class RecommendedEducators {
  readonly goalUid: string;
  readonly recommendedEducators: readonly User[];

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.goalUid = readText(json.goal_uid);
    this.recommendedEducators = User.listFrom(json.results);
  }

  static listFrom(value: unknown): RecommendedEducators[] {
    return readRecords(value).map((json) => new RecommendedEducators(json));
  }
}
