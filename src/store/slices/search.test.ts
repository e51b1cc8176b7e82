/*
 * Drives the search slice and the plan's search through a sample store and service, and checks the
 * rows, sections, suggestions and spellings that end up in the state. Each test begins with
 * open(), whose helpers read the current state at each call and so stay usable after later
 * dispatches. Some checks look at the URL that was sent, others at object identity, where
 * unchanged state must be the same object and not merely an equal one.
 */
import Course, { Lesson } from '@kovani/app/models/course/Course';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as search from './search';
import * as zelraSearch from './zelraSearch';

const { goal } = fixtures;

function open() {
  const { store, service } = createTestStore();
  const results = (type?: search.SeeAllType) => search.selectSearchResults(store.getState(), type);
  const state = () => store.getState().search;
  return {
    ...store,
    service,
    results,
    state,
    // Compares model classes, not fields, so a row read into the wrong model shows up.
    kinds: () => new Set(results().results.map((item) => item.constructor)),
    topics: () => state().topologies?.map(({ name }) => name),
    // The query of the request sent last. Before any request, the empty string makes new URL
    // throw.
    lastQuery: () => new URL(service.requests.at(-1)?.url ?? '').searchParams,
  };
}

it('finds items by kind, page by page, with filters', async () => {
  const { dispatch, results, state, kinds, topics } = open();
  await dispatch(search.getSearchResults('mechanics', false));
  const { total = 0 } = results();
  // The first page must not hold everything, or the loop below would have no page to load.
  expect(total).toBeGreaterThan(results().results.length);
  expect(topics()).toContain('Mechanics');
  expect(state().zelraCourses?.length).toBeGreaterThan(0);
  expect(state().relatedSearches).toContain('Kinematics');
  const sections = state().topologies;
  // next is set while a page remains, so the loop ends with the rows of all pages.
  while (results().next) await dispatch(search.getSearchResults('mechanics', true));
  expect(results().results).toHaveLength(total);
  expect(kinds()).toEqual(new Set([Course, Lesson]));
  // Later pages must not replace the sections that came with the first.
  expect(state().topologies).toBe(sections);

  const hindi = state()
    .filters?.find(({ key }) => key === 'language')
    ?.values?.find(({ name }) => name === 'Hindi');
  dispatch(search.resetSearchResults());
  expect(state().resetResults).toBe(true);
  // loadMore is true, yet the filters travel only in the first page's URL: the smaller total shows
  // that the list started over after the reset.
  await dispatch(search.getSearchResults('mechanics', true, { language: hindi }));
  expect(results().total).toBeLessThan(total);
  expect(state().appliedFilters).toMatchObject({ language: { name: 'Hindi' } });
});

it.each(['a&b=c#d', '100% हिंदी?', '", "x": "../../"', '/?q=other&limit=999'])(
  'sends the query "%s" unchanged',
  async (words) => {
    const { dispatch, lastQuery } = open();
    const filters = { context: { context: words } };
    await dispatch(search.getSearchResults(words, false, filters, false, undefined, words, words));
    const query = Object.fromEntries(lastQuery());
    // With the last query, an unescaped & would add limit=999 to the URL.
    expect(query).toMatchObject({ limit: '3', q: words, tap_id: words, request_id: words });
    expect(JSON.parse(query.filters_applied ?? '')).toEqual(filters);
    await dispatch(search.getAutoCompleteElaboratedData(words));
    expect(lastQuery().get('q')).toBe(words);
    await dispatch(zelraSearch.getZelraSearchResults(words, words, goal.uid));
    expect(Object.fromEntries(lastQuery())).toMatchObject({ q: words, context: words, goal_uid: goal.uid });
  },
);

it('shows the results of the latest query, whichever response arrives last', async () => {
  const { dispatch, service, results, state, topics } = open();
  // Holds back the answer to the first query until the second one's is in the state.
  service.faults.add({ path: 'q=optics', delay: 40 });
  const late = dispatch(search.getSearchResults('optics', false));
  const lateSuggestions = dispatch(search.getAutoCompleteData('optics'));
  dispatch(search.resetSearchResults());
  await Promise.all([
    dispatch(search.getSearchResults('genetics', false)),
    dispatch(search.getAutoCompleteData('genetics')),
  ]);
  const shown = [results().results, state().topologies, state().suggestions];
  await Promise.all([late, lateSuggestions]);
  // The late responses must change neither rows, sections nor suggestions.
  expect([results().results, state().topologies, state().suggestions]).toEqual(shown);
  expect(state().loading).toBe(false);
  expect(new Set(topics())).toEqual(new Set(['Genetics']));
});

it('keeps the screen’s sections when "See all" or the plan’s search is opened', async () => {
  const { dispatch, getState, state } = open();
  await dispatch(search.getSearchResults('physics', false));
  const before = state();
  dispatch(search.resetSearchResults('educators'));
  await dispatch(
    search.getSearchResults('physics', false, { entity_type: { id: 'educators' } }, true, 'educators'),
  );
  const blocks = () => getState().zelraSearch.blocks?.map(({ type }) => type);
  await dispatch(zelraSearch.getZelraSearchResults('physics', 'home', goal.uid));
  expect(blocks()).toContain('educators');
  await dispatch(zelraSearch.getSearchHome(goal.uid));
  // Opening the search home replaces the blocks of the plan's search but keeps its query, as the
  // next check shows.
  expect(blocks()).toEqual(['recent_searches', 'topics']);
  expect(getState().zelraSearch).toMatchObject({ loading: false, query: 'physics' });
  // The reducer may not even copy its state for a "See all" search: an equal copy would fail here.
  expect(state()).toBe(before);
});

it('offers other spellings, and remembers recent searches', async () => {
  const { dispatch, state } = open();
  await dispatch(search.getSearchResults('Mechanisc', false));
  expect(state().dym).toEqual(['Mechanics']);
  await dispatch(search.getPopularSearchesData());
  // The misspelt query sent just before heads the list as a recent one.
  expect(state().popularSearches?.[0]).toMatchObject({ label: 'Mechanisc', type: 'recent' });
});
