import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import { favouriteEducatorsPath, followListPath } from '@kovani/app/services/endpoints/profiles';
import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import { defineAction } from '../defineRequest';
import { mapRows, type PagedListState, pagedList } from '../lists/pagedList';
import { onEveryPhase } from '../undo';
import { FOLLOW_USER } from './profile/actionTypes';

const readRow = (row: UnknownRecord) => new User(row);

function updateReducer<List extends PagedListState<User>>(list: List, change: UnknownRecord): List {
  const isFollowing = readFlag(change.isFollowing);
  return mapRows(list, (user) =>
    user.username === change.username && user.isFollowing !== isFollowing
      ? withChanges<User>(user, { isFollowing, is_following: isFollowing })
      : user,
  );
}

/** Shows a follow or unfollow that was made elsewhere. */
export const updateFollowUserFromEventBus = defineAction<{ username: string; isFollowing: boolean }>(
  'educators/FOLLOW_USER_EVENT',
);

/** A user's followers, or the users whom they follow. */
export const educatorsList = pagedList({
  name: 'educatorsList',
  request: 'educators/LOAD_EDUCATORS',
  address: followListPath,
  readRow,
});
educatorsList.updateOn(onEveryPhase(FOLLOW_USER, updateReducer));
educatorsList.updateOn(updateFollowUserFromEventBus.on(updateReducer));
export const getEducators = educatorsList.refresh;

export const favouriteEducatorsList = pagedList({
  name: 'favouriteEducatorsList',
  request: 'educators/LOAD_FAVOURITE_EDUCATORS',
  address: favouriteEducatorsPath,
  readRow,
});
