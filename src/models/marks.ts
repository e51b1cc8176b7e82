import { readFlag, readNumber, type UnknownRecord } from '@kovani/platform/read';

/** What the signed-in learner did with a course, a list or a person, as the servers' records tell it. */

/** Some records say it in one field, some in the other. */
export const isSavedRecord = ({ bookmarked, is_saved }: UnknownRecord) =>
  readFlag(bookmarked) || readFlag(is_saved);

/** The record with both fields saying the same. */
export const withSavedMark = <Item extends UnknownRecord>(record: Item, isSaved: boolean) => ({
  ...record,
  bookmarked: isSaved,
  is_saved: isSaved,
});

/** The record after the learner saved it or took it back, its number of saves too; turned without a value. */
export function withSave<Item extends UnknownRecord>(record: Item, value?: unknown): Item {
  const isSaved = typeof value === 'boolean' ? value : !isSavedRecord(record);
  if (isSaved === isSavedRecord(record)) return record;
  const saved_count = Math.max(0, readNumber(record.saved_count) + (isSaved ? 1 : -1));
  return { ...withSavedMark(record, isSaved), saved_count };
}

/** The person after the learner followed or unfollowed them; turned without a value. */
export function withFollow<Person extends UnknownRecord>(person: Person, value?: unknown): Person {
  const isFollowing = typeof value === 'boolean' ? value : !readFlag(person.is_following);
  return isFollowing === readFlag(person.is_following)
    ? person
    : { ...person, is_following: isFollowing, isFollowing };
}
