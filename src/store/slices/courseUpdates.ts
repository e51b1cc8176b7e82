import { storiesPath, updatesSeenPath } from '@kovani/app/services/endpoints/feeds';
import type { ListFamilies } from '../lists/paginatorState';
import { getRequest, listTypes, requestFamilies } from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const requests = requestFamilies('courseUpdates', ['GET_SEEN_DETAILS', 'LOAD_STORIES']);

/** The response's `is_unread` says whether the course's channel has new posts. */
export const getUpdatesSeenDetails = (channelUid: string) =>
  getRequest(requests.GET_SEEN_DETAILS, updatesSeenPath(channelUid));

/** Educators' posts to a course's learners, keyed by channel. */
export const getChannelStories = (channelUid: string, loadMore = false, reset = false) =>
  getInfiniteListDispatchAction(
    storiesPath(channelUid),
    (address) => getRequest(requests.LOAD_STORIES, address, { key: channelUid, resetWithoutEmpty: reset }),
    'channelStories',
    channelUid,
    reset,
  )(loadMore);

export const courseUpdateLists: ListFamilies = {
  channelStories: { types: listTypes(requests.LOAD_STORIES), mapActionToKey: ({ key }) => key },
};
