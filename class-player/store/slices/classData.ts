/*
 * Holds what is known about one class and its learner as a flat, immutable record, with the action
 * creators and the reducer that change it. The reducer has no default state, so the caller has to
 * supply the first record. A setup action then merges the class token over it and turns the
 * server's canvas version into an update grade. Later actions are mostly spread straight into the
 * state, so the names of their fields must match those in `ClassData`.
 */
import type { CAN_CHAT_STATES, PersonaName } from '@kovani/class-player/constants/wire';
import { byName } from '@kovani/class-player/utils/byName';
import { readFlag, readNumber, type UnknownRecord } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';

export const ClassDataActionTypes = byName(
  'SETUP_LIVE_CLASS',
  'SETUP_REPLAY_CLASS',
  'SET_LIVE_DVR',
  'SET_USER_ID',
  'SET_GOAL_ID',
  'SET_SESSION_TYPE',
  'SET_HAS_SPLASH_SCREEN_EXITED',
  'SET_CAN_USER_INTERACT',
);

export const LiveSessionTypes = byName(
  'LIVE_CLASS',
  'LIVE_QMV',
  'LIVE_OPENHOUSE',
  'LIVE_OFFLINE_CENTRE_CLASS',
);

export const ReplaySessionTypes = byName(
  'REPLAY_CLASS',
  'REPLAY_RECORDED_CONTENT',
  'REPLAY_ASK_A_DOUBT',
  'REPLAY_DOUBTS_BROWSE',
  'REPLAY_QMV',
  'REPLAY_VANTOR',
  'REPLAY_OFFLINE_CENTRE_CLASS',
);

/**
 * Follows the two maps, so a session type added to either of them becomes valid here without
 * another edit.
 */
export type SessionType = keyof typeof LiveSessionTypes | keyof typeof ReplaySessionTypes;

/** Whether the class needs a newer canvas version than this app has. */
export enum UpdateType {
  NO_UPDATE = 0,
  /**
   * A newer version exists, and the server still supports the present one.
   */
  SKIPPABLE_UPDATE = 1,
  MANDATORY_UPDATE = 2,
}

/** One value of a lesson's programme type. */
export enum ClassProgramType {
  EXTERNAL_STREAM_SUPPORTED = 12,
}

type InteractionState = keyof typeof CAN_CHAT_STATES;

/** Class and learner details that arrive with the class token. */
interface ClassToken {
  readonly classId: string;
  readonly chatRoomId: string;
  readonly jwt?: string;
  readonly isNotesEnabledForUser?: boolean;
  readonly noteAccessToken?: string;
  readonly persona: PersonaName;
  readonly teachingAssistantExists: boolean;
}

/**
 * A replay's token type lacks these fields, so a replay keeps whatever the state already held for
 * them.
 */
interface LiveClassToken extends ClassToken {
  readonly proxyToken?: string;
  readonly userAllowedForRAH: boolean;
  readonly rahFeatureEnabled: boolean;
  readonly isExclusiveLearner: boolean;
  readonly canUserInteract: boolean;
  readonly canUserInteractState: InteractionState;
  /** Where a learner who isn't allowed to chat can unlock it. */
  readonly interactionDisableCtaUrl?: string;
}

/** The canvas version as the server sends it. */
interface CanvasVersion {
  /**
   * Raw server fields. The reducer passes them to `gradeCanvas` and stores only the result, under
   * the same name.
   */
  readonly canvasVersionData?: UnknownRecord;
}

/**
 * Token fields are optional because the record exists before the token arrives. The four that are
 * declared again below without `?` need a value from the start.
 */
export interface ClassData extends Partial<LiveClassToken> {
  // From the root's props
  readonly lessonId?: string;
  readonly userId?: string;
  readonly educatorId?: string;
  readonly courseId?: string;
  readonly isDoubtMode?: boolean;
  readonly isDoubtBrowse?: boolean;
  readonly isRecordedContent?: boolean;
  readonly isContest?: boolean;
  readonly isLiveMentoring?: boolean;
  /** The host supplies the media data and nothing is fetched for it. */
  readonly isLocal?: boolean;
  readonly isZelraUser?: boolean;
  readonly isWebM?: boolean;
  readonly isDownloaded?: boolean;
  readonly basePath?: string;
  readonly downloadInfo?: unknown;
  readonly apiHost?: string;
  readonly accessToken?: string;
  readonly shouldHideFeedback?: boolean;

  readonly isReplay: boolean;
  readonly isLive: boolean;
  readonly sessionType: SessionType;
  readonly lessonData: UnknownRecord;
  readonly hasSplashScreenExited: boolean;
  readonly canUserInteract: boolean;
  readonly canUserInteractState: InteractionState;
  readonly persona: PersonaName;
  readonly teachingAssistantExists: boolean;

