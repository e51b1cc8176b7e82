import { withSave } from '@kovani/app/models/marks';
import type { UnknownRecord } from '@kovani/platform/read';
import type { ListFamily } from '../../lists/paginatedLists';
import { changeRows } from '../../sliceTools';
import { BOOKMARK_CONFIRMED } from './actionTypes';

type ChangeItem = (item: UnknownRecord) => UnknownRecord;

/**
 * Makes every list of a family follow the saves made on any screen. Pass `changeItems` if the items are
 * nested in the rows.
 */
export const withConfirmedSaves = (
  family: ListFamily,
  changeItems = (row: UnknownRecord, change: ChangeItem) => change(row),
): ListFamily => ({
  ...family,
  mapActionToKey: (action) =>
    BOOKMARK_CONFIRMED.includes(action.type) ? undefined : family.mapActionToKey(action),
  updateReducer(list, action) {
    if (!BOOKMARK_CONFIRMED.includes(action.type)) return family.updateReducer?.(list, action) ?? list;
    const mark: ChangeItem = (item) => (item.uid === action.uid ? withSave(item, action.isSaved) : item);
    return changeRows(list, (row) => changeItems(row, mark));
  },
  updateTypes: [...(family.updateTypes ?? []), ...BOOKMARK_CONFIRMED],
});
