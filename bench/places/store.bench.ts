import { API_SERVER } from '@kovani/app/services/servers';
import { rootReducer } from '@kovani/app/store/rootReducer';
import { requests } from '@kovani/app/store/slices/user/actionTypes';
import { updateEnrollStatusLocal } from '@kovani/app/store/slices/zelra';
import { requests as zelraRequests } from '@kovani/app/store/slices/zelra/actionTypes';
import { successOf } from '@kovani/app/store/sliceTools';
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
  type: successOf(requests.LOAD_COMPLETED_COURSES),
  key: username,
  method: 'get',
  url: `${API_SERVER}/v1/user/${username}/completed_courses/`,
  result: { results: Array.from({ length: count }, (_, index) => course(from + index)), next: null },
});

const learners = Array.from({ length: 50 }, (_, index) => `learner${index}`);
const state = learners.reduce(
  (held, username) => rootReducer(held, pageOf(username, 40)),
  rootReducer(undefined, { type: 'start' }),
);

compare('an action that no reducer handles, against copying the root state', {
  run: () => rootReducer(state, { type: 'nobody/CARES' }),
  baseline: () => ({ ...state }),
});

const longList = rootReducer(state, pageOf('reader', 2000));
const nextPage = pageOf('reader', 20, 2000);
const rows = longList.paginator.completedCourses.reader?.results ?? [];
compare('a page for a list of 2,000 among 50 others, against joining the rows', {
  run: () => rootReducer(longList, nextPage),
  baseline: () => [...rows, ...nextPage.result.results],
});

const blocks = Array.from({ length: 50 }, (_, index) => ({
  type: 'popular_courses',
  data: Array.from({ length: 20 }, (_, place) => course(index * 20 + place)),
}));
const withFeed = rootReducer(state, {
  type: successOf(zelraRequests.LOAD_GOAL_HOME_FEED),
  key: 'GOAL',
  result: { results: blocks, next: null },
});
const enrolment = updateEnrollStatusLocal('COURSE500', true);
compare('an enrolment in a feed of 50 blocks with 1,000 courses, against looking at each', {
  run: () => rootReducer(withFeed, enrolment),
  baseline: () => blocks.map(({ data }) => data.some(({ uid }) => uid === 'COURSE500')),
});

const answer = pageOf('reader', 2000);
const text = JSON.stringify(answer.result);
const { dispatch } = createAppStore();
compare('a response of 10,000 objects through the whole store, against parsing its text', {
  run: () => dispatch(answer),
  baseline: () => JSON.parse(text),
});
