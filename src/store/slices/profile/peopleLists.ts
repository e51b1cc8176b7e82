import type { ListFamilies } from '../../lists/paginatorState';
import { listTypes } from '../../sliceTools';
import { requests } from './actionTypes';

/** An educator's course lists, keyed by username. */
export const peopleLists: ListFamilies = {
  educatorLists: {
    types: listTypes(requests.LOAD_EDUCATOR_LISTS),
    mapActionToKey: ({ username }) => username,
  },
};
