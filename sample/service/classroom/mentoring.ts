/*
 * Answers the requests of a mentoring session, which runs on the classroom found by its uid. The
 * event request returns what a client needs to connect, along with the people in the room; the
 * participants request repeats state and people, so that a client can follow changes. Submitting a
 * recording ends the session, either normally or as cancelled, and later answers reflect that.
 */
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { get, post, Refusal } from '../endpoints/endpoint';
import { picture, type Viewer } from '../records/viewer';
import { educators } from '../world/people';
import { type Classroom, classroomOf, perClass } from './Classroom';
import { gatewayData, streamDataChanges } from './gateway/mediaData';

/** The mentor joins this long after the learner, except in a session whose uid holds "NOSHOW". */
const MENTOR_DELAY_MS = 6000;
const ROLES = { LEARNER: 1, MENTOR: 2 };
const CANCELLED = 50;

/**
 * Kept for each classroom beside its own state, which has no value for a cancelled session.
 */
const outcomeOf = perClass(() => ({ isCancelled: false }));

/**
 * Cancelling also ends the room, so the flag has to be looked at before the room's state.
 */
const stateOf = (room: Classroom) => (outcomeOf(room).isCancelled ? CANCELLED : room.state);

/**
 * Works out the mentor's presence anew on each request: absent at 5999 ms, joined at 6000. With
 * "NOSHOW" in the uid it stays false however long the learner waits.
 */
function roomUsers(viewer: Viewer, room: Classroom) {
  const { uid = '', username, first_name, last_name } = educators[1] ?? {};
  const mentor = { id: 4127, uid, username, first_name, last_name, avatar: picture(viewer, 'avatars', uid) };
  return [
    { role: ROLES.LEARNER, joined: true, user: { uid: viewer.state.learner.uid } },
    {
      role: ROLES.MENTOR,
      joined: room.elapsed >= MENTOR_DELAY_MS && !room.uid.includes('NOSHOW'),
      user: mentor,
    },
  ];
}

export const mentoringEndpoints = [
  post(
    ENDPOINTS.LIVE_ROOM_EVENT_URL,
    { object_uid: 'text', object_type: 'text or number?', event_type: 'number' },
    (request) => {
      const room = classroomOf(request.world, request.body.object_uid);
      // `room` is renamed because that name already holds the classroom here.
      const {
        token,
        server,
        room: room_id,
        feed,
        my_feed,
        proxy_token,
        turn_servers,
      } = gatewayData(request, room);
      const { uid, username } = request.state.learner;
      return {
        uid: `ROOM${room.uid}`,
        state: stateOf(room),
        publisher: { uid, username },
        publisher_token: token,
        room_id,
        domain: server,
        feed: my_feed.feed_id,
        all_feeds: [my_feed.feed_id, feed],
        proxy_token,
        turn_servers,
        room_users: roomUsers(request, room),
        scheduled_at: Math.floor(room.startedAt / 1000),
        server_time: room.now() / 1000,
        recording_details: {
          duration: 20,
          extra_time: 5,
          max_waiting_time: room.uid.includes('NOSHOW') ? 0.25 : 3,
        },
        ...streamDataChanges(room).fields,
      };
    },
  ),
  get(`${ENDPOINTS.ROOM_PARTICPANTS_DETAILS}?uid=:room`, (request) => {
    const room = classroomOf(request.world, request.value('room'));
    return { state: stateOf(room), room_users: roomUsers(request, room) };
  }),
  get(`${ENDPOINTS.MENTORING_DETAILS_URL}?object_uid=:session`, (request) => {
    const room = classroomOf(request.world, request.value('session'));
    // A session that is over gives an empty object, so a client finds no room to enter.
    return room.state === 20 ? {} : { uid: `ROOM${room.uid}` };
  }),
  post(ENDPOINTS.SUBMIT_RECORDING_URL, { room_uid: 'text', cancel_room: 'flag' }, ({ world, body }) => {
    const room = classroomOf(world, body.room_uid);
    // Checked before anything changes, so a second submission can't turn a finished session into a
    // cancelled one or back.
    if (room.state === 20) throw new Refusal(400, 'This session is already over');
    // With the flag set, `stateOf` reports 50 from here on; without it, the state the room reaches
    // by ending.
    outcomeOf(room).isCancelled = body.cancel_room;
    room.end();
    return { success: true };
  }),
];
