import { goalAccess } from '@kovani/app/models/goalAccess';
import { QMV_DEFAULT_TIMEOUT } from '@kovani/app/utils/constants';
import { parseJson, readFlag, readNumber, readRecord } from '@kovani/platform/read';
import type { Thunk } from '../requestAction';
import { selectCurrentRoute } from '../slices/nav';
import {
  fetchTalkQuestions,
  saveQmvData,
  saveTtkTalkData,
  selectCurrentGoal,
  selectUser,
  type UserRootState,
} from '../slices/user';
import { quietly } from '../storeHelpers';
import { qmvBsShownStore, talkBsShownStore } from './shownStores';
import { talkBottomSheetTimer as timer } from './talkBottomSheetTimer';
import { TALK_TO_KOVANI_CONSTANTS } from './talkConstants';

/** Seconds on one screen before the counselling sheet opens. */
const COUNSELLING_DELAY = 15;

interface Goal {
  readonly uid: string;
  readonly name: string;
}

/**
 * The route whose seconds count towards a sheet. An armed timer outlives a purchase and a change of goal,
 * so there is none for a subscriber, or in a goal other than the one it was armed for.
 */
export function selectSalesRoute(
  state: UserRootState & Parameters<typeof selectCurrentRoute>[0],
  armedGoalUid?: string,
) {
  const goalUid = selectCurrentGoal(state)?.uid ?? '';
  if (armedGoalUid && armedGoalUid !== goalUid) return undefined;
  return goalAccess(selectUser(state), goalUid).hasPlan ? undefined : selectCurrentRoute(state);
}

/** Schedules the sales sheet, if any, that the host's data specifies for the current goal. */
export const hydrateTtkQmvData =
  (json: unknown): Thunk<void, UserRootState> =>
  (dispatch, getState) => {
    const goal = selectCurrentGoal(getState());
    if (!json || !goal?.uid) return;
    if (goalAccess(selectUser(getState()), goal.uid).hasPlan) {
      timer.stop();
      dispatch(saveQmvData(false, goal.uid));
      dispatch(saveTtkTalkData(null, goal.uid));
      return;
    }
    const { feature_name, timeout, data } = readRecord(
      readRecord(readRecord(parseJson(json))[goal.uid]).data,
    );
    if (feature_name === 'SALES_QMV') {
      const seconds = readNumber(timeout, QMV_DEFAULT_TIMEOUT);
      dispatch(saveQmvData(true, goal.uid, seconds));
      setupQmvTimers(goal, seconds);
    }
    if (feature_name === 'TTK') {
      dispatch(saveQmvData(false, goal.uid));
      if (!data) return;
      dispatch(saveTtkTalkData(data, goal.uid));
      // The sheet adds up the questions' credits.
      setupTtkTimers(goal, readRecord(data), () => dispatch(quietly(fetchTalkQuestions(goal.uid))));
    }
  };

async function setupQmvTimers({ uid, name }: Goal, timeout: number): Promise<void> {
  const isWanted = timer.beginRestart();
  if ((await qmvBsShownStore.isQmvBsShownInLast24Hours()) || !isWanted()) return;
  timer.setTalkBsTimeoutDuration(COUNSELLING_DELAY);
  timer.setBsTypeAndParams('SALES_QMV', { goalUid: uid, goalName: name, timeout });
  timer.start(uid);
}

async function setupTtkTimers(
  { uid }: Goal,
  status: Readonly<Record<string, unknown>>,
  onArmed: () => void,
): Promise<void> {
  const isWanted = timer.beginRestart();
  if ((await talkBsShownStore.isBsShownInLast24Hours()) || !isWanted()) return;
  if (status.state !== TALK_TO_KOVANI_CONSTANTS.TalkState.SHOW || readFlag(status.is_repeat_user)) return;
  timer.setTalkBsTimeoutDuration(readNumber(status.time_to_show));
  timer.setBsTypeAndParams('TTK');
  timer.start(uid);
  onArmed();
}
