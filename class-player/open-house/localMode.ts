/*
 * Builds the data a room needs for a local run. openHouseInitialProps makes the launch properties,
 * and connectLocal asks for a side and passes the matching reply of openHouseTokenMock to its
 * callback. Both draw on the same EDUCATOR and LEARNER records, whose uids come from LOCAL_ROOM.
 */
import { Urls } from '@kovani/class-player/requests/serverUrls';
import { LOCAL_ROOM } from '@kovani/class-player/socket/localRoom';
import type { UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { showAlert } from '@kovani/platform/ui/alert';

/** With the launch property `isLocal`, a room runs on a test gateway without asking the main server. */

/** Fill these in for a local run; never commit them. */
const LOCAL_TOKENS = {
  __JANUS_TOKEN_LEARNER__: '',
  __PROXY_TOKEN_CLASS__: '',
  __JWT_CLASS_LEARNER__: '',
  __JWT_CLASS_EDUCATOR__: '',
  __ACCESS_TOKEN__: '',
};

const EDUCATOR = {
  uid: LOCAL_ROOM.educatorUid,
  username: 'localeducator',
  first_name: 'Local',
  last_name: 'Educator',
  avatar: '',
};
const LEARNER = {
  uid: LOCAL_ROOM.learnerUid,
  username: 'locallearner',
  first_name: 'Local',
  last_name: 'Learner',
  avatar: '',
};

/**
 * The educator is listed in feeds under 21 for both sides. An educator's own feed_id is that same
 * 21, while a learner gets 100, so the two don't collide in the room.
 */
export function openHouseTokenMock(isEducator: boolean): UnknownRecord {
  const { mediaHost, avatar } = settings.localRoom;
  const { uid, first_name, last_name } = isEducator ? EDUCATOR : LEARNER;
  // The media host is used for two TURN entries, one over UDP and one over TCP, which share these
  // credentials.
  const { url, USERNAME: username, PASSWORD: credential } = Urls.TURN;
  // Spreading false adds nothing, so a learner's reply has no role key at all.
  return {
    my_feed: { feed_id: isEducator ? 21 : 100 },
    feeds: [{ ...EDUCATOR, id: 21 }],
    token: LOCAL_TOKENS.__JANUS_TOKEN_LEARNER__,
    proxy_token: LOCAL_TOKENS.__PROXY_TOKEN_CLASS__,
    jwt: isEducator ? LOCAL_TOKENS.__JWT_CLASS_EDUCATOR__ : LOCAL_TOKENS.__JWT_CLASS_LEARNER__,
    ...(isEducator && { role: 3 }),
    room_id: 21,
    room_uid: LOCAL_ROOM.chatRoomId,
    kube_domain: mediaHost,
    server: mediaHost,
    uid,
    state: 10,
    avatar,
    name: `${first_name} ${last_name}`,
    turn_servers: [url(mediaHost, 'udp'), url(mediaHost, 'tcp')].map((urls) => ({
      urls,
      username,
      credential,
    })),
    user_allowed_for_rah: true,
  };
}

/** Launch properties for a local run; those that are given replace them. */
export const openHouseInitialProps = (): UnknownRecord => ({
  apiHost: settings.apiServer,
  user: { ...LEARNER, isVerifiedEducator: false, role: 'listener' },
  accessToken: LOCAL_TOKENS.__ACCESS_TOKEN__,
  lessonData: {
    educator: [{ ...EDUCATOR, isVerifiedEducator: true, role: 'publisher' }],
    title: 'Hello world',
    description: 'A room on the test gateway',
    uid: 'WYW207WJ1G',
    id: '21',
    duration: 60,
    startTime: new Date().toISOString(),
    goalName: '',
    goalUid: '',
  },
  theme: 'light',
  shouldAddAuth: true,
});

/**
 * onToken runs only when a button is pressed, so the connection waits for the choice. The reply is
 * built at that moment and reads the settings as they are then.
 */
export function connectLocal(onToken: (response: UnknownRecord) => void): void {
  showAlert('Join as...', 'Join open house as audience or educator?', [
    { text: 'Audience', onPress: () => onToken(openHouseTokenMock(false)) },
    { text: 'Educator', onPress: () => onToken(openHouseTokenMock(true)) },
  ]);
}
