/*
 * Turns socket actions into calls on one socket client per store, and hands what the client hears
 * to the feature routers. A set-up replaces the client, attaches the routers and replays the
 * queue; a close drops both client and queue. Other socket actions run at once if there is a
 * client and are queued if not. Listener actions are queued in either case, so that the next
 * client can be given the same listeners.
 */
import { isRecord, readText } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { ClassSocketClient, type ClassSocketOptions } from './ClassSocketClient';
import type { SocketAction, SocketActionType, SocketPayloads } from './socketActions';
import type { RouterStore, SocketRouter } from './socketRouter';

/**
 * Set-up and close are left out because they create and drop the client instead of running on it.
 */
type Operation = Exclude<SocketActionType, 'SOCKET_SETUP' | 'SOCKET_CLOSE'>;

/**
 * The mapped type demands an entry for each operation and checks its payload, so a forgotten or
 * mismatched one fails to compile. The entries spread named fields into the client's positional
 * parameters, where the order matters.
 */
const OPERATIONS: {
  readonly [Type in Operation]: (client: ClassSocketClient, payload: SocketPayloads[Type]) => void;
} = {
  SOCKET_ADD_OPEN_LISTENER: (client, { listener }) => client.addOpenListener(listener),
  SOCKET_ADD_CLOSE_LISTENER: (client, { listener }) => client.addCloseListener(listener),
  SOCKET_ADD_MESSAGE_LISTENER: (client, { listener }) => client.addMessageListener(listener),
  SOCKET_ADD_SUBSCRIPTION_LISTENER: (client, { listener }) => client.addSubscriptionListener(listener),
  SOCKET_REMOVE_MESSAGE_LISTENER: (client, { listener }) => client.removeMessageListener(listener),
  SOCKET_REMOVE_SUBSCRIPTION_LISTENER: (client, { listener }) => client.removeSubscriptionListener(listener),
  SOCKET_CONNECT: (client) => client.connect(),
  SOCKET_UNSUBSCRIBE: (client) => client.unsubscribe(),
  SOCKET_GET_HISTORY: (client, { time, previous, limit }) => client.getHistory(time, previous, limit),
  SOCKET_GET_PARTICIPANTS: (client, { limit, offset, active, offsetType }) =>
    client.getParticipants(limit, offset, active, offsetType),
  SOCKET_GET_LEARNERS_COUNT: (client) => client.getLearnersCount(),
  SOCKET_SEND_MESSAGE: (client, { message }) => client.sendMessage(message),
  SOCKET_BROADCAST_DATA: (client, { data }) => client.broadcastData(data),
  SOCKET_ASK_QUESTION: (client, { text, imageLink, token }) => client.askQuestion(text, imageLink, token),
  SOCKET_GET_QUESTIONS: (client, { fromScore, filterCase }) => client.getQuestions(fromScore, filterCase),
  SOCKET_UPVOTE_DOUBT: (client, { doubt }) => client.upVoteDoubt(doubt),
  SOCKET_DOWNVOTE_DOUBT: (client, { doubt }) => client.downVoteDoubt(doubt),
  SOCKET_SEND_GET_RAISED_HANDS: (client) => client.sendGetRaisedHands(),
  SOCKET_SEND_RAISE_HAND_REQUEST: (client, { reasonType, contextId }) =>
    client.sendRaiseHandRequest(reasonType, contextId),
  SOCKET_SEND_LOWER_HAND_REQUEST: (client, { requestId }) => client.sendLowerHandRequest(requestId),
  SOCKET_SEND_ACCEPT_CALL_REQUEST: (client, { requestId, feedId }) =>
    client.sendAcceptCallRequest(requestId, feedId),
  SOCKET_SEND_COMPLETE_RAISED_HAND: (client, { requestId, state }) =>
    client.sendCompleteRaisedHand(requestId, state),
  SOCKET_GET_POLL: (client, { questionId }) => client.getPoll(questionId),
  SOCKET_GET_ACTIVE_POLL: (client) => client.getActivePoll(),
  SOCKET_REPLY_POLL: (client, { pollId, choiceId }) => client.replyPoll(pollId, choiceId),
  SOCKET_GET_POLL_LEADERBOARD_MY_RANK: (client, { pollId }) => client.getPollLeaderBoardMyRank(pollId),
  SOCKET_GET_CLASS_LEADERBOARD_MY_RANK: (client) => client.getClassLeaderBoardMyRank(),
};

