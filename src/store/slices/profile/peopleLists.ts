import { withSave } from '@kovani/app/models/marks';
import type { ListFamilies } from '../../lists/paginatorState';
import { changeRows, listTypes } from '../../sliceTools';
import { withConfirmedSaves } from '../userFeed/confirmedSaves';
import * as types from './actionTypes';

const { requests } = types;

/** An educator's course lists, keyed by username. */
export const peopleLists: ListFamilies = {
  educatorLists: withConfirmedSaves({
    types: listTypes(requests.LOAD_EDUCATOR_LISTS),
    mapActionToKey: ({ username }) => username,
    updateReducer: (list, { type, uid, isSaved }) =>
      type === types.TOGGLE_EDUCATOR_LIST
        ? changeRows(list, (row) => (row.uid === uid ? withSave(row, isSaved) : row))
        : list,
    updateTypes: [types.TOGGLE_EDUCATOR_LIST],
  }),
};
