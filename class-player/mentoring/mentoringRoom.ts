import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { mentoringMetrics } from '@kovani/class-player/analytics/names/mentoringNames';
import { CONSTANT_STR } from '@kovani/class-player/constants/wire';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { makePOSTCall } from '@kovani/class-player/requests/requests';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassScreenProps } from '@kovani/class-player/session/classProps';
import { getListenFeedLiveMentoring } from '@kovani/class-player/store/models/raiseHand';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

const JOIN_EVENT = 1;
const CANCEL_DELAYS = [3, 10, 30, 60, 120];

/** The rooms that `cancelLater` still has to cancel. */
const roomsToCancel = new Set<string>();

const bearer = ({ accessToken }: ClassScreenProps) =>
  accessToken ? { Authorization: `Bearer ${accessToken}` } : undefined;

/** Resolves with the room, its fields also under the names that a class's stream data has. */
export async function joinRoom(props: ClassScreenProps): Promise<UnknownRecord> {
  const room = await makePOSTCall({
    requestUrl: getUrl('LIVE_ROOM_EVENT_URL'),
    reqHeaders: bearer(props),
    reqBody: { object_uid: props.objectUid, object_type: props.objectType, event_type: JOIN_EVENT },
  });
  if (!isRecord(room) || !room.uid) throw new Error('The response names no room');
  roomsToCancel.delete(readText(room.uid));
  const isOver = readNumber(room.state) >= ClassStates.ENDED;
  if (!isOver && !(room.publisher_token && room.domain && room.room_id))
    throw new Error('The response does not say where the call takes place');
  const learner = readRecord(room.publisher);
  const feeds = readList(room.all_feeds).filter(
    (feed) => typeof feed === 'number' || typeof feed === 'string',
  );
  return {
    ...room,
    role: CONSTANT_STR.TYPE_LEARNER,
    token: room.publisher_token,
    room: room.room_id,
    server: room.domain,
    room_uid: room.uid,
    class_id: room.uid,
    uid: learner.uid,
    user_uid: learner.uid,
    name: learner.username,
    learner_feed: room.feed,
    feed: getListenFeedLiveMentoring(feeds, room.feed),
  };
}

async function fetchRoom(props: ClassScreenProps, uid: string): Promise<UnknownRecord | undefined> {
  try {
    const url = addMultipleParameter(getUrl('ROOM_PARTICPANTS_DETAILS'), { uid });
    const response = await PlayerFetchClient.fetch(url, { headers: bearer(props) });
    const room = response.ok && readRecord(await response.json());
    return room && readOptionalNumber(room.state) !== undefined ? room : undefined;
  } catch {
    EventSender.sendData(mentoringMetrics.ROOM_PARTICPANTS_DETAILS_FAIL);
    return undefined;
  }
}

/** Undefined if the server didn't tell. */
export async function isQMVBothJoined(props: ClassScreenProps, uid: string): Promise<boolean | undefined> {
  const room = await fetchRoom(props, uid);
  return (
    room &&
    readNumber(room.state) === ClassStates.LIVE &&
    readRecords(room.room_users).every(({ joined }) => readFlag(joined))
  );
}

/** A session that is over has no details. A failed request counts as not over. */
export async function hasRoomClosed(props: ClassScreenProps): Promise<boolean> {
  const url = addMultipleParameter(getUrl('MENTORING_DETAILS_URL'), {
    object_uid: props.objectUid ?? '',
    object_type: readText(props.objectType),
  });
  try {
    const response = await PlayerFetchClient.fetch(url, { headers: bearer(props) });
    const details: unknown = await response.json();
    return response.ok && isRecord(details) && Object.keys(details).length === 0;
  } catch {
    return false;
  }
}

/** Ends the session on the server. Resolves with whether that worked. */
export async function submitRecording(
  props: ClassScreenProps,
  roomUid: string,
  isCancelled: boolean,
): Promise<boolean> {
  try {
    await makePOSTCall({
      requestUrl: getUrl('SUBMIT_RECORDING_URL'),
      reqHeaders: bearer(props),
      reqBody: { room_uid: roomUid, cancel_room: isCancelled },
    });
    return true;
  } catch {
    // The server may have cancelled it all the same, and only its response was lost.
    return isCancelled && (await fetchRoom(props, roomUid))?.state === ClassStates.CANCELLED;
  }
}

/**
 * Keeps trying for a few minutes, also after the learner has left: the refund depends on it. A learner who joins the
 * room again gives the mentor another chance.
 */
export async function cancelLater(props: ClassScreenProps, roomUid: string): Promise<boolean> {
  roomsToCancel.add(roomUid);
  for (const seconds of CANCEL_DELAYS) {
    await new Promise<void>((resolve) => setTimeout(resolve, seconds * 1000));
    if (!roomsToCancel.has(roomUid)) return false;
    if (await submitRecording(props, roomUid, true)) return true;
  }
  return false;
}
