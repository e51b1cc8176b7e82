import {
  readSubscriptionPlan,
  type SubscriptionPlan,
} from '@kovani/app/models/subscription/SubscriptionPlan';
import {
  isRecord,
  readFlag,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

/** A plan priced with a referral code. */
export interface ReferralPlan {
  /** The discount. */
  readonly referral: UnknownRecord;
  readonly subscription: SubscriptionPlan;
}

/** A goal's plans, and which of them the learner chose. */
export interface GoalPricing {
  readonly result?: {
    readonly goal: { readonly uid: string; readonly name: string; readonly icon: string };
    readonly subscriptions: readonly SubscriptionPlan[];
  };
  readonly selectedPricing?: SubscriptionPlan;
  readonly selectedPricingWithReferral?: ReferralPlan;
}

export function readGoalPricing(value: unknown): NonNullable<GoalPricing['result']> {
  const body = readRecord(value);
  const goal = readRecord(body.goal);
  return {
    goal: { uid: readText(goal.uid), name: readText(goal.name), icon: readText(goal.icon) },
    subscriptions: readRecords(body.subscriptions).map(readSubscriptionPlan),
  };
}

/** Screens may add their own fields to a plan from the store. */
export const isPlan = (value: unknown): value is SubscriptionPlan =>
  isRecord(value) && typeof value.uid === 'string';

export const isReferralPlan = (value: unknown): value is ReferralPlan =>
  isRecord(value) && isPlan(value.subscription);

export interface FeedbackForm {
  readonly uid: string;
  /** Empty if the learner has never submitted the form. */
  readonly last_submitted_at: string;
  readonly choices: readonly FeedbackChoice[];
}

interface FeedbackChoice {
  readonly id: number;
  /** The number of stars as text where the form asks for a rating. */
  readonly description: string;
  readonly options: readonly { readonly id: number; readonly name: string; readonly value: unknown }[];
  readonly latest_feedback: { readonly is_selected: boolean; readonly review_text: string };
}

export function readFeedbackForm(value: unknown): FeedbackForm {
  const form = readRecord(value);
  return {
    uid: readText(form.uid),
    last_submitted_at: readText(form.last_submitted_at),
    choices: readRecords(form.choices).map((choice) => {
      const latest = readRecord(choice.latest_feedback);
      return {
        id: readNumber(choice.id),
        description: readText(choice.description),
        options: readRecords(choice.options).map(({ id, name, value: worth }) => ({
          id: readNumber(id),
          name: readText(name),
          value: worth,
        })),
        latest_feedback: {
          is_selected: readFlag(latest.is_selected),
          review_text: readText(latest.review_text),
        },
      };
    }),
  };
}

/** Creates a reader for an object whose named fields share a type: `recordWith(readText, 'name', 'code')`. */
export const recordWith =
  <Value, Name extends string>(read: (value: unknown) => Value, ...names: readonly Name[]) =>
  (value: unknown): UnknownRecord & Readonly<Record<Name, Value>> => {
    const record = readRecord(value);
    const members = Object.fromEntries(names.map((name) => [name, read(record[name])]));
    // The cast is safe: the type of `fromEntries` just loses the key names.
    return { ...record, ...(members as Record<Name, Value>) };
  };
