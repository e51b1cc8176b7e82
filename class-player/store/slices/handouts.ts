import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import {
  type ActivityCounts,
  getEngagementCount,
  type HandoutDetails,
  type HandoutRecord,
} from '../models/handout';

export const HandoutsActionTypes = {
  ...byName(
    'SET_IS_HANDOUTS_ENABLED',
    'SET_HANDOUT_DATA',
    'SET_HANDOUT_BOTTOM_SHEET',
    'SET_IS_HANDOUT_LOADING',
    'SET_IS_ENROLLED',
    'SET_IS_INTERESTED',
    'SET_IS_ACTION_PERFORMED',
    'SET_IS_HANDOUT_ANNOUNCEMENT_VISIBLE',
    'ADD_PRESENTED_AT_TO_HANDOUT',
    'SET_ARE_HANDOUTS_FETCHED',
    'SET_HANDOUTS_REQUEST',
    'SET_STATS_POLL_INTERVAL',
    'SET_HANDOUTS_ENGAGEMENT_DATA',
  ),
  SET_IS_HANDOUTS_AUTOMATED: 'SET_IS_HANDOUTS_AUTO_AUTOMATED',
} as const;

const Types = HandoutsActionTypes;

export enum HandoutBannerTypes {
  NO_HANDOUT_BANNER = 0,
  /** Counts down to the announcement. */
  PRE_HANDOUT_BANNER = 1,
  /** Counts down until the class resumes. */
  POST_HANDOUT_BANNER = 2,
}

export interface HandoutBanner {
  readonly bannerState: HandoutBannerTypes;
  /** In seconds. */
  readonly duration: number;
  /** Timeline milliseconds. */
  readonly startTime: number;
}

interface HandoutsState {
  readonly isHandoutsEnabled: boolean;
  readonly accessToken: string;
  readonly isAutomated: boolean;
  readonly handoutsList: readonly HandoutRecord[];
  readonly areHandoutsFetched: boolean;
  readonly listRequest: 'idle' | 'running' | 'failed';
  /** Seconds between refreshes of the open sheet's count; not above 0 means never. */
  readonly statsPollInterval: number;
  /** The handout that the sheet shows, or showed last. */
  readonly activeBSHandoutId: string;
  readonly hdAnnouncement: HandoutBanner;
}

export const handoutsInitialState: HandoutsState = {
  isHandoutsEnabled: false,
  accessToken: '',
  isAutomated: false,
  handoutsList: [],
  areHandoutsFetched: false,
  listRequest: 'idle',
  statsPollInterval: -1,
  activeBSHandoutId: '',
  hdAnnouncement: { bannerState: HandoutBannerTypes.NO_HANDOUT_BANNER, duration: 0, startTime: 0 },
};

export const setIsHandoutsEnabled = (isHandoutsEnabled: boolean, accessToken: string) => ({
  type: Types.SET_IS_HANDOUTS_ENABLED,
  isHandoutsEnabled,
  accessToken,
});
export const setIsHandoutsAutomated = (isAutomated: boolean) => ({
  type: Types.SET_IS_HANDOUTS_AUTOMATED,
  isAutomated,
});
export const setHandoutsData = (handoutsList: readonly HandoutRecord[]) => ({
  type: Types.SET_HANDOUT_DATA,
  handoutsList,
});
export const setAreHandoutsFetched = (areHandoutsFetched: boolean) => ({
  type: Types.SET_ARE_HANDOUTS_FETCHED,
  areHandoutsFetched,
});
export const setHandoutsRequest = (listRequest: HandoutsState['listRequest']) => ({
  type: Types.SET_HANDOUTS_REQUEST,
  listRequest,
});
export const setStatsPollInterval = (statsPollInterval: number) => ({
  type: Types.SET_STATS_POLL_INTERVAL,
  statsPollInterval,
});
/** Chooses the sheet's handout. Whether the sheet is open is recorded in `app.activeBottomSheet`. */
export const setHandoutBottomSheet = (activeBSHandoutId: string) => ({
  type: Types.SET_HANDOUT_BOTTOM_SHEET,
  activeBSHandoutId,
});
export const setIsHandoutLoading = (handoutUid: string, isLoading: boolean) => ({
  type: Types.SET_IS_HANDOUT_LOADING,
  handoutUid,
  isLoading,
});
export const setIsEnrolled = (handoutUid: string, isEnrolled: boolean) => ({
  type: Types.SET_IS_ENROLLED,
  handoutUid,
  isEnrolled,
});
export const setIsInterested = (handoutUid: string, isInterested: boolean) => ({
  type: Types.SET_IS_INTERESTED,
  handoutUid,
  isInterested,
});
export const setIsActionPerformed = (
  handoutUid: string,
  learnerAction: string,
  isActionPerformed: boolean,
) => ({
  type: Types.SET_IS_ACTION_PERFORMED,
  handoutUid,
  learnerAction,
  isActionPerformed,
});
export const addPresentedAtToHandout = (handoutUid: string, presentedAt = Date.now()) => ({
  type: Types.ADD_PRESENTED_AT_TO_HANDOUT,
  handoutUid,
  presentedAt,
});
export const setHandoutsEngagement = (handoutsEngagementData: Readonly<Record<string, ActivityCounts>>) => ({
  type: Types.SET_HANDOUTS_ENGAGEMENT_DATA,
  handoutsEngagementData,
});
export const setHandoutAnnouncementVisbile = (
  bannerState: HandoutBannerTypes,
  duration = 0,
  startTime = 0,
) => ({
  type: Types.SET_IS_HANDOUT_ANNOUNCEMENT_VISIBLE,
  handoutBanner: { bannerState, duration, startTime },
});

