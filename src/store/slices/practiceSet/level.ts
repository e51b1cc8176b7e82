import { type LevelDetails, readLevelDetails } from '@kovani/app/models/practice/level';
import { dailyGoalPath, levelDetailsPath } from '@kovani/app/services/endpoints/practice';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';

export const fetchLevelDetails = defineRequest('practiceSet/FETCH_LEVEL_DETAILS', {
  url: (goalUid: string) => levelDetailsPath(goalUid),
  read: readLevelDetails,
});
export const [, FETCH_LEVEL_DETAILS_SUCCESS] = fetchLevelDetails.types;

/** Sets the daily question goal. */
export const setCurrentThreshold = defineRequest('practiceSet/SET_CURRENT_THRESHOLD', {
  url: ({ goalUid }: { goalUid: string; count: number }) => dailyGoalPath(goalUid),
  body: ({ count }) => ({ current_threshold: count }),
  confirm: 'unnecessary',
});

export const setLevelUpModalDisplayPending = defineAction<{ goalUid: string; isPending: boolean }>(
  'practiceSet/SET_LEVEL_UP_MODAL_DISPLAY_PENDING',
);

export const updateLevelDetails = defineAction<{ goalUid: string; fields: Partial<LevelDetails> }>(
  'practiceSet/UPDATE_LEVEL_DETAILS',
);

/** Forgets the level details, and also the running and the unfinished sessions. */
export const resetLevelDetails = defineAction('practiceSet/RESET_LEVEL_DETAILS');

interface LevelState {
  /** The goal whose level details were loaded last. */
  readonly goalUid: string;
  /** Both by goal uid. */
  readonly levelDetails: ByKey<LevelDetails>;
  readonly levelUpModalDisplayPending: ByKey<boolean>;
}

const withPending = (state: LevelState, goalUid: string, isPending: boolean): LevelState => ({
  ...state,
  levelUpModalDisplayPending: withEntry(state.levelUpModalDisplayPending, goalUid, isPending),
});

function withFields(state: LevelState, goalUid: string, fields: Partial<LevelDetails>): LevelState {
  const stored = entryOf(state.levelDetails, goalUid);
  return stored
    ? { ...state, levelDetails: withEntry(state.levelDetails, goalUid, { ...stored, ...fields }) }
    : state;
}

export const levelReducer = reducerOf<LevelState>(
  { goalUid: '', levelDetails: {}, levelUpModalDisplayPending: {} },
  {
    ...fetchLevelDetails.on({
      success(state, goalUid, details) {
        const before = entryOf(state.levelDetails, goalUid)?.level.index ?? 0;
        const next = { ...state, goalUid, levelDetails: withEntry(state.levelDetails, goalUid, details) };
        // A higher level is only new if the same goal was loaded before; otherwise it can be days old.
        if (state.goalUid !== goalUid) return withPending(next, goalUid, false);
        return before > 0 && details.level.index > before ? withPending(next, goalUid, true) : next;
      },
    }),
    ...setCurrentThreshold.on({
      success: (state, { goalUid, count }) => withFields(state, goalUid, { streak_threshold: count }),
    }),
    ...updateLevelDetails.on((state, { goalUid, fields }) => withFields(state, goalUid, fields)),
    ...resetLevelDetails.on((state) => ({ ...state, levelDetails: {} })),
    ...setLevelUpModalDisplayPending.on((state, { goalUid, isPending }) =>
      withPending(state, goalUid, isPending),
    ),
  },
);

interface Root {
  readonly practiceSet: { readonly level: LevelState };
}

export const selectLevelDetails = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.level.levelDetails, goalUid);
export const selectIsLevelUpPending = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.level.levelUpModalDisplayPending, goalUid) === true;
