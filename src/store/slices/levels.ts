import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const SET_LEVELS_CONFIG = 'levels/SET_LEVELS_CONFIG';

/** Stores the host app's levels, keyed by id. */
export const setLevelsConfig = (levels: unknown) => ({ type: SET_LEVELS_CONFIG, levels });

interface LevelsState {
  readonly levelsConfig: UnknownRecord;
}

export const levelsReducer = reducerOf<LevelsState>(
  { levelsConfig: {} },
  { [SET_LEVELS_CONFIG]: (state, { levels }) => ({ ...state, levelsConfig: readRecord(levels) }) },
);
