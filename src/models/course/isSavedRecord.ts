import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** The server uses either field, depending on the record. */
export function isSavedRecord(record: UnknownRecord) {
  const { bookmarked, is_saved } = optional(record);
  return readFlag(bookmarked) || readFlag(is_saved);
}
