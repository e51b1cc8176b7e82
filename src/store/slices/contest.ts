import { contestInfoPath } from '@kovani/app/services/endpoints/liveQuizzes';
import { getRequest, requestFamilies } from '../sliceTools';

const requests = requestFamilies('contest', ['FETCH_CONTEST_INFO']);

export const fetchContestInfo = (goalUid: string, contestUid: string) =>
  getRequest(requests.FETCH_CONTEST_INFO, contestInfoPath(goalUid, contestUid));
