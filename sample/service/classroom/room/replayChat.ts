/*
 * Serves the chat log of a class over HTTP, either around a given time or page by page. Both
 * endpoints get the log through logIn, which first checks whose request it is.
 */
import { type ApiRequest, type Endpoint, get, Refusal } from '../../endpoints/endpoint';
import { classroomOf } from '../Classroom';
import { chatLogOf, toHistoryEntry } from './chatLog';

const PAGE = 40;
const LEARNER_QUERY = 'user=:user&goal_uid=:goal&room_uid=:room';

function logIn(request: ApiRequest) {
  if (request.value('user') !== request.state.learner.uid)
    throw new Refusal(403, 'The token belongs to somebody else');
  return chatLogOf(classroomOf(request.world, request.value('room')));
}

/** The chat of recordings that don't join the room. */
export const replayChatEndpoints: readonly Endpoint[] = [
  get(`chat/replay/query-history?${LEARNER_QUERY}&time=:time&time_direction=:side`, (request) => {
    const entries = logIn(request).query(Number(request.value('time')), request.value('side'), PAGE);
    // The entries are wrapped in JSON twice, so a client has to parse the text and then the text
    // inside it.
    return { text: JSON.stringify({ text: JSON.stringify(entries) }) };
  }),
  get(`paged-chat/replay/chats?${LEARNER_QUERY}&offset=:page`, (request) => {
    const all = logIn(request).all();
    // Pages count from 0: page 2 covers entries 80 to 119. With exactly 80 entries, page 1 is the
    // last.
    const start = Number(request.value('page')) * PAGE;
    return {
      data: all.slice(start, start + PAGE).map(toHistoryEntry),
      has_next_page: start + PAGE < all.length,
    };
  }),
];
