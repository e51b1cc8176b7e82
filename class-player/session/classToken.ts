import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { segmentEventProperties } from '@kovani/class-player/analytics/names/segmentNames';
import { sessionEvents, sessionProperties } from '@kovani/class-player/analytics/names/sessionNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import { CAN_CHAT_STATES, ERROR_CODES, Persona } from '@kovani/class-player/constants/wire';
import { requestToken, takeEarlyToken } from '@kovani/class-player/requests/requestToken';
import { BaseUrlUtil, getUrl } from '@kovani/class-player/requests/serverUrls';
import { saveState } from '@kovani/class-player/storage/persistentState';
import type { ClassThunk } from '@kovani/class-player/store/classState';
import { setIsChatFeatureFlagEnabled } from '@kovani/class-player/store/slices/chat';
import {
  setSessionType,
  setUserId,
  setupLiveClass,
  setupReplayClass,
} from '@kovani/class-player/store/slices/classData';
import { setIsDoubtsFeatureFlagEnabled } from '@kovani/class-player/store/slices/doubts';
import { setIsHandoutsAutomated, setIsHandoutsEnabled } from '@kovani/class-player/store/slices/handouts';
import {
  setIsScreenshotAwarenessEnabled,
  setIsScreenshotFeatureEnabled,
} from '@kovani/class-player/store/slices/learnerNotes';
import { setIsRAHContextEnabled } from '@kovani/class-player/store/slices/raiseHand';
import { setDefaultVideoMode, setVideoMode } from '@kovani/class-player/store/slices/video';
import {
  isRecord,
  parseJson,
  readFlag,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';
import type { ClassSession } from './ClassSession';
import { getClassType } from './classKind';
import { sendWatchMilestone } from './sessionAnalytics';

/** A response with an error status. */
export class ResponseError extends Error {
  constructor(
    message: string,
    readonly status: number,
  ) {
    super(message);
  }
}

/** A time-out, and too many requests. */
const PASSING_STATUSES = [408, 429];

/** The server has answered, so asking again would change nothing. */
export const isRefusal = (error: unknown): boolean =>
  error instanceof ResponseError &&
  error.status >= 400 &&
  error.status < 500 &&
  !PASSING_STATUSES.includes(error.status);

const refreshes = new WeakMap<ClassSession, Promise<UnknownRecord | undefined>>();

/**
 * The running class's stream data as it stands now; undefined if the server doesn't tell. What a reconnect makes
 * ask in the same moment shares one request.
 */
export function refetchStreamData(session: ClassSession): Promise<UnknownRecord | undefined> {
  const url = getUrl('STREAM_DATA_URL', readText(session.props.lessonData.uid));
  const refresh =
    refreshes.get(session) ??
    requestToken(session.props, url)
      .then(async (response) => (response.ok ? readRecord(await response.json()) : undefined))
      .catch(() => undefined);
  refreshes.set(session, refresh);
  Promise.resolve().then(() => refreshes.delete(session));
  return refresh;
}

/** The educator's raise-hand switch as it stands now; undefined if the server doesn't tell. */
export async function fetchRaiseHandSwitch(session: ClassSession): Promise<boolean | undefined> {
  const { is_raise_hand_enabled } = (await refetchStreamData(session)) ?? {};
  return is_raise_hand_enabled === undefined ? undefined : readFlag(is_raise_hand_enabled);
}

/** Requests a live class's stream data or a replay's token. Rejects on an error status or a broken body. */
export async function fetchClassToken(session: ClassSession, url: string): Promise<UnknownRecord> {
  const { props, scope } = session;
  const response = await (takeEarlyToken(props, url) ?? requestToken(props, url));
  const request = props.replay ? 'fetchReplayToken' : 'fetchStreamData';
  if (!response.ok) {
    const { error_code } = readRecord(parseJson(await response.text().catch(() => '')));
    // A downloaded class plays without the token.
    if (error_code === ERROR_CODES.NOT_IN_PLAN && !props.isDownloaded && !scope.isDisposed)
      session.update({ isRefusalExplained: (await props.onAccessRefused?.()) ?? false });
    throw new ResponseError(`${request}: Response not OK `, response.status);
  }
  const token: unknown = await response.json();
  if (!isRecord(token)) throw new ResponseError(`${request}: Response is no object`, response.status);
  checkFields(request, token, (fields) => {
    readClassFields(fields);
    readFeatureFlags(fields);
    if (!props.replay) readLiveFields(fields);
  });
  return token;
}

/** Sets the mode that the class itself asks for, which seeks return to. */
export const setOfficialVideoMode =
  (mode: VideoMode): ClassThunk =>
  (dispatch) => {
    saveState('OFFICIAL_VIDEO_MODE', mode);
    dispatch(setDefaultVideoMode(mode));
    dispatch(setVideoMode(mode));
  };

/** Stores the fields that stream data and replay tokens share. */
export function applyClassToken(session: ClassSession, token: UnknownRecord): void {
  if (session.scope.isDisposed) return;
  const { props, store } = session;
  const userId = readText(token.uid) || (props.userId ?? '');
  const classId = readText(token.class_id);
  BaseUrlUtil.setBaseUrls(readRecord(token.domain_config));
  saveState('USER_ID', userId);
  saveState('CLASS_ID', classId);
  saveState('SESSION_ID', readText(token.session_id));
  store.dispatch(setUserId(userId));

  const { learner, isChatVisible } = session.state.screen;
  session.update({
    learner: {
      name: readText(token.name) || learner.name,
      email: readText(token.email) || learner.email || (props.userEmail ?? ''),
      phone: readText(token.mobile) || learner.phone || (props.userPhone ?? ''),
      avatar: readText(token.avatar) || learner.avatar,
    },
    isChatVisible: isChatVisible || (!props.replay && !props.isLiveMentoring && readFlag(token.chat_visible)),
  });
  if (!props.replay && readFlag(token.use_chroma)) store.dispatch(setOfficialVideoMode(VideoModes.CHROMA));
  if (readFlag(token.is_offline)) enterCentreClass(session, token);
  store.dispatch(applyFeatureFlags(token));
  const { isNotesEnabledForUser, noteAccessToken } = props;
  const shared = {
    ...readClassFields(token),
    ...(props.isLocal && !props.replay && { isNotesEnabledForUser, noteAccessToken }),
  };
  store.dispatch(
    props.replay ? setupReplayClass(shared) : setupLiveClass({ ...shared, ...readLiveFields(token) }),
  );
  startAnalytics(session, token);
  session.setToken(token);
}

const readClassFields = (token: UnknownRecord) => ({
  classId: readText(token.class_id),
  chatRoomId: readText(token.chat_room_id),
  jwt: readOptionalText(token.jwt),
  isNotesEnabledForUser: readFlag(token.is_notes_enabled_for_user),
  noteAccessToken: readOptionalText(token.note_access_token),
  persona: readFlag(token.is_teaching_assistant) ? Persona.TEACHING_ASSISTANT : Persona.LEARNER,
  teachingAssistantExists: readFlag(token.teaching_assistant_exist),
  canvasVersionData: readRecord(token.canvas_version_data),
});

const readLiveFields = (token: UnknownRecord) => ({
  proxyToken: readOptionalText(token.proxy_token),
  userAllowedForRAH: readFlag(token.user_allowed_for_rah),
  rahFeatureEnabled: readFlag(token.rah_feature_enabled),
  isExclusiveLearner: readFlag(optional(token).is_exclusive_learner),
  canUserInteract: readFlag(token.can_chat ?? true),
  canUserInteractState:
    Object.values(CAN_CHAT_STATES).find((state) => state === optional(token).can_chat_state) ??
    CAN_CHAT_STATES.DEFAULT,
  interactionDisableCtaUrl: readOptionalText(optional(token).chat_disabled_url),
});

function readFeatureFlags(token: UnknownRecord) {
  const handouts = readRecord(token.handouts);
  const capture = readRecord(token.capture_feature_config);
  return {
    hasHandouts: readFlag(handouts.enabled),
    handoutsToken: readText(handouts.access_token),
    hasAutomatedHandouts: readFlag(handouts.is_handout_automated),
    hasScreenshots: readFlag(capture.is_enabled),
    hasScreenshotAwareness: readFlag(capture.awareness_flag),
    hasDoubts: readFlag(token.is_qna_enabled),
    hasRaiseHandContext: readFlag(optional(token).is_rah_context_enabled),
    hasChat: readFlag(optional(token).is_chat_feature_enabled),
  };
}

const applyFeatureFlags =
  (token: UnknownRecord): ClassThunk =>
  (dispatch, getState) => {
    const flags = readFeatureFlags(token);
    if (flags.hasHandouts) dispatch(setIsHandoutsEnabled(true, flags.handoutsToken));
    if (flags.hasAutomatedHandouts) dispatch(setIsHandoutsAutomated(true));
    dispatch(setIsScreenshotFeatureEnabled(flags.hasScreenshots));
    dispatch(setIsScreenshotAwarenessEnabled(flags.hasScreenshotAwareness));
    if (flags.hasDoubts) dispatch(setIsDoubtsFeatureFlagEnabled(true));
    if (getState().classData.isLive) dispatch(setIsRAHContextEnabled(flags.hasRaiseHandContext));
    if (flags.hasChat) dispatch(setIsChatFeatureFlagEnabled(true));
  };

function enterCentreClass(session: ClassSession, token: UnknownRecord): void {
  const { dispatch } = session.store;
  const { replay } = session.props;
  dispatch(setSessionType(replay ? 'REPLAY_OFFLINE_CENTRE_CLASS' : 'LIVE_OFFLINE_CENTRE_CLASS'));
  dispatch(setDefaultVideoMode(VideoModes.FULLSCREEN));
  dispatch(setVideoMode(VideoModes.FULLSCREEN));
  SegmentEventManager.updateStaticData({ [segmentEventProperties.IS_OFFLINE]: true });
  const hasAssistant = readFlag(token.teaching_assistant_exist) || readFlag(token.is_teaching_assistant);
  if (replay || !hasAssistant) session.update({ isChatVisible: false });
}

function startAnalytics({ props, scope, state, tracker }: ClassSession, token: UnknownRecord): void {
  const { userId = '', classId = '', jwt } = state.classData;
  tracker.setClassId(classId);
  if (!props.isLocal) {
    const player = { isEducator: false, playerVersion: -1, deviceType: 'Native' };
    // The sender takes no token until it is ready.
    EventSender.initialize({ userId, classId, ...player, classType: getClassType(state) }).then(() => {
      if (jwt && !scope.isDisposed) EventSender.setToken(jwt);
    });
  }
  SegmentEventManager.updateStaticData({
    [sessionProperties.USER_TYPE]: readFlag(token.is_teaching_assistant) ? 'teaching assistant' : 'learner',
  });
  sendWatchMilestone(sessionEvents.LESSON_VIEWED, props, state.classData);
}
