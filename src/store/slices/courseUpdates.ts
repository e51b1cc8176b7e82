import { updatesSeenPath } from '@kovani/app/services/endpoints/feeds';
import { getRequest, requestFamily } from '../sliceTools';

const GET_SEEN_DETAILS = requestFamily('courseUpdates/GET_SEEN_DETAILS');

/** The response's `is_unread` says whether the course's channel has new posts. */
export const getUpdatesSeenDetails = (channelUid: string) =>
  getRequest(GET_SEEN_DETAILS, updatesSeenPath(channelUid), { hideGloabalErrorToast: true });
