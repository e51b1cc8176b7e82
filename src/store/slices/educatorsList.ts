import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import { favouriteEducatorsPath, followListPath } from '@kovani/app/services/endpoints/profiles';
import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import { mapRows, type PagedListState, pagedList } from '../lists/pagedList';
import type { PlainAction } from '../requestAction';
import { atEachStep } from '../undo';
import { FOLLOW_USER } from './profile/actionTypes';

const readRow = (row: UnknownRecord) => new User(row);

function updateReducer<List extends PagedListState<User>>(list: List, action: PlainAction): List {
  const isFollowing = readFlag(action.isFollowing);
  return mapRows(list, (user) =>
    user.username === action.username && user.isFollowing !== isFollowing
      ? withChanges<User>(user, { isFollowing, is_following: isFollowing })
      : user,
  );
}

/** A user's followers, or the users whom they follow. */
export const educatorsList = pagedList({
  name: 'educatorsList',
  request: 'educators/LOAD_EDUCATORS',
  address: followListPath,
  readRow,
});
educatorsList.updateOn(atEachStep(FOLLOW_USER, updateReducer));

export const favouriteEducatorsList = pagedList({
  name: 'favouriteEducatorsList',
  request: 'educators/LOAD_FAVOURITE_EDUCATORS',
  address: favouriteEducatorsPath,
  readRow,
});