  // Added while the class runs
  readonly goalId?: string;
  /** The learner watches behind the live edge. */
  readonly isLiveDVR?: boolean;
  readonly isAsyncStorageDataFetched?: boolean;
  /**
   * A setup action sets this even when the server sent no version data, so `undefined` means that
   * no setup has been reduced yet.
   */
  readonly canvasVersionData?: { readonly updateType: UpdateType; readonly latestCanvasVersion: number };
}

export interface ClassDataRoot {
  readonly classData: ClassData;
}

export const setupLiveClass = (data: LiveClassToken & CanvasVersion) => ({
  type: ClassDataActionTypes.SETUP_LIVE_CLASS,
  data,
});
export const setupReplayClass = (data: ClassToken & CanvasVersion) => ({
  type: ClassDataActionTypes.SETUP_REPLAY_CLASS,
  data,
});
export const setIsLiveDVR = (isLiveDVR: boolean) => ({ type: ClassDataActionTypes.SET_LIVE_DVR, isLiveDVR });
export const setUserId = (userId: string) => ({ type: ClassDataActionTypes.SET_USER_ID, userId });
export const setGoalId = (goalId: string) => ({ type: ClassDataActionTypes.SET_GOAL_ID, goalId });
export const setSessionType = (sessionType: SessionType) => ({
  type: ClassDataActionTypes.SET_SESSION_TYPE,
  sessionType,
});
export const setHasSplashScreenExited = (hasSplashScreenExited: boolean) => ({
  type: ClassDataActionTypes.SET_HAS_SPLASH_SCREEN_EXITED,
  hasSplashScreenExited,
});
/**
 * Takes both values together, so a change of the flag can't leave an outdated state beside it.
 */
export const setCanUserInteract = (canUserInteract: boolean, canUserInteractState: InteractionState) => ({
  type: ClassDataActionTypes.SET_CAN_USER_INTERACT,
  canUserInteract,
  canUserInteractState,
});

type ClassDataAction =
  | CommonAction
  | ReturnType<
      | typeof setupLiveClass
      | typeof setupReplayClass
      | typeof setIsLiveDVR
      | typeof setUserId
      | typeof setGoalId
      | typeof setSessionType
      | typeof setHasSplashScreenExited
      | typeof setCanUserInteract
    >;

/**
 * Works in two steps: `supported` picks between skippable and mandatory, but that grade counts
 * only if `update_available` is set. An available update with `supported` false gives
 * `MANDATORY_UPDATE`; without an available update the result is `NO_UPDATE`, even if `supported`
 * is false.
 */
function gradeCanvas({ update_available, supported, latest_canvas_version }: UnknownRecord) {
  const grade = readFlag(supported) ? UpdateType.SKIPPABLE_UPDATE : UpdateType.MANDATORY_UPDATE;
  return {
    updateType: readFlag(update_available) ? grade : UpdateType.NO_UPDATE,
    latestCanvasVersion: readNumber(latest_canvas_version),
  };
}

/** Ignores the reset actions: a store always belongs to one class. */
export function classDataReducer(state: ClassData, action: ClassDataAction): ClassData {
  switch (action.type) {
    case ClassDataActionTypes.SETUP_LIVE_CLASS:
    case ClassDataActionTypes.SETUP_REPLAY_CLASS: {
      // Taken out of the token so that the raw object isn't spread into the state.
      const { canvasVersionData = {}, ...token } = action.data;
      const isLive = action.type === ClassDataActionTypes.SETUP_LIVE_CLASS;
      // The order of the spreads decides who wins: the token overrides the earlier state, and the
      // graded version comes last. A live class gets `isLiveDVR` as a real boolean, and a second
      // setup keeps the value it finds. For a replay the spread of `false` adds nothing.
      return {
        ...state,
        ...token,
        ...(isLive && { isLiveDVR: state.isLiveDVR ?? false }),
        canvasVersionData: gradeCanvas(canvasVersionData),
      };
    }
    case ClassDataActionTypes.SET_LIVE_DVR:
    case ClassDataActionTypes.SET_USER_ID:
    case ClassDataActionTypes.SET_GOAL_ID:
    case ClassDataActionTypes.SET_SESSION_TYPE:
    case ClassDataActionTypes.SET_HAS_SPLASH_SCREEN_EXITED:
    case ClassDataActionTypes.SET_CAN_USER_INTERACT: {
      // Everything except `type` lands in the state, so an extra field in one of these creators
      // would be stored too.
      const { type: _, ...fields } = action;
      return { ...state, ...fields };
    }
    case CommonActionTypes.SET_IS_ASYNC_STORAGE_DATA_FETCHED:
      // Goes one way: no action of this reducer sets it back to false.
      return { ...state, isAsyncStorageDataFetched: true };
    default:
      return state;
  }
}
