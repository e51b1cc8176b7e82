/*
 * Derives what a search suggestion shows below its label and whether it leads straight to a page.
 * `subTextOf` combines a follower count or syllabus path with a course count. Its helpers return
 * an empty text for anything that doesn't apply, and `join` drops these, so no separator is left
 * dangling.
 */
import type SearchResult from '@kovani/app/models/search/SearchResult';
import {
  CATEGORY,
  CONCEPT,
  GROUP,
  getLevelName,
  OBJECTIVE,
  TOPIC,
} from '@kovani/app/models/topology/topologyHelpers';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readNumber, readRecords, readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';

/** Whether a suggestion is a person or syllabus node that can be opened directly. */
export const isOpenable = ({ type, details }: SearchResult): boolean =>
  (type === 'user' || type === 'topology') && Boolean(details.uid);

/** The subtitle that distinguishes people or nodes with the same name. */
export function subTextOf({ type, details }: SearchResult): string {
  const courses = countText(details.courses, 'course');
  const about = type === 'user' ? countText(details.followers, 'follower') : pathText(details);
  return join([about, courses]);
}

/**
 * A missing count gives no text, but 0 gives '0 course'. The plural starts above 1, and only such
 * numbers are shortened by the formatter.
 */
function countText(count: unknown, word: string): string {
  if (count === undefined || count === null) return '';
  const number = readNumber(count);
  return number > 1 ? `${formatUtils.nFormatter(number)} ${word}s` : `${number} ${word}`;
}

/** As much of the syllabus path as is needed to identify the node. */
function pathText({ level, path }: SearchResult['details']): string {
  const ancestors = readRecords(path).map((place) => ({
    kind: getLevelName(place.level),
    name: readText(place.name),
  }));
  // A leading category is too general to help a topic, so [category, goal, group] becomes [goal,
  // group] and the topic shows 'NEET • Science'.
  const within = ancestors[0]?.kind === CATEGORY ? ancestors.slice(1) : ancestors;
  const names = (places: typeof ancestors) => join(places.map(({ name }) => name));
  // Looks at the direct parent alone: its name is returned if its kind is listed, otherwise the
  // result is empty, even if a listed kind stands further up.
  const lastIf = (...kinds: readonly (string | null)[]) =>
    names(ancestors.slice(-1).filter(({ kind }) => kinds.includes(kind)));
  switch (getLevelName(level)) {
    case OBJECTIVE:
      return lastIf(GROUP, CATEGORY);
    case GROUP:
      return lastIf(OBJECTIVE);
    case TOPIC:
      // A parent objective suffices by itself. Otherwise up to two nearest ancestors are shown,
      // which is nothing if a category was the sole one.
      return lastIf(OBJECTIVE) || names(within.slice(-2));
    case CONCEPT:
      // Filters the whole path, so a group between the two is skipped: [goal, group, topic] gives
      // 'NEET • Physics'.
      return names(ancestors.filter(({ kind }) => kind === OBJECTIVE || kind === TOPIC));
    default:
      return '';
  }
}

const join = (texts: readonly string[]) => texts.filter(Boolean).map(inserted).join(' • ');
