import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics as Metrics } from '@kovani/class-player/analytics/names/openHouseNames';
import { ERROR_CODES, LEARNER_TYPE } from '@kovani/class-player/constants/wire';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { readFeedbackForm } from '@kovani/class-player/requests/feedbackService';
import { type Headers, PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { makePOSTCall, withRetry } from '@kovani/class-player/requests/requests';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { RoomState } from '@kovani/class-player/store/models/openHouse';
import type { OpenHouseStore } from '@kovani/class-player/store/openHouseState';
import {
  type OpenHouseState,
  type StringConstants,
  setFeedbackOptions,
  setOpenHouseDetails,
  setRoomState,
  setSessionFull,
  setSessionState,
  setStartTime,
  setStringConstants,
  showRetryBottomSheet,
  showSessionNotAccessible,
} from '@kovani/class-player/store/slices/openHouse';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import type { Scope } from '@kovani/class-player/utils/Scope';
import { serverNow } from '@kovani/platform/network/serverTime';
import {
  isRecord,
  readNumber,
  readRecord,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import { showToast } from '@kovani/platform/ui/toast';
import { OPEN_HOUSE } from './texts';

const ATTEMPTS = 3;
const TOKEN_RETRY_MS = 5000;
const MAX_RETRY_MS = 60_000;

/** A response that arrives after the scope has ended changes nothing. */
interface Caller {
  readonly store: OpenHouseStore;
  readonly scope: Scope;
}

export const authHeaders = ({ shouldAddAuth, accessToken }: OpenHouseState): Headers =>
  shouldAddAuth && accessToken ? { Authorization: `Bearer ${accessToken}` } : {};

/** Describes a failure without the response's URL, which may hold a token. */
function describe(failure: unknown): string {
  const cause = isRecord(failure) && 'err' in failure ? failure.err : failure;
  return cause instanceof Response ? `Status ${cause.status}` : String(cause);
}

async function getJson(url: string, headers: Headers, attempts = ATTEMPTS): Promise<UnknownRecord> {
  const response = await withRetry(PlayerFetchClient.fetch, attempts)(url, { headers });
  return readRecord(await response.json());
}

/** The status of an error response, and the server's reason. */
async function readRefusal(failure: unknown): Promise<UnknownRecord> {
  const { err } = readRecord(failure);
  if (!(err instanceof Response)) return {};
  const body: unknown = await err.json().catch(() => undefined);
  return { status: err.status, code: readRecord(body).error_code };
}

export async function fetchTokenDetails(caller: Caller, onLoginRefused: () => void): Promise<void> {
  const { store, scope } = caller;
  const { openHouse } = store.getState();
  let response: UnknownRecord;
  try {
    response = await getJson(getUrl('OPENHOUSE_TOKEN_URL', openHouse.objectUid), authHeaders(openHouse));
    // A network's login page can respond with JSON, too.
    if (!response.room_uid && !response.token) throw new Error('The response is no token');
  } catch (failure) {
    const { status, code } = await readRefusal(failure);
    if (scope.isDisposed) return;
    EventSender.sendData(Metrics.OPENHOUSE_TOKEN_FAILURE, { error: describe(failure) });
    if (code === ERROR_CODES.SESSION_FULL) {
      store.dispatch(setSessionFull());
    } else if (code === ERROR_CODES.NOT_ACCESSIBLE_TO_CURRENT_USER) {
      store.dispatch(showSessionNotAccessible());
    } else if (code === ERROR_CODES.SESSION_DOESNT_EXIST) {
      showToast(OPEN_HOUSE.ROOM_CLOSED, { duration: 'long' });
      store.dispatch(setSessionState('COMPLETED', RoomState.ENDED));
    } else if (status === 401) {
      onLoginRefused();
    } else {
      scope.after(TOKEN_RETRY_MS, () => void fetchTokenDetails(caller, onLoginRefused));
    }
    return;
  }
  if (scope.isDisposed) return;
  checkFields('open house', response, setOpenHouseDetails);
  store.dispatch(setOpenHouseDetails(response));
  if (scope.isDisposed) return;
  fetchFeedbackOptions(caller);
  const type = store.getState().openHouse.userSubscriptionType;
  if (type === LEARNER_TYPE.FREE || type === LEARNER_TYPE.ZELRA) fetchStringConstants(caller, type);
}

const endRetries = new WeakMap<Scope, Stop>();

/** Asks whether the room still runs. Its end is announced only once, so an outage can hide it. */
export async function checkForMissedEnd(caller: Caller, retryAfter = TOKEN_RETRY_MS): Promise<void> {
  const { store, scope } = caller;
  const { openHouse } = store.getState();
  const response = await getJson(
    getUrl('OPENHOUSE_TOKEN_URL', openHouse.objectUid),
    authHeaders(openHouse),
  ).catch(readRefusal);
  if (scope.isDisposed) return;
  // Each reconnect asks, but one of them is enough to ask again.
  endRetries.get(scope)?.();
  const { state, status, code } = response;
  if (readNumber(state) >= RoomState.ENDED || code === ERROR_CODES.SESSION_DOESNT_EXIST)
    store.dispatch(setSessionState('COMPLETED', RoomState.ENDED, true));
  else if (Object.keys(response).length === 0 || readNumber(status) >= 500)
    endRetries.set(
      scope,
      // A service that struggles needn't answer a whole room every few seconds.
      scope.after(retryAfter, () => void checkForMissedEnd(caller, Math.min(2 * retryAfter, MAX_RETRY_MS))),
    );
}

function readStringConstants(constants: UnknownRecord, learnerType: number): StringConstants {
  const isFree = learnerType === LEARNER_TYPE.FREE;
  const { ONLY_FOR_SORVEX_FOR_FREE_LEARNER: forFree, ONLY_FOR_SORVEX_FOR_ZELRA_LEARNER: forZelra } =
    OPEN_HOUSE;
  const { TITLE, DESCRIPTION } = isFree ? forFree : forZelra;
  const config = readRecord(
    constants[isFree ? 'rah_not_allowed_config_free' : 'rah_not_allowed_config_zelra'],
  );
  const info = config.subscription_info;
  return {
    messageForUserNotAllowedForRah: readText(constants.message_for_user_not_allowed_for_rah),
    rahNotAllowedPopupTitle: readText(config.header_text) || TITLE,
    rahNotAllowedPopupDescription: readText(config.description_text) || DESCRIPTION,
    rahNotAllowedPopupExtraInfo: isRecord(info)
      ? { header_text: readText(info.header_text), features: readTexts(info.features) }
      : { header_text: forFree.SUBSCRIPTION_INFO.TITLE, features: forFree.SUBSCRIPTION_INFO.FEATURES },
  };
}

/** The built-in texts are used until the server's arrive. */
async function fetchStringConstants({ store, scope }: Caller, learnerType: number): Promise<void> {
  store.dispatch(setStringConstants(readStringConstants({}, learnerType)));
  try {
    const { openhouse_constants } = await getJson(getUrl('STRING_CONSTANTS'), {});
    if (!scope.isDisposed)
      store.dispatch(setStringConstants(readStringConstants(readRecord(openhouse_constants), learnerType)));
  } catch (failure) {
    EventSender.sendData(Metrics.STRING_CONSTANTS_API_FAIL, { error: describe(failure) });
  }
}

async function fetchFeedbackOptions({ store, scope }: Caller): Promise<void> {
  const { openHouse } = store.getState();
  const url = getUrl(
    openHouse.isEducator ? 'OPENHOUSE_FEEDBACK_EDUCATOR_OPTIONS_URL' : 'OPENHOUSE_FEEDBACK_OPTIONS_URL',
  );
  try {
    const form = await getJson(
      addMultipleParameter(url, { object_uid: openHouse.objectUid }),
      { ...authHeaders(openHouse), ...(openHouse.shouldAddAuth && { 'Content-Type': 'application/json' }) },
      1,
    );
    if (!scope.isDisposed) store.dispatch(setFeedbackOptions(readFeedbackForm(form)));
  } catch (failure) {
    // An error status only means that the room has no form.
    if (readRecord(failure).retryFailed === false) return;
    EventSender.sendData(Metrics.OPENHOUSE_FEEDBACK_OPTIONS_FETCH_FAIL, { error: describe(failure) });
  }
}

export type RecordingStep = `OPENHOUSE_${'START' | 'STOP' | 'SUBMIT'}_RECORDING_URL`;

export const postRecordingStep = (step: RecordingStep, openHouse: OpenHouseState): Promise<unknown> =>
  withRetry(
    makePOSTCall,
    ATTEMPTS,
  )({
    requestUrl: getUrl(step),
    reqHeaders: authHeaders(openHouse),
    reqBody: { room_uid: openHouse.class_id },
  });

/** Starts the recording, and with it the room. */
export async function startSession({ store, scope }: Caller): Promise<void> {
  const { openHouse } = store.getState();
  const step = 'OPENHOUSE_START_RECORDING_URL';
  EventSender.sendData(Metrics.OPENHOUSE_START_RECORDING_CALLED, {
    requestUrl: getUrl(step),
    reqBody: { room_uid: openHouse.class_id },
  });
  try {
    const state = readNumber(readRecord(await postRecordingStep(step, openHouse)).state);
    if (scope.isDisposed) return;
    store.dispatch(setRoomState(state));
    store.dispatch(setStartTime(serverNow() / 1000));
    EventSender.sendData(Metrics.OPENHOUSE_START_RECORDING_SUCCESS, { state });
  } catch (failure) {
    if (scope.isDisposed) return;
    store.dispatch(showRetryBottomSheet());
    EventSender.sendData(Metrics.OPENHOUSE_START_RECORDING_FAILURE, { error: describe(failure) });
  }
}
