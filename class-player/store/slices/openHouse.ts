import { LEARNER_TYPE } from '@kovani/class-player/constants/wire';
import type { FeedbackForm } from '@kovani/class-player/requests/feedbackService';
import { byName } from '@kovani/class-player/utils/byName';
import { serverNow } from '@kovani/platform/network/serverTime';
import { readFlag, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import {
  type Benefits,
  JanusRoles,
  type RoomEducator,
  RoomState,
  readEducators,
  type SessionMember,
  type SessionMembers,
  SessionMemberUtil,
  type SessionState,
  type StageParticipants,
} from '../models/openHouse';

export const OpenHouseActionTypes = byName(
  'UPDATE_OPEN_HOUSE',
  'ADD_SESSION_MEMBERS',
  'REMOVE_SESSION_MEMBERS',
  'ADD_REACTING_USERS',
  'REMOVE_REACTING_USER',
);

const PUBLISHER_ROLE = 3;

/** Shown to learners who may not raise a hand. */
export interface StringConstants {
  readonly messageForUserNotAllowedForRah: string;
  readonly rahNotAllowedPopupTitle: string;
  readonly rahNotAllowedPopupDescription: string;
  readonly rahNotAllowedPopupExtraInfo: Benefits | undefined;
}

export type CoachmarkType = 'RAISE_YOUR_HAND' | 'UNMUTE_TO_TALK' | 'LEAVE_STAGE' | 'SEND_REACTIONS';

function readLaunch({ lessonData, user, accessToken, shouldAddAuth }: UnknownRecord) {
  const lesson = readRecord(lessonData);
  return {
    title: readText(lesson.title),
    duration: readNumber(lesson.duration),
    accessToken: readText(accessToken),
    shouldAddAuth: readFlag(shouldAddAuth),
    uid: readText(readRecord(user).uid),
    /** The lesson's uid. */
    objectUid: readText(lesson.uid),
    goalUid: readText(lesson.goalUid),
    educators: readEducators(lesson.educator),
    isEducator: readRecord(user).role === JanusRoles.PUBLISHER,
  };
}

function readToken(response: UnknownRecord) {
  const extras = optional(response);
  const educators: readonly RoomEducator[] = readEducators(response.feeds);
  const state = readNumber(response.state);
  const startTime = Date.parse(readText(extras.started_at)) / 1000 || undefined;
  return {
    tokenApiData: response,
    educators,
    isEducator: response.role === PUBLISHER_ROLE,
    /** The user's own feed on the audio bridge. */
    feed: readNumber(readRecord(response.my_feed).feed_id),
    token: readText(response.token),
    proxyToken: readText(response.proxy_token),
    room: readNumber(response.room_id),
    /** The room's uid, which also names its socket topics. */
    class_id: readText(response.room_uid),
    streaming_domain: readText(response.kube_domain),
    audioBridge_domain: readText(response.server),
    uid: readText(response.uid),
    /** See `RoomState`. */
    state,
    avatar: readText(extras.avatar),
    name: readText(response.name),
    jwt: readText(response.jwt),
    isUserAllowedForRAH: readFlag(response.user_allowed_for_rah ?? true),
    /** When the room went live, and when the user joined it, in Unix seconds. */
    startTime,
    sessionJoinedTime: startTime && serverNow() / 1000,
    /** The room has ended, and not merely been left. */
    hasSessionEnded: state >= RoomState.ENDED,
    userSubscriptionType: readNumber(extras.user_subscription_type, LEARNER_TYPE.FREE),
  };
}

export interface OpenHouseState
  extends Readonly<ReturnType<typeof readLaunch> & ReturnType<typeof readToken>>,
    StringConstants {
  readonly sessionState: SessionState;
  readonly isConnectedAtleastOnce: boolean;
  readonly isTokenApiFetched: boolean;
  readonly isSocketSubscribed: boolean;
  readonly isAsyncStorageDataFetched: boolean;
  /** The user's own microphone. */
  readonly isMuted: boolean;
  readonly stageParticipants: StageParticipants;
  readonly sessionMembers: SessionMembers;
  /** As the server counts; `sessionMembers` may hold fewer. */
  readonly sessionMemberCount: number | undefined;
  /** The uids whose reaction is playing. */
  readonly reactingUsers: ReadonlySet<string>;
  /** A reaction of the whole room is playing. */
  readonly isOverallReactionVisible: boolean;
  readonly visibleCoachmark: CoachmarkType | undefined;
  readonly feedbackOptionsData: FeedbackForm | undefined;
  readonly shouldShowFeedback: boolean;
  readonly isFullScreenLoaderVisible: boolean;
  readonly showHorizontalLoader: boolean;
  readonly isSessionFull: boolean;
  readonly isSessionNotAccessible: boolean;
  /** The recording could not be started. */
  readonly showRetryBottomSheet: boolean;
}

export const openHouseInitialState: OpenHouseState = {
  ...readLaunch({}),
  ...readToken({}),
  sessionState: 'NOT_STARTED',
  isConnectedAtleastOnce: false,
  isTokenApiFetched: false,
  isSocketSubscribed: false,
  isAsyncStorageDataFetched: false,
  isMuted: true,
  stageParticipants: new Map(),
  sessionMembers: new Map(),
  sessionMemberCount: undefined,
  reactingUsers: new Set(),
  isOverallReactionVisible: false,
  visibleCoachmark: undefined,
  feedbackOptionsData: undefined,
  shouldShowFeedback: false,
  isFullScreenLoaderVisible: false,
  showHorizontalLoader: true,
  isSessionFull: false,
  isSessionNotAccessible: false,
  showRetryBottomSheet: false,
  messageForUserNotAllowedForRah: '',
  rahNotAllowedPopupTitle: '',
  rahNotAllowedPopupDescription: '',
  rahNotAllowedPopupExtraInfo: undefined,
};

const TYPES = OpenHouseActionTypes;

const update = (changes: Partial<OpenHouseState>) => ({ type: TYPES.UPDATE_OPEN_HOUSE, changes });

export const setInitialDetailsFromProps = (launch: UnknownRecord) => update(readLaunch(launch));
export const setOpenHouseDetails = (response: UnknownRecord) =>
  update({ ...readToken(response), isTokenApiFetched: true });
export const setSessionState = (sessionState: SessionState, state?: number, hasSessionEnded?: boolean) =>
  update({
    sessionState,
    ...(state !== undefined && { state }),
    ...(hasSessionEnded !== undefined && { hasSessionEnded }),
  });
export const setRoomState = (state: number) => update({ state });
export const setStartTime = (seconds: number) => update({ startTime: seconds, sessionJoinedTime: seconds });
export const setIsConnectedAtleastOnce = (isConnectedAtleastOnce: boolean) =>
  update({ isConnectedAtleastOnce });
export const setIsSocketSubscribed = (isSocketSubscribed: boolean) => update({ isSocketSubscribed });
export const setIsMute = (isMuted: boolean) => update({ isMuted });
export const setStageParticipants = (stageParticipants: StageParticipants) => update({ stageParticipants });
export const setSessionMemberCount = (sessionMemberCount: number) => update({ sessionMemberCount });
/** Pass undefined to hide it. */
export const setVisibleCoachmark = (visibleCoachmark: CoachmarkType | undefined) =>
  update({ visibleCoachmark });
/** Without a form there is nothing to send an answer to. */
export const setFeedbackOptions = (form: FeedbackForm | undefined) =>
  update({ feedbackOptionsData: form, shouldShowFeedback: form !== undefined && !form.isAnswered });
export const setIsOverallReactionVisible = (isOverallReactionVisible: boolean) =>
  update({ isOverallReactionVisible });
export const setIsFullScreenLoaderVisible = (isFullScreenLoaderVisible: boolean) =>
  update({ isFullScreenLoaderVisible });
export const setShowHorizontalLoader = (showHorizontalLoader: boolean) => update({ showHorizontalLoader });
export const setSessionFull = () => update({ isSessionFull: true });
export const showSessionNotAccessible = () => update({ isSessionNotAccessible: true });
export const showRetryBottomSheet = () => update({ showRetryBottomSheet: true });
export const setStringConstants = (texts: StringConstants) => update(texts);

export const addSessionMembers = (members: readonly SessionMember[], replace = false) => ({
  type: TYPES.ADD_SESSION_MEMBERS,
  members,
  replace,
  limit: SessionMemberUtil.getMaxMembersInState(),
});
export const removeSessionMembers = (members: readonly SessionMember[]) => ({
  type: TYPES.REMOVE_SESSION_MEMBERS,
  members,
});
export const addReactingUsers = (uids: readonly string[]) => ({ type: TYPES.ADD_REACTING_USERS, uids });
export const removeReactingUser = (uid: string) => ({ type: TYPES.REMOVE_REACTING_USER, uid });

type OpenHouseAction =
  | CommonAction
  | ReturnType<
      | typeof update
      | typeof addSessionMembers
      | typeof removeSessionMembers
      | typeof addReactingUsers
      | typeof removeReactingUser
    >;

export function openHouseReducer(
  state: OpenHouseState = openHouseInitialState,
  action: OpenHouseAction,
): OpenHouseState {
  const { sessionMembers, reactingUsers } = state;
  const withReacting = (uids: ReadonlySet<string>) =>
    uids.size === reactingUsers.size ? state : { ...state, reactingUsers: uids };
  switch (action.type) {
    case TYPES.UPDATE_OPEN_HOUSE:
      return withFields(state, action.changes);
    case TYPES.ADD_SESSION_MEMBERS: {
      const { members, replace, limit } = action;
      return withFields(state, {
        sessionMembers: SessionMemberUtil.addSessionMembers(sessionMembers, members, replace, limit),
      });
    }
    case TYPES.REMOVE_SESSION_MEMBERS:
      return withFields(state, {
        sessionMembers: SessionMemberUtil.removeSessionMembers(sessionMembers, action.members),
      });
    case TYPES.ADD_REACTING_USERS:
      return withReacting(new Set([...reactingUsers, ...action.uids]));
    case TYPES.REMOVE_REACTING_USER:
      return withReacting(new Set([...reactingUsers].filter((uid) => uid !== action.uid)));
    case CommonActionTypes.SET_IS_ASYNC_STORAGE_DATA_FETCHED:
      return withFields(state, { isAsyncStorageDataFetched: true });
    case CommonActionTypes.RESET_STORE:
      return openHouseInitialState;
    default:
      return state;
  }
}
