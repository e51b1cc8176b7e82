/*
 * Times the store as its data grows: an action nobody handles, one more page for a long list, and
 * a large response. The first two call rootReducer directly on states that load has built, while
 * the last dispatches to a store from createAppStore.
 */
import Course from '@kovani/app/models/course/Course';
import { API_SERVER } from '@kovani/app/services/servers';
import { type RootState, rootReducer } from '@kovani/app/store/rootReducer';
import { completedCourses } from '@kovani/app/store/slices/user';
import { createAppStore } from '@kovani/app/store/store';
import { compare } from '../compare';

const course = (index: number) => ({
  uid: `COURSE${index}`,
  name: `Course ${index} on motion, forces and energy`,
  bookmarked: index % 3 === 0,
  author: { uid: `EDUCATOR${index % 20}`, first_name: 'Asha' },
  programme: { goal: { uid: 'GOAL', name: 'Medical entrance' }, languages: [{ label: 'Hindi' }] },
});

/** A list's success action for a page of `count` courses. */
const pageOf = (username: string, count: number, from = 0) => ({
  type: 'user/LOAD_COMPLETED_COURSES_SUCCESS',
  params: { key: username, args: [username], next: from > 0 ? 'next' : undefined },
  data: { rows: Array.from({ length: count }, (_, index) => new Course(course(from + index))), next: null },
});

/**
 * Follows the order of a real load: the list is expected first, then its page arrives.
 */
const load = (state: RootState, username: string, count: number) =>
  rootReducer(rootReducer(state, completedCourses.expect(username)), pageOf(username, count));

const learners = Array.from({ length: 50 }, (_, index) => `learner${index}`);
/**
 * Every learner's page counts from 0, so the 50 lists hold the same uids, COURSE0 to COURSE39.
 */
const state = learners.reduce(
  (held, username) => load(held, username, 40),
  rootReducer(undefined, { type: 'start' }),
);

compare('an action that no reducer handles, against copying the root state', {
  run: () => rootReducer(state, { type: 'nobody/CARES' }),
  baseline: () => ({ ...state }),
});

const longList = load(state, 'reader', 2000);
/**
 * Starts at COURSE2000, so none of its 20 uids is in the list yet, and its params say next, unlike
 * a first page's.
 */
const nextPage = pageOf('reader', 20, 2000);
const { results } = completedCourses.select(longList, 'reader');
compare('a page for a list of 2,000 among 50 others, against joining the rows', {
  run: () => rootReducer(longList, nextPage),
  baseline: () => [...results, ...nextPage.data.rows],
});

/**
 * Each course holds an author, a programme, a goal and a language, five objects with itself, so
 * 2,000 courses make 10,000.
 */
const response = {
  type: 'nobody/CARES',
  method: 'get',
  url: `${API_SERVER}/v1/courses/`,
  result: { results: Array.from({ length: 2000 }, (_, index) => course(index)) },
};
const text = JSON.stringify(response.result);
const { dispatch } = createAppStore();
compare('a response of 10,000 objects through the whole store, against parsing its text', {
  run: () => dispatch(response),
  baseline: () => JSON.parse(text),
});
