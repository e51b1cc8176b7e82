import User from '@kovani/app/models/User';
import { favouriteEducatorsPath, followListPath } from '@kovani/app/services/endpoints/profiles';
import type { UnknownRecord } from '@kovani/platform/read';
import { pagedList } from '../lists/pagedList';

const readRow = (row: UnknownRecord) => new User(row);

/** A user's followers, or the users whom they follow. */
export const educatorsList = pagedList({
  name: 'educatorsList',
  request: 'educators/LOAD_EDUCATORS',
  url: followListPath,
  readRow,
});
export const getEducators = educatorsList.refresh;

export const favouriteEducatorsList = pagedList({
  name: 'favouriteEducatorsList',
  request: 'educators/LOAD_FAVOURITE_EDUCATORS',
  url: favouriteEducatorsPath,
  readRow,
});
