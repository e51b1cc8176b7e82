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
  /** In milliseconds, on the servers' clock. It has passed if they call the subscription expired, whatever its dates. */
  readonly endsAt: number;
  readonly started_at: string;
  readonly expired_at: string;
}

/** Milliseconds until it ends; negative once it has. */
export const timeLeftOf = ({ endsAt }: Pick<SubscriptionEntry, 'endsAt'>) => endsAt - serverNow();

export const isRunning = (entry: Pick<SubscriptionEntry, 'endsAt'>) => timeLeftOf(entry) > 0;

/** Parses a list of subscriptions that the server made at a time, dropping entries without a goal. */
export function readSubscriptionEntries(value: unknown, madeAt: number): readonly SubscriptionEntry[] {
  return readRecords(value)
    .map((json) => readEntry(json, madeAt))
    .filter((entry) => entry.subscription.value.uid !== '');
}

function readEnd({ time_remaining, expired_at }: UnknownRecord, madeAt: number): number {
  const secondsLeft = readOptionalNumber(time_remaining);
  if (secondsLeft !== undefined && secondsLeft <= 0) return 0;
  return readDate(expired_at)?.getTime() ?? madeAt + 1000 * (secondsLeft ?? 0);
}

function readEntry(json: UnknownRecord, madeAt: number): SubscriptionEntry {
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
    endsAt: readEnd(json, madeAt),
    started_at: readText(json.started_at),
    expired_at: readText(json.expired_at),
  };
}
