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
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

const JOIN_EVENT = 1;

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

/** Never rejects: a failed request counts as not joined. */
export async function isQMVBothJoined(props: ClassScreenProps, uid: string): Promise<boolean> {
  try {
    const url = addMultipleParameter(getUrl('ROOM_PARTICPANTS_DETAILS'), { uid });
    const response = await PlayerFetchClient.fetch(url, { headers: bearer(props) });
    if (!response.ok) return false;
    const room = readRecord(await response.json());
    return (
      readNumber(room.state) === ClassStates.LIVE &&
      readRecords(room.room_users).every(({ joined }) => readFlag(joined))
    );
  } catch {
    EventSender.sendData(mentoringMetrics.ROOM_PARTICPANTS_DETAILS_FAIL);
    return false;
  }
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
export const submitRecording = (props: ClassScreenProps, roomUid: string, isCancelled: boolean) =>
  makePOSTCall({
    requestUrl: getUrl('SUBMIT_RECORDING_URL'),
    reqHeaders: bearer(props),
    reqBody: { room_uid: roomUid, cancel_room: isCancelled },
  }).then(
    () => true,
    () => false,
  );
