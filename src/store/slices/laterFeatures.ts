import type { UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const emptyReducer = reducerOf<UnknownRecord>({}, {});

/** Placeholder keys for features that aren't built yet. Move a key to the root reducer with its feature. */
export const laterFeatures = {
  bookClass: emptyReducer,
  eventHandling: emptyReducer,
  lesson: emptyReducer,
};
