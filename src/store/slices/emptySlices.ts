import type { UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const emptyReducer = reducerOf<UnknownRecord>({}, {});

/** Root keys of features that keep no state of their own. */
export const emptySlices = {
  bookClass: emptyReducer,
  educatorsList: emptyReducer,
  eventHandling: emptyReducer,
  lesson: emptyReducer,
};