/** Listeners outlive a client: a second set-up, with a new token, hands them to its successor. */
const isListenerAction = ({ type }: SocketAction<Operation>) => type.endsWith('_LISTENER');

/**
 * The shared type parameter ties the payload to the entry that is looked up.
 */
function perform<Type extends Operation>(client: ClassSocketClient, { type, payload }: SocketAction<Type>) {
  OPERATIONS[type](client, payload);
}

/**
 * A union of single actions, so that checking `type` also narrows `payload`, as the set-up branch
 * needs.
 */
type AnySocketAction = { [Type in SocketActionType]: SocketAction<Type> }[SocketActionType];

/**
 * The prefix is reserved for this middleware: another feature's action that began with it would be
 * kept from the reducers and looked up in `OPERATIONS`.
 */
const isSocketAction = (action: unknown): action is AnySocketAction =>
  isRecord(action) && readText(action.type).startsWith('SOCKET_');

/**
 * Owns the store's socket client. Actions wait until there is one. `getRouters` is asked for each frame, since
 * the kind of session decides which features listen.
 */
export function createSocketMiddleware<State>(
  getRouters: (state: State) => readonly SocketRouter<State>[],
): Middleware {
  // The client and the queue live in this closure, so two stores never share a connection.
  return (api) => {
    const store: RouterStore<State> = api;
    const routers = () => getRouters(store.getState());
    let client: ClassSocketClient | undefined;
    // Without a client, holds all waiting actions in the order of dispatch; with one, only the
    // listener actions.
    let queue: SocketAction<Operation>[] = [];

    // Closes before removing the listeners, so that whatever the client reports while closing can
    // still reach them. The queue is left alone, since a set-up needs it afterwards.
    function dropClient() {
      client?.close();
      client?.removeAllListeners();
      client = undefined;
    }

    /** A class in test mode still has the chat room that its media data names, hence none of the flags. */
    function setUp({ jwt, classUid, userUid, chatRoomId }: ClassSocketOptions) {
      // Comes first, or the old connection would live on beside the new one.
      dropClient();
      client = new ClassSocketClient({ jwt, classUid, userUid, chatRoomId });
      // The routers aren't in the queue, so each new client has to be given these listeners
      // afresh.
      client.addSubscriptionListener(() => {
        for (const router of routers()) router.onSubscribed?.(store);
      });
      client.addCloseListener(() => {
        for (const router of routers()) router.onClosed?.(store);
      });
      client.addMessageListener((frame) => {
        for (const router of routers()) {
          // The own-property check matters because the family name comes from the wire:
          // "constructor" or "__proto__" would otherwise find something that every object
          // inherits.
          if (frame.type !== 'DATA') router.onFrame?.(frame, store);
          else if (Object.hasOwn(router.messages, frame.message.type)) {
            router.messages[frame.message.type]?.(frame.message, store);
          }
        }
      });
      // Replays in order, so a listener that was added and then removed ends up removed on the new
      // client too.
      for (const action of queue) perform(client, action);
      // Of two added listeners and a text "Hello", only the listeners stay. Kept any longer, the
      // text would be sent again by the next set-up.
      queue = queue.filter(isListenerAction);
    }

    return (next) => (action) => {
      if (!isSocketAction(action)) return next(action);
      if (action.type === 'SOCKET_SETUP') {
        setUp(action.payload);
      } else if (action.type === 'SOCKET_CLOSE') {
        dropClient();
        queue = [];
      } else {
        // A listener action is recorded even when it also runs now; any other is either queued or
        // run, never both.
        if (!client || isListenerAction(action)) queue.push(action);
        if (client) perform(client, action);
      }
      // Returned without calling `next`, so the action stops here, while `dispatch` still gives
      // back its action.
      return action;
    };
  };
}
