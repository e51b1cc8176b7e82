import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { joinExperiment } from '@kovani/app/store/experiments';
import type { Thunk } from '@kovani/app/store/requestAction';
import { fetchIsCreditsEnabled, selectIsCreditsEnabled } from '@kovani/app/store/slices/creditStreak';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import {
  addCreditsInLocal,
  fetchTalkQuestions,
  fetchTalkStatus,
  saveTtkTalkData,
  selectLaunchProperties,
  selectTalkQuestions,
  selectTalkStatus,
  selectUser,
  selectVariation,
  sendTalkQuestionAnswer,
  type TalkStatus,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { parseJson, readFlag, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { type TalkPage, talkPages } from './talkFlow';

const { CREDITS_AWARENESS_EXPERIMENT, TEST1_VARIATION } = EXPERIMENT_KEYS;

/** The goals whose learners may enter the credits experiment. */
const CREDITS_AWARENESS_GOAL_UIDS = ['PESHE', 'RTPSX', 'TMUVD', 'YOTUH', 'KSCGY', 'SDDOC', 'VLEMN', 'XNDUS'];

export const readParams = paramsReader('TalkToKovani', {
  goalId: readText,
  entity_title: readOptionalText,
  entity_content_type: (type) => (typeof type === 'number' ? type : readOptionalText(type)),
});

/** Fixed for the visit: booking the call makes the learner a repeat user, which must not change the pages. */
export interface TalkForm {
  readonly talk: TalkStatus;
  readonly pages: readonly TalkPage[];
  readonly areCreditsEnabled: boolean;
  readonly isCallOnly: boolean;
}

/** What the store holds; undefined without a status or questions. */
function selectTalkForm(state: RootState, goalUid: string): TalkForm | undefined {
  const talk = selectTalkStatus(state, goalUid);
  const questions = selectTalkQuestions(state, goalUid) ?? [];
  const pages = talk ? talkPages(questions, talk.is_repeat_user) : [];
  if (!talk || pages.length === 0) return undefined;
  const { isPlatformGoal, isGtpGoal } = readRecord(parseJson(selectLaunchProperties(state).current_goal));
  const isCallOnly = talk.is_repeat_user || readFlag(isPlatformGoal) || readFlag(isGtpGoal);
  return { talk, pages, isCallOnly, areCreditsEnabled: selectIsCreditsEnabled(state) };
}

/**
 * Resolves to undefined if a request failed, and to null if there is nothing to ask. Until then, `onStored` gets
 * the form that the store holds; its status can be the host's, which lacks some texts.
 */
const loadTalkForm =
  (
    goalUid: string,
    isLinkedGoal: boolean,
    onStored: (form: TalkForm) => void,
  ): Thunk<Promise<TalkForm | null | undefined>, RootState> =>
  async (dispatch, getState) => {
    if (!goalUid) return null;
    const asRefresh: typeof quietly = selectTalkForm(getState(), goalUid) ? quietly : (request) => request;
    const refresh = Promise.all([
      dispatch(asRefresh(fetchTalkStatus(goalUid))),
      dispatch(asRefresh(fetchTalkQuestions(goalUid))),
      isLinkedGoal && dispatch(findTopologyNode(goalUid)),
    ]);
    // The form works without credits.
    await dispatch(quietly(fetchIsCreditsEnabled()));
    const stored = selectTalkForm(getState(), goalUid);
    if (stored) onStored(stored);
    const [status, questions] = await refresh;
    return selectTalkForm(getState(), goalUid) ?? (status && questions ? null : undefined);
  };

const enterCreditsExperiment =
  (goalUid: string): Thunk<void, RootState> =>
  (dispatch) => {
    if (CREDITS_AWARENESS_GOAL_UIDS.includes(goalUid)) {
      dispatch(joinExperiment(CREDITS_AWARENESS_EXPERIMENT, goalUid));
    }
  };

/** Resolves to whether the answer was accepted, and adds its credits. */
const sendAnswer =
  (
    credits: number,
    ...answer: Parameters<typeof sendTalkQuestionAnswer>
  ): Thunk<Promise<boolean>, RootState> =>
  async (dispatch, _getState, screenKey) => {
    const isAccepted = Boolean(await dispatch({ ...sendTalkQuestionAnswer(...answer), screenKey }));
    if (isAccepted && credits > 0) dispatch(addCreditsInLocal(credits));
    return isAccepted;
  };

export const talkActions = {
  loadTalkForm,
  enterCreditsExperiment,
  sendAnswer,
  /** Keeps a form that is opened again from asking for what was just answered. */
  noteBooking: (talk: TalkStatus, goalUid: string) =>
    saveTtkTalkData({ ...talk, is_repeat_user: true }, goalUid),
  refreshTalkStatus: (goalUid: string) => quietly(fetchTalkStatus(goalUid)),
};

export function selectTalkScreen(state: RootState, { navigation }: ScreenProps) {
  const currentGoal = selectPageGoal(state, navigation);
  const goalUid = readParams(navigation).goalId || currentGoal?.uid || '';
  return {
    goalUid,
    goal: selectTopologyNode(state, goalUid) ?? currentGoal,
    user: selectUser(state),
    hasHostCredits: selectVariation(state, CREDITS_AWARENESS_EXPERIMENT) === TEST1_VARIATION,
  };
}
