import { updatesSeenPath } from '../../services/endpoints/feeds';
import { getRequest, requestFamilies } from '../sliceTools';

const requests = requestFamilies('courseUpdates', ['GET_SEEN_DETAILS']);

/** Whether the learner has seen what is new in a course's channel; `is_unread` of the answer says it. */
export const getUpdatesSeenDetails = (channelUid: string) =>
  getRequest(requests.GET_SEEN_DETAILS, updatesSeenPath(channelUid));
