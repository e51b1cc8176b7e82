/*
 * Speaks the chat protocol on one socket. A text frame may subscribe, unsubscribe, ping and carry
 * commands, handled in that order. Subscribing checks the token against both topics and takes a
 * seat in the room; commands then run as that seat's member. The seat is the connection's whole
 * state, and leaving clears it.
 */
import {
  parseJson,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { inOtherScripts } from '../../otherScripts';
import type { Peer, SocketHandler } from '../../sockets';
import type { World } from '../../world';
import { learners, profileToken } from '../../world/learners';
import { classroomOf } from '../Classroom';
import { type ChatRoom, encodeMessage, type Member } from './ChatRoom';
import { roomOf } from './rooms';

/**
 * Close code for a subscription whose token and topics don't fit; a class that is cut closes
 * without a code.
 */
const DO_NOT_RECONNECT = 4001;

/** One connection to the chat service: it subscribes to a room with the class token, then sends commands. */
export function openChatSocket(world: World, peer: Peer): SocketHandler {
  let seat: { readonly room: ChatRoom; readonly member: Member; readonly topic: string } | undefined;
  const sendFrame = (frame: UnknownRecord) => peer.send(JSON.stringify(frame));

  function leave(isLost = false) {
    seat?.room.leave(seat.member, isLost);
    // Makes a second call harmless: close() leaves the room itself, and onClose may call this
    // again afterwards.
    seat = undefined;
  }

  function close(code?: number) {
    leave(true);
    peer.close(code);
  }

  // Takes the room's topic first and the learner's own second. For learner u1 in room r1 they are
  // chat:liveclass:r1 and chat:liveclass:r1:uid:u1.
  function subscribe(token: unknown, [topic = '', userTopic]: readonly string[]) {
    const learner = learners.find(({ uid }) => profileToken(uid) === token);
    const [, roomId] = /^chat:liveclass:([^:]+)$/.exec(topic) ?? [];
    if (!learner || !roomId || userTopic !== `${topic}:uid:${learner.uid}`) {
      sendFrame({ type: 'INFO', error: 'The token does not fit these topics' });
      return close(DO_NOT_RECONNECT);
    }
    const room = roomOf(classroomOf(world, roomId));
    if (room.classroom.isCut) return close();
    const member: Member = {
      sender: {
        uid: learner.uid,
        name: `${learner.first_name} ${learner.last_name}`,
        is_subscribed: learner.subscriptions.length > 0,
        persona: 'learner',
      },
      joinedAt: room.classroom.now(),
      send: (message) => {
        // Converted for this learner alone; the others in the room get the message as it was
        // written.
        const sent = learner.reads_other_scripts ? (inOtherScripts(message) as typeof message) : message;
        sendFrame({ type: 'DATA', text: encodeMessage(sent) });
      },
      sendFrame,
      close,
    };
    // Gives up the old seat first, so that a connection that subscribes again doesn't stay a
    // member twice.
    leave();
    seat = { room, member, topic };
    // Both confirmations go out before join, and so before anything the room sends on joining.
    for (const name of [topic, userTopic]) sendFrame({ type: 'INFO', text: `subscribed to ${name}` });
    room.join(member);
  }

  return {
    onClose: () => leave(true),
    onText(text) {
      const frame = readRecord(parseJson(text));
      if (frame.subscriptions) subscribe(frame.token, readTexts(frame.subscriptions));
      if (frame.unsubscriptions) leave();
      if (frame.ping) sendFrame({ type: 'INFO', text: 'pong' });
      for (const entry of readRecords(frame.messages)) {
        // Commands are JSON inside JSON: the entry's text holds the command and its arguments,
        // which are a JSON string again.
        const { command, text: args } = readRecord(parseJson(entry.text));
        if (seat && entry.topic === seat.topic)
          seat.room.run(seat.member, readText(command), readRecord(parseJson(args)));
        else sendFrame({ type: 'INFO', error: 'Subscribe to the topic first' });
      }
    },
  };
}
