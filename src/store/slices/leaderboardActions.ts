import { defineAction } from '../defineRequest';
import { reducerOf } from '../sliceTools';

/** Asks the app to open a leader's profile. */
export const openUserProfile = defineAction<string>('leaderboard/OPEN_PROFILE_USER');
export const resetOpenUserProfile = defineAction('leaderboard/RESET_OPEN_PROFILE_USER');
export const updateGoalIdForLeaderboard = defineAction<string>('leaderboard/CHANGE_GOAL_FOR_LEADERBOARD');

interface State {
  readonly openProfile: string | null;
  readonly goalIdChange: string | null;
}

export const leaderboardActionsReducer = reducerOf<State>(
  { openProfile: null, goalIdChange: null },
  {
    ...openUserProfile.on<State>((state, openProfile) => ({ ...state, openProfile })),
    ...resetOpenUserProfile.on<State>((state) => ({ ...state, openProfile: null })),
    ...updateGoalIdForLeaderboard.on<State>((state, goalIdChange) => ({ ...state, goalIdChange })),
  },
);
