/*
 * Answers the requests around an open house: a token to enter the room, the educator's recording
 * steps, some texts and a small config. The token handler turns away unknown, full and closed
 * rooms, then joins gateway data with the educators' feeds, the learner's role and the recording's
 * state. The recording steps change the per-class record that the token handler reads, so a hosted
 * room is reported as started only after its start step has run.
 */
import { ERROR_CODES, LEARNER_TYPE } from '@kovani/class-player/constants/wire';
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { type ApiRequest, type Endpoint, get, post, Refusal } from '../../endpoints/endpoint';
import { picture } from '../../records/viewer';
import { type Learner, learners, PLAN_TYPES, profileToken } from '../../world/learners';
import { classroomOf } from '../Classroom';
import { EDUCATOR_FEED, gatewayData, LEARNER_FEED, ROOM, streamDataChanges } from '../gateway/mediaData';
import { educatorsOf, isHost, isOpenHouse, nameOf, OPEN_HOUSES, recordingOf } from './openHouses';

/** The main plan counts as premium here, so that the usual learner can speak. */
function learnerType({ subscriptions }: Learner): number {
  // No subscription gives FREE. One main plan among several is enough for SORVEX, and any other
  // mix gives ZELRA. The token allows a raised hand for SORVEX only.
  if (subscriptions.length === 0) return LEARNER_TYPE.FREE;
  return subscriptions.some(({ type }) => type === PLAN_TYPES.main)
    ? LEARNER_TYPE.SORVEX
    : LEARNER_TYPE.ZELRA;
}

function token(request: ApiRequest) {
  const uid = request.value('lesson');
  // The refusals come before `classroomOf`, so a rejected uid never gets as far as gateway data.
  // Each has its own `error_code`, which tells the cases apart even where the status is 403 twice.
  if (!isOpenHouse(uid))
    throw new Refusal(404, 'There is no such room', { error_code: ERROR_CODES.SESSION_DOESNT_EXIST });
  if (uid === OPEN_HOUSES.full)
    throw new Refusal(403, 'The room is full', { error_code: ERROR_CODES.SESSION_FULL });
  if (uid === OPEN_HOUSES.byInvitation) {
    throw new Refusal(403, 'The room is closed', { error_code: ERROR_CODES.NOT_ACCESSIBLE_TO_CURRENT_USER });
  }
  const { learner } = request.state;
  const classroom = classroomOf(request.world, uid);
  // A hosted room has no `startedAt` before its start step, so the token gives state 0 and a null
  // `started_at`. Other rooms begin with a start 754 seconds in the past.
  const { startedAt } = recordingOf(classroom);
  const { token, proxy_token, server, turn_servers } = gatewayData(request, classroom);
  return {
    token,
    proxy_token,
    server,
    kube_domain: server,
    turn_servers,
    room_id: ROOM,
    room_uid: `ROOM${uid}`,
    feeds: educatorsOf(uid).map(({ uid, first_name, last_name }, index) => ({
      id: EDUCATOR_FEED + index,
      uid,
      first_name,
      last_name,
      avatar: picture(request, 'avatars', uid),
    })),
    my_feed: { feed_id: isHost(uid, learner) ? EDUCATOR_FEED : LEARNER_FEED + learners.indexOf(learner) },
    role: isHost(uid, learner) ? 3 : 1,
    uid: learner.uid,
    name: nameOf(learner),
    jwt: profileToken(learner.uid),
    state: startedAt === undefined ? 0 : classroom.state,
    started_at: startedAt === undefined ? null : new Date(startedAt).toISOString(),
    user_subscription_type: learnerType(learner),
    user_allowed_for_rah: learnerType(learner) === LEARNER_TYPE.SORVEX,
    ...streamDataChanges(classroom).fields,
  };
}

/**
 * Builds the POST endpoint of one recording step. The host check runs before `run`, and as
 * `isHost` holds only in the hosted room, a step for another room ends in a 403 and changes
 * nothing.
 */
const recordingStep = (path: string, run: (recording: ReturnType<typeof recordingOf>, now: number) => void) =>
  post(path, { room_uid: 'text' }, ({ world, state, body }) => {
    const classroom = classroomOf(world, body.room_uid);
    if (!isHost(classroom.uid, state.learner)) throw new Refusal(403, 'Only the educator may do that');
    run(recordingOf(classroom), classroom.now());
    return { state: classroom.state };
  });

export const openHouseEndpoints: readonly Endpoint[] = [
  get(ENDPOINTS.OPENHOUSE_TOKEN_URL, token),
  recordingStep(ENDPOINTS.OPENHOUSE_START_RECORDING_URL, (recording, now) => {
    // A repeated start keeps the first time, so the start that learners see doesn't move.
    recording.startedAt ??= now;
  }),
  recordingStep(ENDPOINTS.OPENHOUSE_STOP_RECORDING_URL, (recording) => {
    recording.isStopped = true;
  }),
  recordingStep(ENDPOINTS.OPENHOUSE_SUBMIT_RECORDING_URL, (recording) => {
    // Submitting needs an earlier stop. Without it the request gets a 409 and `isSubmitted` stays
    // unset.
    if (!recording.isStopped) throw new Refusal(409, 'The recording is still running');
    recording.isSubmitted = true;
  }),
  get(ENDPOINTS.STRING_CONSTANTS, () => ({
    openhouse_constants: {
      message_for_user_not_allowed_for_rah: 'Only Sorvex learners can raise a hand',
      rah_not_allowed_config_free: {
        header_text: 'Ask your question with Sorvex',
        subscription_info: {
          header_text: 'What Sorvex adds',
          features: [
            'Speak in every open house',
            'A mentor who plans your week',
            'Doubts solved within a day',
            'Printed notes sent home',
          ],
        },
      },
    },
  })),
];

export const remoteConfigEndpoints: readonly Endpoint[] = [
  get('app/config.json', () => ({ OPENHOUSE: { FEEDBACK_MAX_LENGTH: 400 } })),
];
