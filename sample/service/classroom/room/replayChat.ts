import { type Ask, type Endpoint, get, Refusal } from '../../endpoints/endpoint';
import { classroomOf } from '../Classroom';
import { chatLogOf, toHistoryEntry } from './chatLog';

const PAGE = 40;
const WHO = 'user=:user&goal_uid=:goal&room_uid=:room';

function logIn(ask: Ask) {
  if (ask.value('user') !== ask.state.learner.uid)
    throw new Refusal(403, 'The token belongs to somebody else');
  return chatLogOf(classroomOf(ask.world, ask.value('room')));
}

/** The chat of recordings that don't join the room. */
export const replayChatEndpoints: readonly Endpoint[] = [
  get(`chat/replay/query-history?${WHO}&time=:time&time_direction=:side`, (ask) => {
    const entries = logIn(ask).query(Number(ask.value('time')), ask.value('side'), PAGE);
    return { text: JSON.stringify({ text: JSON.stringify(entries) }) };
  }),
  get(`paged-chat/replay/chats?${WHO}&offset=:page`, (ask) => {
    const all = logIn(ask).all();
    const start = Number(ask.value('page')) * PAGE;
    return {
      data: all.slice(start, start + PAGE).map(toHistoryEntry),
      has_next_page: start + PAGE < all.length,
    };
  }),
];
