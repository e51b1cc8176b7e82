/*
 * Plays the educator's part on a real Janus server. Media and class events go either as UDP
 * packets to the streaming plugin or over a peer connection into the video room, and an open house
 * has its audio bridge forwarded to the same UDP ports. Requests go through `attachTo`, which
 * opens a session and a plugin handle on a WebSocket of its own. Each entry point makes a scope
 * that closes its sockets and links when the test ends.
 */
import { createSocket } from 'node:dgram';
import { once } from 'node:events';
import { Scope } from '@kovani/class-player/utils/Scope';
import {
  parseJson,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { onTestFinished } from 'vitest';
import { WebSocket } from 'ws';
import type { Classroom } from '../../sample/service/classroom/Classroom';
import { broadcastOf } from '../../sample/service/classroom/gateway/broadcast';
import { EDUCATOR_FEED, ROOM } from '../../sample/service/classroom/gateway/mediaData';
import { nativeEngine } from '../../sample/service/classroom/gateway/nativeEngine';
import { countMicrophone } from '../../sample/service/classroom/gateway/plugins';
import { playLoop } from '../../sample/service/classroom/gateway/rtp';
import { stageOf } from '../../sample/service/classroom/open-house/Stage';
import { PORTS } from './janusServer';

/** The sample's educator on the real gateway. It shares no code with the player's client. */

function scopeOfTest(): Scope {
  const scope = new Scope();
  onTestFinished(() => scope.dispose());
  return scope;
}

/** Feeds the class to the streaming plugin. */
export function streamClass(classroom: Classroom): void {
  const scope = scopeOfTest();
  const socket = createSocket('udp4');
  const sendTo = (port: number) => (packet: Buffer | string) => socket.send(packet, port, '127.0.0.1');
  scope.add(() => socket.close());
  scope.add(playLoop('audio', sendTo(PORTS.audio)));
  scope.add(playLoop('video', sendTo(PORTS.video)));
  scope.add(broadcastOf(classroom).follow(sendTo(PORTS.data)));
}

/** Returns a function that sends a request to the plugin and resolves with its outcome. */
async function attachTo(plugin: string, scope: Scope, onEvent?: (data: unknown) => void) {
  const socket = new WebSocket(`ws://127.0.0.1:${PORTS.socket}`, 'janus-protocol');
  const waiting = new Map<unknown, (response: UnknownRecord) => void>();
  socket.on('message', (text) => {
    const response = readRecord(parseJson(String(text)));
    // An event without a transaction answers no request: the plugin sent it by itself.
    if (response.janus === 'event' && !response.transaction) onEvent?.(readPath(response, 'plugindata.data'));
    // An ack only says that a request has arrived, and its outcome follows under the same
    // transaction. A refusal resolves the request too, so callers notice it only as missing data.
    if (response.janus !== 'ack') waiting.get(response.transaction)?.(response);
  });
  scope.add(() => socket.terminate());
  await once(socket, 'open');
  const send = (request: object) =>
    new Promise<UnknownRecord>((resolve) => {
      // Entries are never removed, so the size gives unused names: "0", then "1". Deleting
      // answered ones would hand out a name twice.
      const transaction = String(waiting.size);
      waiting.set(transaction, resolve);
      socket.send(JSON.stringify({ ...request, transaction }));
    });
  const session_id = readPath(await send({ janus: 'create' }), 'data.id');
  const handle_id = readPath(
    await send({ janus: 'attach', session_id, plugin: `janus.plugin.${plugin}` }),
    'data.id',
  );
  // Janus drops a session that stays silent for a minute by default, and 20 seconds stay well
  // below that.
  scope.every(20_000, () => send({ janus: 'keepalive', session_id }));
  return (body: object, jsep?: object) => send({ janus: 'message', session_id, handle_id, body, jsep });
}

/** Publishes the class in the video room. */
export async function publishClass(classroom: Classroom) {
  const scope = scopeOfTest();
  const send = await attachTo('videoroom', scope);
  await send({ request: 'join', ptype: 'publisher', room: ROOM, id: EDUCATOR_FEED });
  // `onUp` uses `link`, so it must not run before `offer` has returned. The events start only
  // then, when the connection can carry them.
  const link = nativeEngine.offer(true, {
    onUp: () => scope.add(broadcastOf(classroom).follow(link.sendText)),
  });
  scope.add(link.close);
  // Janus puts its SDP answer into the outcome of the publish request, and the connection can't
  // come up without it.
  const answer = await send({ request: 'publish' }, { type: 'offer', sdp: await link.sdp });
  link.setAnswer(readText(readPath(answer, 'jsep.sdp')));
  return {
    participants: async () =>
      readPath(await send({ request: 'listparticipants', room: ROOM }), 'plugindata.data.participants'),
  };
}

/** Receives a learner's feed, and counts what comes. */
export async function listenTo(feed: number) {
  const scope = scopeOfTest();
  const send = await attachTo('videoroom', scope);
  // For a subscriber the roles turn round: joining brings the gateway's offer, and `start` carries
  // the answer back.
  const offer = await send({ request: 'join', ptype: 'subscriber', room: ROOM, feed });
  const microphone = { packets: 0, soundPackets: 0 };
  const link = nativeEngine.answer(readText(readPath(offer, 'jsep.sdp')), {
    onUp() {},
    onAudio: (packet) => countMicrophone(microphone, packet),
  });
  scope.add(link.close);
  await send({ request: 'start' }, { type: 'answer', sdp: await link.sdp });
  // The caller gets the live object, whose counts go on growing while packets come.
  return microphone;
}

/** Does what an open house's servers do: broadcasts the bridge's mix and its events, and lists its speakers. */
export async function broadcastStage(classroom: Classroom): Promise<void> {
  const observer = 1;
  const scope = scopeOfTest();
  const socket = createSocket('udp4');
  scope.add(() => socket.close());
  const send = await attachTo('audiobridge', scope, (event) =>
    socket.send(JSON.stringify(event), PORTS.data, '127.0.0.1'),
  );
  // Only a participant gets the bridge's events, so the observer joins too, muted to add nothing
  // to the mix.
  await send({ request: 'join', room: ROOM, id: observer, muted: true });
  // Payload type 111 must match the `audiopt` of the streaming plugin. `always_on` lets silence be
  // forwarded as well.
  await send({
    request: 'rtp_forward',
    room: ROOM,
    host: '127.0.0.1',
    port: PORTS.audio,
    codec: 'opus',
    ptype: 111,
    always_on: true,
  });
  stageOf(classroom).listElsewhere = async () => {
    const list = readPath(
      await send({ request: 'listparticipants', room: ROOM }),
      'plugindata.data.participants',
    );
    // The observer is no speaker, so the list leaves it out. Its id is compared as a number.
    return readRecords(list).filter(({ id }) => id !== observer);
  };
}
