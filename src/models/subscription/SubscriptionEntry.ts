import { readDate } from '@kovani/app/utils/calendar';
import { serverNow } from '@kovani/app/utils/serverTime';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** One of the learner's subscriptions, active or expired. */
export interface SubscriptionEntry {
  readonly subscription: {
    /** A plan type code. */
    readonly type: number;
    readonly uid: string;
    readonly name: string;
    readonly title: string;
    /** Days. */
    readonly duration: number;
    readonly is_bonus: boolean;
    /** The goal that it covers. */
    readonly value: {
      readonly uid: string;
      readonly name: string;
      readonly title: string;
      readonly is_practice_session: boolean;
    };
  };
  /** Seconds; above 0 while the subscription is active. */
  readonly time_remaining: number;
  readonly started_at: string;
  readonly expired_at: string;
}

/** Parses a list of subscriptions, dropping entries without a goal. */
export function readSubscriptionEntries(value: unknown): readonly SubscriptionEntry[] {
  return readRecords(value)
    .map(readEntry)
    .filter((entry) => entry.subscription.value.uid !== '');
}

const secondsUntil = (time: unknown) => ((readDate(time)?.getTime() ?? 0) - serverNow()) / 1000;

function readEntry(json: UnknownRecord): SubscriptionEntry {
  const subscription = readRecord(json.subscription);
  const goal = readRecord(subscription.value);
  return {
    subscription: {
      type: readNumber(subscription.type),
      uid: readText(subscription.uid),
      name: readText(subscription.name),
      title: readText(optional(subscription).title),
      duration: readNumber(subscription.duration),
      is_bonus: readFlag(subscription.is_bonus),
      value: {
        uid: readText(goal.uid),
        name: readText(goal.name),
        title: readText(goal.title),
        is_practice_session: readFlag(goal.is_practice_session),
      },
    },
    time_remaining: readOptionalNumber(json.time_remaining) ?? secondsUntil(json.expired_at),
    started_at: readText(json.started_at),
    expired_at: readText(json.expired_at),
  };
}
