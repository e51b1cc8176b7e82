/*
 * Copies values from responses and the host app, field by field, into the records that the user
 * slice stores. Fields that aren't listed here are dropped. Some readers run when a request reads
 * its response, others only in the reducer, on values that came with an action. Optional readers
 * serve where a missing value must stay distinguishable from a real one.
 */
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalFlag,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { rowsOf } from '../../sliceTools';
import type {
  AccessControl,
  ExperimentThreshold,
  GoalPreference,
  PreferenceQuestion,
  TalkQuestion,
  TalkStatus,
} from './types';

/**
 * Tells a missing list from an empty one: anything but an array gives undefined, and
 * `checkAccessControl` then puts an empty list in its place.
 */
const readPreferences = (value: unknown): readonly GoalPreference[] | undefined =>
  Array.isArray(value)
    ? readRecords(value).map((preference) => ({
        pref_type: readNumber(preference.pref_type),
        uid: readOptionalText(preference.uid),
        description: readText(preference.description),
      }))
    : undefined;

/**
 * The optional fields leave the default to the caller. `checkAccessControl` fills in
 * `is_first_contest` and `onboarding_pref_list`, while permissions from the launch are stored as
 * they are read.
 */
export function readAccessControl(value: unknown): AccessControl {
  const record = readRecord(value);
  return {
    check_cash_payment_status: readFlag(record.check_cash_payment_status),
    tesk_sub_exists: readFlag(record.tesk_sub_exists),
    is_first_contest: readOptionalFlag(record.is_first_contest),
    has_attempted_contest: readFlag(record.has_attempted_contest),
    is_platform_unlocked: readOptionalFlag(record.is_platform_unlocked),
    onboarding_pref_list: readPreferences(record.onboarding_pref_list),
  };
}

export function readPreferenceQuestions(value: unknown): readonly PreferenceQuestion[] {
  return rowsOf(value).map((question) => ({
    pref_type: readNumber(question.pref_type),
    description: readText(question.description),
    options: readRecords(question.options).map((option) => ({
      uid: readText(option.uid),
      description: readText(option.description),
    })),
  }));
}

/**
 * The reducer calls this only for a record. Any other saved status clears the goal's entry instead
 * of being read into a status of defaults.
 */
export function readTalkStatus(value: unknown): TalkStatus {
  const record = readRecord(value);
  return {
    state: readOptionalNumber(record.state),
    is_repeat_user: readFlag(record.is_repeat_user),
    alternate_phone_text: readText(record.alternate_phone_text),
    time_to_show: readNumber(record.time_to_show),
  };
}

export function readTalkQuestions(value: unknown): readonly TalkQuestion[] {
  return rowsOf(value).map((question) => ({
    uid: readText(question.uid),
    content: readText(question.content),
    question_category: readOptionalNumber(question.question_category),
    question_type: readOptionalNumber(question.question_type),
    credit: readNumber(question.credit),
    options: readRecords(question.options).map((option) => ({
      uid: readText(option.uid),
      content: readText(option.content),
    })),
  }));
}

/**
 * Entries that aren't records are dropped, so a key is in the result only if it came with a
 * threshold. Either date in it can still be undefined.
 */
export function readExperimentThresholds(value: unknown): Readonly<Record<string, ExperimentThreshold>> {
  const thresholds = Object.entries(readRecord(value)).filter(([, threshold]) => isRecord(threshold));
  return Object.fromEntries(
    thresholds.map(([key, threshold]) => {
      const { date_joined, date_joined_dev } = readRecord(threshold);
      return [
        key,
        {
          date_joined: readOptionalNumber(date_joined),
          date_joined_dev: readOptionalNumber(date_joined_dev),
        },
      ];
    }),
  );
}

/** The seconds of special classes that are still free today. Without a limit in the response, all are. */
export function readFreeSeconds(response: unknown): number {
  const { daily_watch_limit, today_watch_time } = readRecord(readRecord(response).data);
  const limit = readOptionalNumber(daily_watch_limit);
  // Both fields are in minutes: a limit of 60 with 45 watched leaves 15 * 60 = 900 seconds.
  // Nothing clamps the result, so 75 watched gives -900.
  return limit === undefined ? Number.POSITIVE_INFINITY : (limit - readNumber(today_watch_time)) * 60;
}
