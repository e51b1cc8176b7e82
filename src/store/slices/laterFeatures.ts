import type { UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const emptyReducer = reducerOf<UnknownRecord>({}, {});

/** State keys whose features are still to come. One that arrives takes its key from here to the root reducer. */
export const laterFeatures = {
  bookClass: emptyReducer,
  cardValidity: emptyReducer,
  contest: emptyReducer,
  educatorsList: emptyReducer,
  eventHandling: emptyReducer,
  externalApp: emptyReducer,
  feedback: emptyReducer,
  freshdesk: emptyReducer,
  leaderboardActions: emptyReducer,
  lesson: emptyReducer,
  liveQuiz: emptyReducer,
  priceHike: emptyReducer,
  sorvex: emptyReducer,
};
