import { Accumulator } from '@kovani/class-player/utils/Accumulator';
import { applyTogether, type PlayerAction, type PlayerDispatch } from './playerStore';

const WINDOW = 500;

/** For what a whole class does: however many actions come, subscribers hear of them twice a second. */
export const gatherActions = <State>(dispatch: PlayerDispatch<State>): Accumulator<PlayerAction> =>
  new Accumulator(WINDOW, (actions) => dispatch(applyTogether(actions)));
