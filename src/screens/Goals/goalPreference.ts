import { readFlag, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** A question about the learner, such as the class that they are in. */
export type GoalPreference = ReturnType<typeof readPreference>;
export const readPreference = (record: UnknownRecord) => ({
  uid: readText(record.uid),
  description: readText(record.description),
  options: readRecords(record.options).map((option) => ({
    uid: readText(option.uid),
    description: readText(option.description),
    is_selected: readFlag(option.is_selected),
  })),
});
