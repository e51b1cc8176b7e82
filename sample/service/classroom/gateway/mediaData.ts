import type { UnknownRecord } from '@kovani/platform/read';
import type { Viewer } from '../../records/viewer';
import type { World } from '../../world';
import { learners } from '../../world/learners';
import { type Classroom, classroomOf, perClass } from '../Classroom';
import { streamOf } from '../livePlaylists';

export const ROOM = 100;
export const EDUCATOR_FEED = 7001;
/** Of the first learner; the others follow. */
export const LEARNER_FEED = 8001;

const tokenFor = (kind: string, classUid: string, learnerUid: string) => `${kind}.${classUid}.${learnerUid}`;

/** The class that a token of the gateway or the proxy is valid for. */
export function classroomOfToken(
  world: World,
  kind: 'gateway' | 'proxy',
  token: string,
): Classroom | undefined {
  const [given, classUid, learnerUid] = token.split('.');
  const isValid = given === kind && classUid && learners.some(({ uid }) => uid === learnerUid);
  return isValid ? classroomOf(world, classUid) : undefined;
}

/** Fields that replace the usual ones of a class's stream data. */
export const streamDataChanges = perClass((): { fields: UnknownRecord } => ({ fields: {} }));

/** Where the learner finds the class on the gateway. */
export function gatewayData({ urls, state: { learner } }: Viewer, classroom: Classroom) {
  const stream = `${urls.classServer}/media/live/ROOM${classroom.uid}/master.m3u8`;
  return {
    token: tokenFor('gateway', classroom.uid, learner.uid),
    proxy_token: tokenFor('proxy', classroom.uid, learner.uid),
    server: new URL(urls.classServer).host,
    room: ROOM,
    feed: EDUCATOR_FEED,
    my_feed: { user_type: 'learner_raise_hand', feed_id: LEARNER_FEED + learners.indexOf(learner) },
    // An empty list, because without one the player would ask the gateway to relay.
    turn_servers: [],
    llhls: { urls: [stream] },
    ...(streamOf(classroom).isUsed && { hls_url: stream }),
    ...streamDataChanges(classroom).fields,
  };
}
