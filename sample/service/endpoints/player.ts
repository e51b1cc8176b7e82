import { ERROR_CODES } from '@kovani/class-player/constants/wire';
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { classroomOf } from '../classroom/Classroom';
import { gatewayData } from '../classroom/gateway/mediaData';
import { handoutsToken } from '../classroom/handouts';
import { notesToken } from '../classroom/notes';
import { links, picture, type Viewer } from '../records/viewer';
import { batches } from '../world/batches';
import { PLAN_TYPES, profileToken } from '../world/learners';
import { hasRecording, type ScheduleItem } from '../world/schedule';
import { classIn } from './courses';
import { type ApiRequest, type Endpoint, get, post, Refusal } from './endpoint';

/** The servers that are nearest to the learner, by the player's names for them. */
const domainConfig = ({ urls: { classServer } }: Viewer) => ({
  MEDIA_URL: `${classServer}/media`,
  DATA_URL: `${classServer}/data`,
  IMAGE_URL: `${classServer}/images`,
});

/** The fields that live and recorded classes share: the learner's identity and the features on offer. */
function classToken(viewer: Viewer, item: ScheduleItem) {
  const { uid, email, phone } = viewer.state.learner;
  return {
    uid,
    email,
    mobile: phone,
    class_id: `ROOM${item.uid}`,
    session_id: `${item.uid}-${uid}`,
    chat_room_id: `CHAT${item.uid}`,
    jwt: profileToken(uid),
    domain_config: domainConfig(viewer),
    is_offline: item.course.is_held_at_centre,
    is_teaching_assistant: false,
    teaching_assistant_exist: false,
    is_notes_enabled_for_user: true,
    note_access_token: notesToken(uid),
    capture_feature_config: { is_enabled: true, awareness_flag: true },
    handouts: { enabled: true, access_token: handoutsToken(item.uid), is_handout_automated: false },
    is_qna_enabled: true,
    canvas_version_data: { update_available: false, supported: true, latest_canvas_version: 10 },
  };
}

/** Special classes are free. The others need a running plan for their goal; the light edition has no live ones. */
function openClassIn(request: ApiRequest, isLive = false) {
  const item = classIn(request);
  const { clock } = request.world;
  const isCovered = request.state.learner.subscriptions.some(
    ({ goal_uid, type, expires }) =>
      goal_uid === item.course.goal.uid &&
      clock.at(expires) > clock.now() &&
      !(isLive && type === PLAN_TYPES.light),
  );
  if (!isCovered && !item.course.is_special) {
    throw new Refusal(403, 'Your subscription does not cover this class', {
      error_code: ERROR_CODES.NOT_IN_PLAN,
    });
  }
  return item;
}

export const playerEndpoints: readonly Endpoint[] = [
  get(ENDPOINTS.DOMAIN_CONFIG_URL, domainConfig),
  get(ENDPOINTS.STREAM_DATA_URL, (request) => {
    const item = openClassIn(request, true);
    const classroom = classroomOf(request.world, item.uid);
    const { first_name, last_name } = request.state.learner;
    return {
      ...classToken(request, item),
      state: classroom.state,
      role: 'listener',
      name: `${first_name} ${last_name}`,
      can_chat: true,
      chat_visible: true,
      user_allowed_for_rah: true,
      rah_feature_enabled: true,
      is_rah_context_enabled: true,
      rah_cooldown_time: 1,
      is_raise_hand_enabled: true,
      ...gatewayData(request, classroom),
    };
  }),
  get(ENDPOINTS.EDUCATOR_STATE_URL, (request) => ({
    state: classroomOf(request.world, classIn(request).uid).state,
  })),
  post(ENDPOINTS.ATTENDANCE_URL, { class_uid: 'text' }, ({ body, state }) => {
    const key = `attendance ${body.class_uid}`;
    const joined = state.answers.has(key);
    state.answers.set(key, body);
    return { joined };
  }),
  post(ENDPOINTS.WQT_PROMO_DATA, { goal_uid: 'text', network_type: 'text', carrier: 'text' }, (request) => {
    const batch = batches.find(({ goal }) => goal.uid === request.body.goal_uid);
    return batch
      ? {
          cta_url: links(request, 'batch', batch.uid).permalink,
          banner_url: picture(request, 'banners', batch.uid),
          banner_name: batch.name,
        }
      : {};
  }),

  get(ENDPOINTS.REPLAY_TOKEN_URL, (request) => {
    const item = openClassIn(request);
    if (!item.is_recorded && !hasRecording(item, request.world.clock))
      throw new Refusal(404, `${item.uid} has no recording`);
    return {
      ...classToken(request, item),
      watch_time: request.state.positions.get(item.uid)?.position ?? 0,
      is_chat_section_hidden: 0,
      is_chat_feature_enabled: true,
      resolution_type: 'auto',
    };
  }),
];
