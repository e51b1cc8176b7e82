import { makePOSTCall } from '@kovani/class-player/requests/requests';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { byName } from '@kovani/class-player/utils/byName';
import { currentNetwork } from '@kovani/platform/network/connectivity';
import { readRecord, readText } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import type { Thunk } from '../playerStore';
import type { ClassDataRoot } from './classData';

export const AppActionTypes = byName(
  'SET_ACTIVE_BOTTOMSHEET',
  'SET_ACTIVE_BOTTOMSHEET_INTERACTION',
  'SET_WAITING_BOTTOMSHEET',
  'SET_IS_ANY_INPUT_FOCUSED',
  'SET_LEARNER_FEED_ID',
  'SET_SHOW_TA_AWARENESS_BS',
  'SET_IS_TA_AWARENESS_BS_SHOWN',
  'SET_WQT_PROMO_DATA',
);

/** The sheets and panels that open over the class, one at a time. */
export const BottomSheetTypes = byName(
  'RAH_USER_NOT_ALLOWED',
  'RAH_GUIDELINES',
  'RAH_CONFIRM',
  'RAH_MICROPHONE_DENIED',
  'RAH_AWARENESS',
  'RAH_REASON',
  'EXCLUSIVE_LEARNER',
  'RH_MISSED_INVITE',
  'RH_COOLDOWN',
  'CHAT_GUIDELINES',
  'DOUBTS_GUIDELINES',
  'TA_AWARENESS',
  'BANNED',
  'VERIFY_EMAIL',
  'VERIFY_MOBILE',
  'AVAILABLE_TO_SUBSCRIBERS',
  'HANDOUT',
  'VIDEO_SETTINGS',
  'REPORT_MESSAGE',
  'REPORT',
);

/** What the learner did with the open sheet. */
export const BottomSheetInteractions = byName('DISMISS', 'CLOSE', 'PRIMARY', 'SECONDARY');

export type SheetType = keyof typeof BottomSheetTypes;
export type SheetInteraction = keyof typeof BottomSheetInteractions;

/** The promotion shown when a learner leaves a special class. */
interface Promotion {
  readonly ctaUrl: string;
  readonly bannerUrl: string;
  readonly bannerName: string;
}

interface AppState {
  readonly activeBottomSheet: {
    readonly type: SheetType;
    readonly interaction: SheetInteraction | null;
  } | null;
  /** Opens when the open sheet, a form that the learner fills in, has closed. */
  readonly waitingBottomSheet: SheetType | null;
  /** The class screen hides its controls while the learner types. */
  readonly isAnyInputFocused: boolean;
  /** The learner's own feed during a call with the educator. */
  readonly learnerFeedId: string | number | null;
  readonly showTAAwarenessBS: boolean;
  readonly isTAAwarenessBSShown: boolean;
  readonly wqtPromoData: Promotion | null;
}

const initialState: AppState = {
  activeBottomSheet: null,
  waitingBottomSheet: null,
  isAnyInputFocused: false,
  learnerFeedId: null,
  showTAAwarenessBS: false,
  isTAAwarenessBSShown: false,
  wqtPromoData: null,
};

/** Pass null to close the open sheet. */
export const setActiveBottomSheet = (sheet: SheetType | null) => ({
  type: AppActionTypes.SET_ACTIVE_BOTTOMSHEET,
  activeBottomSheet: sheet && { type: sheet, interaction: null },
});
export const setActiveBottomSheetInteraction = (interaction: SheetInteraction) => ({
  type: AppActionTypes.SET_ACTIVE_BOTTOMSHEET_INTERACTION,
  interaction,
});
export const setWaitingBottomSheet = (waitingBottomSheet: SheetType | null) => ({
  type: AppActionTypes.SET_WAITING_BOTTOMSHEET,
  waitingBottomSheet,
});
export const setIsAnyInputFocused = (isAnyInputFocused: boolean) => ({
  type: AppActionTypes.SET_IS_ANY_INPUT_FOCUSED,
  isAnyInputFocused,
});
export const setLearnerFeedId = (learnerFeedId: AppState['learnerFeedId']) => ({
  type: AppActionTypes.SET_LEARNER_FEED_ID,
  learnerFeedId,
});
export const setShowTAAwarenessBS = (showTAAwarenessBS: boolean) => ({
  type: AppActionTypes.SET_SHOW_TA_AWARENESS_BS,
  showTAAwarenessBS,
});
export const setIsTAAwarenessBSShown = (isTAAwarenessBSShown: boolean) => ({
  type: AppActionTypes.SET_IS_TA_AWARENESS_BS_SHOWN,
  isTAAwarenessBSShown,
});
const setWQTPromoData = (wqtPromoData: Promotion) => ({
  type: AppActionTypes.SET_WQT_PROMO_DATA,
  wqtPromoData,
});

type AppAction =
  | CommonAction
  | ReturnType<
      | typeof setActiveBottomSheet
      | typeof setActiveBottomSheetInteraction
      | typeof setWaitingBottomSheet
      | typeof setIsAnyInputFocused
      | typeof setLearnerFeedId
      | typeof setShowTAAwarenessBS
      | typeof setIsTAAwarenessBSShown
      | typeof setWQTPromoData
    >;

/** Fetches the class's exit promotion, if any. */
export const fetchWQTPromoData = (): Thunk<ClassDataRoot, Promise<void>> => async (dispatch, getState) => {
  const { goalId, lessonData } = getState().classData;
  try {
    const { type, carrier } = await currentNetwork();
    const response = await makePOSTCall({
      requestUrl: getUrl('WQT_PROMO_DATA'),
      reqBody: { goal_uid: goalId ?? readText(lessonData.goal_uid), network_type: type, carrier },
    });
    const { cta_url, banner_url, banner_name } = readRecord(response);
    const ctaUrl = readText(cta_url);
    if (!ctaUrl) return;
    dispatch(setWQTPromoData({ ctaUrl, bannerUrl: readText(banner_url), bannerName: readText(banner_name) }));
  } catch {
    // The promotion is optional, so failures are ignored.
  }
};

/** UI state of the class screen. */
export function appReducer(state: AppState = initialState, action: AppAction): AppState {
  switch (action.type) {
    case AppActionTypes.SET_ACTIVE_BOTTOMSHEET:
    case AppActionTypes.SET_WAITING_BOTTOMSHEET:
    case AppActionTypes.SET_IS_ANY_INPUT_FOCUSED:
    case AppActionTypes.SET_LEARNER_FEED_ID:
    case AppActionTypes.SET_SHOW_TA_AWARENESS_BS:
    case AppActionTypes.SET_IS_TA_AWARENESS_BS_SHOWN:
    case AppActionTypes.SET_WQT_PROMO_DATA: {
      const { type: _, ...field } = action;
      return { ...state, ...field };
    }
    case AppActionTypes.SET_ACTIVE_BOTTOMSHEET_INTERACTION: {
      const { activeBottomSheet: sheet } = state;
      return sheet ? { ...state, activeBottomSheet: { ...sheet, interaction: action.interaction } } : state;
    }
    case CommonActionTypes.RESET_STORE:
      return initialState;
    default:
      return state;
  }
}
