/*
 * Answers one client's JSON requests over a socket and pushes plugin events back on it. onText
 * finds the class from the token that comes with each request, respond() picks the answer by
 * request type, and attach() creates a handle whose plugin then receives that handle's messages.
 * The session scope owns the attachment scopes, so closing the socket or cutting the class ends
 * them together. A client has to send create, then attach, then message, because the later steps
 * name the ids that the earlier ones returned.
 */
import { Scope } from '@kovani/class-player/utils/Scope';
import { parseJson, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { Peer, SocketHandler } from '../../sockets';
import type { World } from '../../world';
import type { Classroom } from '../Classroom';
import { isOpenHouse } from '../open-house/openHouses';
import { audiencePlugin, audioBridgePlugin } from '../open-house/stagePlugins';
import { loadMediaEngine } from './loadMediaEngine';
import { classroomOfToken } from './mediaData';
import type { GatewayPlugin, PluginHandle } from './plugin';
import { streamingPlugin, videoRoomPlugin } from './plugins';

const PLUGINS: Readonly<Record<string, GatewayPlugin>> = {
  'janus.plugin.streaming': streamingPlugin,
  'janus.plugin.videoroom': videoRoomPlugin,
};

const OPEN_HOUSE_PLUGINS: typeof PLUGINS = {
  'janus.plugin.streaming': audiencePlugin,
  'janus.plugin.audiobridge': audioBridgePlugin,
};

interface Attachment {
  readonly name: string;
  readonly scope: Scope;
  readonly onRequest: ReturnType<GatewayPlugin>;
}

/**
 * Sessions and handles draw from this one counter, so their ids never coincide. The first is
 * 4,000,000,001, too large for a signed 32-bit integer.
 */
let lastId = 4_000_000_000;

/** A stand-in for the media gateway's JSON API. A connection carries one session. */
export function openGatewaySocket(world: World, peer: Peer): SocketHandler {
  const session = new Scope();
  const sessionId = ++lastId;
  const attachments = new Map<unknown, Attachment>();
  // Plugins also send asynchronously, so a message may turn up after the session has ended; it is
  // dropped here.
  const send = (message: object) => !session.isDisposed && peer.send(JSON.stringify(message));
  const refusal = (code: number, reason: string) => ({ janus: 'error', error: { code, reason } });
  const drop = () => {
    session.dispose();
    peer.close();
  };

  async function attach(classroom: Classroom, name: string): Promise<object> {
    const plugin = (isOpenHouse(classroom.uid) ? OPEN_HOUSE_PLUGINS : PLUGINS)[name];
    if (!plugin) return refusal(460, `No such plugin '${name}'`);
    const engine = await loadMediaEngine();
    const id = ++lastId;
    const scope = new Scope();
    // The sender comes after the spread, so the handle's own id wins and the client can tell which
    // attachment an event belongs to.
    const notify: PluginHandle['notify'] = (message) =>
      void (!scope.isDisposed && send({ ...message, sender: id }));
    const emit: PluginHandle['emit'] = (data, jsep) =>
      notify({ janus: 'event', plugindata: { plugin: name, data }, jsep });
    session.add(() => scope.dispose());
    attachments.set(id, { name, scope, onRequest: plugin({ classroom, engine, scope, emit, notify }) });
    return { janus: 'success', data: { id } };
  }

  function respond(request: UnknownRecord, classroom: Classroom): object | Promise<object> {
    const { janus, session_id, handle_id } = request;
    if (janus === 'create') {
      session.add(classroom.onCut.add(drop));
      return { janus: 'success', data: { id: sessionId } };
    }
    if (session_id !== sessionId) return refusal(458, `No such session ${session_id}`);
    if (janus === 'keepalive') return { janus: 'ack' };
    if (janus === 'attach') return attach(classroom, readText(request.plugin));
    if (janus === 'destroy') {
      // The session scope stays alive, or send() would swallow the reply. The handles stay in the
      // map, and later requests for them get 459.
      for (const { scope } of attachments.values()) scope.dispose();
      return { janus: 'success' };
    }
    const attachment = attachments.get(handle_id);
    if (!attachment || attachment.scope.isDisposed) return refusal(459, `No such handle ${handle_id}`);
    if (janus === 'trickle' || janus === 'hangup') return { janus: 'ack' };
    if (janus === 'detach') {
      attachment.scope.dispose();
      return { janus: 'success' };
    }
    if (janus !== 'message') return refusal(453, `Unknown request '${janus}'`);
    const data = attachment.onRequest(readRecord(request.body), readText(readRecord(request.jsep).sdp));
    // No data means that events carry the result. An event emitted inside onRequest, such as
    // "joined", leaves before this ack, because onText sends the response afterwards.
    return data ? { janus: 'success', plugindata: { plugin: attachment.name, data } } : { janus: 'ack' };
  }

  return {
    async onText(text) {
      const request = readRecord(parseJson(text));
      const classroom = classroomOfToken(world, 'gateway', readText(request.token));
      if (classroom?.isCut) return drop();
      let response: object;
      try {
        response = classroom ? await respond(request, classroom) : refusal(403, 'Unauthorized request');
      } catch (problem) {
        response = refusal(490, String(problem));
      }
      send({ ...response, transaction: request.transaction });
    },
    onClose: () => session.dispose(),
  };
}