type HandoutsAction =
  | CommonAction
  | ReturnType<
      | typeof setIsHandoutsEnabled
      | typeof setIsHandoutsAutomated
      | typeof setHandoutsData
      | typeof setAreHandoutsFetched
      | typeof setHandoutsRequest
      | typeof setStatsPollInterval
      | typeof setHandoutBottomSheet
      | typeof setIsHandoutLoading
      | typeof setIsEnrolled
      | typeof setIsInterested
      | typeof setIsActionPerformed
      | typeof addPresentedAtToHandout
      | typeof setHandoutsEngagement
      | typeof setHandoutAnnouncementVisbile
    >;

function changeAll(state: HandoutsState, change: (handout: HandoutRecord) => Partial<HandoutRecord>) {
  const handoutsList = state.handoutsList.map((handout) => withFields(handout, change(handout)));
  return handoutsList.some((handout, at) => handout !== state.handoutsList[at])
    ? { ...state, handoutsList }
    : state;
}

const changeOne = (
  state: HandoutsState,
  uid: string,
  change: (handout: HandoutRecord) => Partial<HandoutRecord>,
) => changeAll(state, (handout) => (handout.uid === uid ? change(handout) : {}));

const changeDetails = (
  state: HandoutsState,
  uid: string,
  change: (details: HandoutDetails) => HandoutDetails,
) => changeOne(state, uid, ({ details }) => ({ details: change(details) }));

export function handoutsReducer(
  state: HandoutsState = handoutsInitialState,
  action: HandoutsAction,
): HandoutsState {
  switch (action.type) {
    case Types.SET_IS_HANDOUTS_ENABLED:
    case Types.SET_IS_HANDOUTS_AUTOMATED:
    case Types.SET_HANDOUT_DATA:
    case Types.SET_ARE_HANDOUTS_FETCHED:
    case Types.SET_HANDOUTS_REQUEST:
    case Types.SET_STATS_POLL_INTERVAL:
    case Types.SET_HANDOUT_BOTTOM_SHEET: {
      const { type: _, ...fields } = action;
      return withFields(state, fields);
    }
    case Types.SET_IS_HANDOUT_ANNOUNCEMENT_VISIBLE:
      return { ...state, hdAnnouncement: action.handoutBanner };
    case Types.SET_IS_HANDOUT_LOADING:
      return changeOne(state, action.handoutUid, () => ({ isLoading: action.isLoading }));
    case Types.ADD_PRESENTED_AT_TO_HANDOUT:
      return changeOne(state, action.handoutUid, ({ presentedAt = action.presentedAt }) => ({ presentedAt }));
    case Types.SET_IS_ENROLLED:
      return changeDetails(state, action.handoutUid, (details) =>
        'isEnrolled' in details ? { ...details, isEnrolled: action.isEnrolled } : details,
      );
    case Types.SET_IS_INTERESTED:
      return changeDetails(state, action.handoutUid, (details) =>
        'isInterested' in details ? { ...details, isInterested: action.isInterested } : details,
      );
    case Types.SET_IS_ACTION_PERFORMED:
      return changeDetails(state, action.handoutUid, (details) => {
        const { learnerAction: key, isActionPerformed } = action;
        if (!('ctaInfo' in details)) return details;
        const cta = details.ctaInfo[key];
        return cta
          ? { ...details, ctaInfo: { ...details.ctaInfo, [key]: { ...cta, isActionPerformed } } }
          : details;
      });
    case Types.SET_HANDOUTS_ENGAGEMENT_DATA:
      return changeAll(state, ({ uid, details }) => {
        const counts = action.handoutsEngagementData[uid];
        return counts ? { engagementCount: getEngagementCount(details, counts) } : {};
      });
    case CommonActionTypes.RESET_STORE:
      return handoutsInitialState;
    default:
      return state;
  }
}
