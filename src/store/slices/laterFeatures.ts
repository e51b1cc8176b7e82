import type { UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const emptyReducer = reducerOf<UnknownRecord>({}, {});

/** Placeholder keys for features that aren't built yet. Move a key to the root reducer with its feature. */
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
