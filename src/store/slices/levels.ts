import { levelsPath } from '@kovani/app/services/endpoints/profiles';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { reducerOf } from '../sliceTools';

/** Stores the host app's levels, keyed by id. */
export const setLevelsConfig = defineAction<unknown>('levels/SET_LEVELS_CONFIG');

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
    ...setLevelsConfig.on((_state, levels) => ({ levelsConfig: readRecord(levels) })),
    ...fetchLevelConfig.on({ success: (_state, _params, levelsConfig) => ({ levelsConfig }) }),
  },
);

export const selectHasLevels = ({ levels }: { readonly levels: LevelsState }) =>
  Object.keys(levels.levelsConfig).length > 0;
