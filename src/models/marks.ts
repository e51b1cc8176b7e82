import { readFlag, readNumber, type UnknownRecord } from '@kovani/platform/read';

/** Helpers for the saved and followed flags on course, list and user records. */

/** The server uses either field, depending on the record. */
export const isSavedRecord = ({ bookmarked, is_saved }: UnknownRecord) =>
  readFlag(bookmarked) || readFlag(is_saved);

/** Sets both saved flags. */
export const withSavedMark = <Item extends UnknownRecord>(record: Item, isSaved: boolean) => ({
  ...record,
  bookmarked: isSaved,
  is_saved: isSaved,
});

/** Sets the saved flag and updates the save count; toggles if `value` is omitted. */
export function withSave<Item extends UnknownRecord>(record: Item, value?: unknown): Item {
  const isSaved = typeof value === 'boolean' ? value : !isSavedRecord(record);
  if (isSaved === isSavedRecord(record)) return record;
  const saved_count = Math.max(0, readNumber(record.saved_count) + (isSaved ? 1 : -1));
  return { ...withSavedMark(record, isSaved), saved_count };
}

/** Sets the followed flag; toggles if `value` is omitted. */
export function withFollow<Person extends UnknownRecord>(person: Person, value?: unknown): Person {
  const isFollowing = typeof value === 'boolean' ? value : !readFlag(person.is_following);
  return isFollowing === readFlag(person.is_following)
    ? person
    : { ...person, is_following: isFollowing, isFollowing };
}
