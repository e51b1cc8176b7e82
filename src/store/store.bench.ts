import { compare } from '../../scripts/compare';
import { API_SERVER } from '../services/servers';
import { rootReducer } from './rootReducer';
import { requests } from './slices/user/actionTypes';
import { successOf } from './sliceTools';
import { createAppStore } from './store';

const course = (index: number) => ({
  uid: `COURSE${index}`,
  name: `Course ${index} on motion, forces and energy`,
  bookmarked: index % 3 === 0,
  author: { uid: `EDUCATOR${index % 20}`, first_name: 'Asha' },
  programme: { goal: { uid: 'GOAL', name: 'Medical entrance' }, languages: [{ label: 'Hindi' }] },
});

/** The success of a list's request for a page of so many courses. */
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

compare('an action that concerns nobody, against copying the root state', {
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

const answer = pageOf('reader', 2000);
const text = JSON.stringify(answer.result);
const { dispatch } = createAppStore();
compare('an answer of 10,000 objects through the whole store, against parsing its text', {
  run: () => dispatch(answer),
  baseline: () => JSON.parse(text),
});
