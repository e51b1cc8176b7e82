/*
 * Times the two jobs a class chat has when messages arrive: merging a batch and regrouping the
 * chat, and decoding one socket frame. Messages, groups and frame are made once, outside the timed
 * calls.
 */
import { aggregateMessages } from '@kovani/class-player/chat/aggregateMessages';
import { readEnvelope } from '@kovani/class-player/socket/frames';
import { ChatMessageUtil, readChatMessage } from '@kovani/class-player/store/models/chatMessage';
import { encodeMessage } from '@kovani/sample/service/classroom/room/ChatRoom';
import { compare } from '../compare';

const payloadOf = (number: number) => ({
  id: `m${number}`,
  text: `Message ${number}`,
  sender: { uid: `U${number % 97}`, name: 'Pooja Naidu' },
});

const messages = Array.from({ length: 1499 }, (_, number) => readChatMessage(payloadOf(number), number + 1));
/**
 * The last 30 of the 1,499 messages form the batch and the other 1,469 are already held.
 */
const [held, batch] = [messages.slice(0, -30), messages.slice(-30)];
const groups = aggregateMessages(held);

compare('thirty chat messages merged into a full chat and grouped, against indexing the chat by id', {
  run: () => aggregateMessages(ChatMessageUtil.addChatMessages(batch, held), groups),
  baseline: () => new Map(messages.map((message) => [message.id, message])),
});

const frame = JSON.stringify({
  type: 'DATA',
  text: encodeMessage({ ...payloadOf(1), type: 'MESSAGE', payload: { type: 'message', text: 'Hello' } }),
});

compare('a chat frame decoded, against parsing its three levels', {
  run: () => readEnvelope(frame),
  // Each text field holds the next level as a JSON string, so the parsing goes from the outside
  // in.
  baseline: () => JSON.parse(JSON.parse(JSON.parse(frame).text).text),
});
