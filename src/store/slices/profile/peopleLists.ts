import { withSave } from '@kovani/app/models/marks';
import type { ListFamilies } from '../../lists/paginatorState';
import type { PlainAction } from '../../requestAction';
import { changeRows, listTypes, type RequestFamily } from '../../sliceTools';
import * as types from './actionTypes';

const { requests } = types;

const ofUser = (request: RequestFamily, reset?: string) => ({
  types: listTypes(request, reset),
  mapActionToKey: ({ username }: PlainAction) => username,
});

/** Profile lists, keyed by username or by a key of their own. */
export const peopleLists: ListFamilies = {
  educatorCourses: ofUser(requests.LOAD_EDUCATOR_RECENT_COURSES),
  educatorCoursesAndFilters: ofUser(requests.LOAD_EDUCATOR_COURSES_FILTERS, types.RESET_EDUCATOR_COURSES),
  educatorLists: {
    ...ofUser(requests.LOAD_EDUCATOR_LISTS),
    updateReducer: (list, { type, uid, isSaved }) =>
      type === types.TOGGLE_EDUCATOR_LIST
        ? changeRows(list, (row) => (row.uid === uid ? withSave(row, isSaved) : row))
        : list,
    updateTypes: [types.TOGGLE_EDUCATOR_LIST],
  },
  educatorTestimonials: {
    types: listTypes(requests.LOAD_EDUCATOR_TESTIMONIALS),
    mapActionToKey: ({ key }) => key,
  },
  learnerCourses: ofUser(requests.LOAD_LEARNER_COURSES),
  learnerZelraCourses: ofUser(requests.LOAD_LEARNER_ZELRA_COURSES),
  leaderboard: { types: listTypes(requests.LOAD_LEADERBOARD_DATA), mapActionToKey: ({ key }) => key },
};
