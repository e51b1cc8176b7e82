import { readFlag, type UnknownRecord } from '@kovani/platform/read';

/** The server uses either field, depending on the record. */
export const isSavedRecord = ({ bookmarked, is_saved }: UnknownRecord) =>
  readFlag(bookmarked) || readFlag(is_saved);
