/*
 * Flattens a leaderboard row and the user nested in it into one object. The two records each have
 * a `uid`: the row's own becomes `sessionUid`, the user's becomes `uid`.
 */
import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  readFlag,
  readNumber,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** One row of a test's or a quiz's leaderboard. */
export class TestLeaderboardEntry {
  /** 0 for none. */
  readonly rank: number;
  readonly correctCount: number;
  readonly score: number;
  /** Seconds. */
  readonly timeTaken: number;
  /**
   * Read from a field of its own, not worked out from `timeTaken`, so the two need not agree.
   */
  readonly timeTakenInMs: number;
  readonly sessionUid: string;
  /** The row's solution document. */
  readonly pdfUrl: string;
  /** The learner's uid; null for one who is unknown, whose row still takes its place. */
  readonly uid: string | null;
  readonly firstName: string;
  readonly lastName: string;
  readonly fullName: string;
  readonly username: string;
  readonly avatar: string | undefined;
  readonly hasZelraSubscription: boolean;

  constructor(row: UnknownRecord = {}) {
    const extras = optional(row);
    const user = readRecord(extras.user);
    this.rank = readNumber(row.rank);
    this.correctCount = readNumber(extras.correct_count);
    this.score = readNumber(extras.score);
    this.timeTaken = readNumber(extras.time_taken);
    this.timeTakenInMs = readNumber(extras.time_taken_in_ms);
    this.sessionUid = readText(extras.uid);
    this.pdfUrl = readText(extras.pdf_url);
    // An empty uid becomes null, so rows of unknown learners can be told apart by a plain null
    // check and don't share an empty string as their id.
    this.uid = readText(user.uid) || null;
    this.firstName = formatUtils.toUpperCaseFirst(readText(user.first_name));
    this.lastName = formatUtils.toUpperCaseFirst(readText(user.last_name));
    // With one of the names empty, the template leaves a space at that end, which `trim` removes.
    this.fullName = `${this.firstName} ${this.lastName}`.trim();
    this.username = readText(user.username);
    this.avatar = readOptionalText(user.avatar);
    this.hasZelraSubscription = readFlag(optional(user).has_zelra_subscription);
  }
}

export const readLeader = (row: unknown) => new TestLeaderboardEntry(readRecord(row));
