import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { reducerOf } from '../sliceTools';

const SET_LEVELS_CONFIG = 'levels/SET_LEVELS_CONFIG';

/** The levels by their ids, as the host app knows them. */
export const setLevelsConfig = (levels: unknown) => ({ type: SET_LEVELS_CONFIG, levels });

interface LevelsState {
  readonly levelsConfig: UnknownRecord;
}

export const levelsReducer = reducerOf<LevelsState>(
  { levelsConfig: {} },
  { [SET_LEVELS_CONFIG]: (state, { levels }) => ({ ...state, levelsConfig: readRecord(levels) }) },
);
