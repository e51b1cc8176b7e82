import { levelsPath } from '@kovani/app/services/endpoints/profiles';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { reducerOf } from '../sliceTools';

const SET_LEVELS_CONFIG = 'levels/SET_LEVELS_CONFIG';

/** Stores the host app's levels, keyed by id. */
export const setLevelsConfig = (levels: unknown) => ({ type: SET_LEVELS_CONFIG, levels });

/** For a host that passes no levels. Without them an educator only lacks the level tag. */
export const fetchLevelConfig = defineRequest('levels/LOAD_LEVELS_CONFIG', {
  url: () => levelsPath(),
  read: readRecord,
  quiet: true,
});

interface LevelsState {
  readonly levelsConfig: UnknownRecord;
}

export const levelsReducer = reducerOf<LevelsState>(
  { levelsConfig: {} },
  {
    [SET_LEVELS_CONFIG]: (state, { levels }) => ({ ...state, levelsConfig: readRecord(levels) }),
    ...fetchLevelConfig.on<LevelsState>({
      success: (state, _, levelsConfig) => ({ ...state, levelsConfig }),
    }),
  },
);

export const selectHasLevels = ({ levels }: { readonly levels: LevelsState }) =>
  Object.keys(levels.levelsConfig).length > 0;
