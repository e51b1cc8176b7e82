/*
 * Answers the app's searches: suggestions while typing, full results with filters, and a
 * subscription search limited to one goal. All three start from the same ranked entries and differ
 * in how they narrow, cut and shape them by kind. Full results and the search log add to the
 * learner's set of past searches, which the popular searches and the search home page read back
 * newest first.
 */
import * as api from '@kovani/app/services/endpoints/search';
import { isRecord, parseJson, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { courseRecord } from '../records/courses';
import { collectionRecord, freeCourseRecord, freeLessonRecord } from '../records/freeContent';
import { nodeRecord, withParents } from '../records/goals';
import { personRecord } from '../records/people';
import { courses, coursesAbout } from '../world/courses';
import type { SyllabusNode } from '../world/goals';
import { languages } from '../world/languages';
import { type SearchEntry, search, similarNames } from '../world/search';
import { type ApiRequest, type Endpoint, get, page, post, Refusal } from './endpoint';
import { goalIn } from './goals';

/**
 * The order matters, as scores are counted down from 100 by position: the first gets 100 and the
 * sixth 95.
 */
const TRENDING = [
  'Rotational Motion',
  'Genetics',
  'Mole Concept',
  'Fundamental Rights',
  'Percentages',
  'Optics',
];

// Suggestions

function ancestorsOf({ parent }: SyllabusNode): readonly SyllabusNode[] {
  // Outermost ancestor first, and the node itself is left out, so the result reads as a path from
  // the top down.
  return parent ? [...ancestorsOf(parent), parent] : [];
}

function detailsOf(request: ApiRequest, { kind, thing }: SearchEntry) {
  if (kind === 'educator') {
    const { uid, username, avatar, followers_count, courses_count } = personRecord(request, thing);
    return {
      type: 'user',
      details: { uid, username, avatar, followers: followers_count, courses: courses_count },
    };
  }
  if (kind === 'place') {
    const { uid, level, relative_link, icon, courses_count } = nodeRecord(request, thing);
    const path = ancestorsOf(thing).map(({ name, level: at }) => ({ name, level: at }));
    const courses = coursesAbout(thing).length + courses_count;
    return { type: 'topology', details: { uid, level, relative_link, icon, courses, path } };
  }
  // Courses, lessons, programmes and lists all end up here and are suggested by their label alone.
  return { type: 'keyword', details: null };
}

function suggestions(request: ApiRequest) {
  // A set's add returns the set, which is truthy, so the filter keeps the first entry with a label
  // and remembers it in one step. This happens before the cut to twelve, so duplicates do not use
  // up places.
  const labels = new Set<string>();
  const distinct = search(request.value('query')).filter(
    ({ label }) => !labels.has(label) && labels.add(label),
  );
  return distinct.slice(0, 12).map((entry, index) => ({
    id: index + 1,
    rank: index + 1,
    label: entry.label,
    score: entry.popularity,
    ...detailsOf(request, entry),
  }));
}

// Results

interface Choice {
  /**
   * Can be a number, which is why readChoices compares ids as strings.
   */
  readonly id: string | number;
  readonly name: string;
  readonly context?: string;
}

/** The ways to narrow results down; the first choice of each is the usual one. */
const FILTERS: Readonly<Record<string, readonly Choice[]>> = {
  context: [
    { id: 'generic', context: 'generic', name: 'All of Kovani' },
    { id: 'user_lib', context: 'user_lib', name: 'My Library' },
    { id: 'zelra_only', context: 'zelra_only', name: 'Kovani Zelra' },
  ],
  entity_type: [
    { id: 'all', name: 'Everything' },
    { id: 'educators', name: 'Educators' },
  ],
  language: [
    { id: 'any', name: 'All languages' },
    ...languages.slice(0, 3).map(({ code, name }) => ({ id: code, name })),
  ],
  order: [
    { id: 'relevance', name: 'Relevance' },
    { id: 'popular', name: 'Most viewed' },
  ],
};

/** The choice in each filter, as the app sent it back. */
function readChoices(text: string): Readonly<Record<string, Choice | undefined>> {
  const applied = parseJson(text);
  if (applied !== null && !isRecord(applied)) throw new Refusal(400, 'The filters must be a record or null');
  return Object.fromEntries(
    Object.entries(FILTERS).map(([key, choices]) => {
      const { id, context } = readRecord(readRecord(applied)[key]);
      // The id is preferred and the context is the fallback. A value that matches no choice, such
      // as an order of "newest", falls back to the first choice, so each filter ends up with one.
      const wanted = readText(id) || readText(context);
      return [key, choices.find((choice) => String(choice.id) === wanted) ?? choices[0]];
    }),
  );
}

/**
 * The type sent to the app differs from the entry's kind in several cases, for example a lesson
 * goes out as "post". There is no default case, so a new kind needs its own branch here.
 */
function resultRecord(request: ApiRequest, { kind, thing }: SearchEntry): UnknownRecord {
  switch (kind) {
    case 'course':
      return { type: 'collection', value: freeCourseRecord(request, thing) };
    case 'lesson':
      return { type: 'post', value: freeLessonRecord(request, thing) };
    case 'programme':
      return { type: 'zelra_course', value: { uid: thing.uid, programme: courseRecord(request, thing) } };
    case 'educator':
      return { type: 'user', value: personRecord(request, thing) };
    case 'place':
      return { type: 'topology', value: withParents(request, thing) };
    case 'list':
      return { type: 'list', value: collectionRecord(request, thing) };
  }
}

function results(request: ApiRequest) {
  const query = request.value('query').trim();
  const choices = readChoices(request.value('filters'));
  const isIn = (filter: string, id: string) => choices[filter]?.id === id;
  // Entries without a language pass whichever language is chosen.
  const inLanguage = search(query).filter(
    ({ language }) => isIn('language', 'any') || !language || language.code === choices.language?.id,
  );
  // Sorts a copy, leaving the search result untouched. Entries of equal popularity keep their
  // order of relevance.
  const found = isIn('order', 'popular')
    ? inLanguage.toSorted((one, other) => other.popularity - one.popularity)
    : inLanguage;
  const { goal_uids } = request.state.learner;
  // Goals share topics, which would look alike.
  const isOwn = ({ kind, goal_uid }: SearchEntry) =>
    kind !== 'place' || !goal_uid || goal_uids.includes(goal_uid);
  // Filters the ranked list without regrouping it, so courses and lessons stay mixed in ranked
  // order.
  const ofKind = (...kinds: readonly SearchEntry['kind'][]) =>
    found.filter((entry) => kinds.includes(entry.kind) && isOwn(entry));

  // The branches are tried in order, so asking for educators wins over any context. The library
  // choice narrows the courses and lessons to those bookmarked.
  let rows = ofKind('course', 'lesson');
  if (isIn('entity_type', 'educators')) rows = ofKind('educator');
  else if (isIn('context', 'zelra_only')) rows = ofKind('programme');
  else if (isIn('context', 'user_lib'))
    rows = rows.filter(({ thing }) => request.state.bookmarks.has(thing.uid));

  const shown = page(request, rows, (entry) => resultRecord(request, entry));
  // Later pages carry just the rows. The extra sections and the search history belong to the first
  // page, so paging on does not record the query again.
  if (shown.previous) return shown;
  // A set keeps the order of insertion, so removing the query first moves a repeat to the end:
  // after a, b and a again it holds b, a. Adding alone would leave it in its old place.
  request.state.searches.delete(query);
  request.state.searches.add(query);
  // Drawn from the filtered and sorted entries, so language and order apply here too, while the
  // entity type and context choices do not.
  const section = (kind: SearchEntry['kind'], size: number) =>
    ofKind(kind)
      .slice(0, size)
      .map((entry) => resultRecord(request, entry));
  // The set drops a topic reached through two matching places, provided it is the same object.
  const related = new Set(
    ofKind('place').flatMap(({ thing }) => ('children' in thing ? thing.children : [])),
  );
  // Spelling suggestions appear when fewer than four entries of any kind were found after the
  // language filter, and number at most four.
  return {
    ...shown,
    dym: (found.length < 4 ? similarNames(query) : []).slice(0, 4).map((suggestion) => ({ suggestion })),
    related_searches: [...related].slice(0, 5).map(({ name }) => ({ query: name })),
    filters: Object.entries(FILTERS).map(([key, values]) => ({ key, values })),
    filters_applied: choices,
    users: section('educator', 6),
    zelra_courses: section('programme', 6),
    topologies: section('place', 8),
    search_meta: { sv3_searchable_group: 5 },
  };
}

// The search of a subscription responds in blocks.

const BLOCKS = [
  { type: 'courses', title: 'Courses', kind: 'programme' },
  { type: 'topics', title: 'Topics', kind: 'place' },
  { type: 'educators', title: 'Educators', kind: 'educator' },
  { type: 'free_courses', title: 'Free courses', kind: 'course' },
] as const;

function subscriptionResults(request: ApiRequest) {
  const goal = goalIn(request);
  const query = request.value('query');
  // Entries with a null goal belong to no particular goal and are kept.
  const found = search(query).filter(({ goal_uid }) => goal_uid === null || goal_uid === goal.uid);
  const isAll = request.query('see_all') === 'true';
  // With see_all set, only the block of the requested type remains and may hold 60 entries;
  // otherwise each block is cut to 4.
  const blocks = BLOCKS.filter(({ type }) => !isAll || type === request.query('type')).map(
    ({ type, title, kind }) => {
      const entries = found.filter((entry) => entry.kind === kind);
      const data = entries.slice(0, isAll ? 60 : 4).map((entry) => resultRecord(request, entry).value);
      // The count is taken before the cut, so ten matches give a count of 10 beside four records
      // of data.
      return { type, title, count: entries.length, data };
    },
  );
  // Blocks without matches are dropped, so the list can be empty.
  return { query, time: request.world.clock.now(), blocks: blocks.filter(({ count }) => count > 0) };
}

/**
 * Reverses a copy, so the stored order stays intact, and returns the five latest searches, newest
 * first.
 */
const recentSearches = ({ state }: ApiRequest) => [...state.searches].reverse().slice(0, 5);

export const searchEndpoints: readonly Endpoint[] = [
  get(api.suggestionsPath(':query?'), suggestions),
  ...([3, 4] as const).map((version) =>
    get(api.elaboratedSuggestionsPath(':query?', version, ':tap?', ':search?'), suggestions),
  ),
  get(api.popularSearchesPath(), (request) => [
    ...recentSearches(request).map((query) => ({ query, score: 1, type: 'recent' })),
    ...TRENDING.map((query, index) => ({ query, score: 100 - index, type: 'popular' })),
  ]),
  get('v1/search_v3/search/?q=:query&filters_applied=:filters', results),

  get(api.searchFeedPath(':goal'), (request) => {
    // Compares goals by identity, so it relies on courses holding the very object that goalIn
    // returns.
    const ofGoal = courses.filter(({ goal }) => goal === goalIn(request));
    return page(request, ofGoal, (course) => ({ type: 'course', data: courseRecord(request, course) }));
  }),
  get(api.searchHomePath(':goal'), (request) => {
    // Topics sit two levels below the goal, so the middle level is flattened away.
    const topics = goalIn(request).children.flatMap(({ children }) => children);
    return {
      time: request.world.clock.now(),
      blocks: [
        { type: 'recent_searches', title: 'Recent searches', data: recentSearches(request) },
        { type: 'topics', title: 'Popular topics', data: topics.map((topic) => nodeRecord(request, topic)) },
      ],
    };
  }),
  get('zelra_search/search?q=:query&goal_uid=:goal', subscriptionResults),
  post(api.searchLogPath(), null, ({ body, state }) => {
    const query = readText(body.query).trim();
    // Blank queries are not recorded, and one already in the set keeps its place.
    if (query) state.searches.add(query);
    return { success: true };
  }),
];
