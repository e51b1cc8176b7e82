/*
 * Turns raw leaderboard records into texts for educator rows, and lists and shortens the subjects
 * to filter by.
 */
import { cachedByRecord } from '@kovani/app/models/modelOf';
import User from '@kovani/app/models/User';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readNumber, readOptionalNumber, readPath, readRecords, readText } from '@kovani/platform/read';

const { nFormatter } = formatUtils;

export const educatorRowOf = cachedByRecord((row) => {
  // 90 gives 1.5, which rounds to 2 and reads `mins`; 89 gives 1 and reads `min`, as 0 does.
  const minutes = Math.round(readNumber(row.watch_time) / 60);
  const own = readRecords(readPath(row, 'user.leaderboard_meta_info.value_props')).find(
    ({ type }) => type === 1,
  );
  // Undefined if no entry has type 1 or it holds no number. A value of 0 still yields a text.
  const value = readOptionalNumber(own?.value);
  return {
    rank: readNumber(row.rank),
    user: new User(row.user),
    minutesText: `${nFormatter(minutes, 1)} ${minutes < 2 ? 'min' : 'mins'}`,
    /** The figure of a goal that ranks by a measure of its own. */
    figureText:
      value === undefined ? '' : `${nFormatter(Math.round(value))} ${readText(own?.display_string)}`,
  };
});

/** The subjects in a goal's `leaderboardFilters`. */
export const subjectsOf = cachedByRecord((filters) =>
  readRecords(readPath(filters, 'EDUCATOR_PROFILE.topic_groups')).map(({ uid, name }) => ({
    id: readText(uid),
    name: readText(name),
  })),
);

/**
 * 16 characters stay whole; 17 become 14 and two dots.
 */
export const subjectChipText = (name: string) => (name.length > 16 ? `${name.slice(0, 14)}..` : name);
