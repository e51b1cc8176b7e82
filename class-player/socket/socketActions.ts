/*
 * Defines the actions through which the rest of the player works the socket client, without
 * holding the client itself. `SocketPayloads` is the single source: the type names, the action
 * type and the creators' parameters all derive from it. A dispatched action reaches the socket
 * middleware, which looks up its type and calls the client with the payload. A new operation
 * therefore needs an entry here, a creator, and an entry in the middleware's table, which won't
 * compile without it.
 */
import type { ClassSocketOptions, MessageListener, WireId } from './ClassSocketClient';

/** The payload of each socket action. These actions end at the socket middleware; no reducer sees them. */
export interface SocketPayloads {
  SOCKET_SETUP: ClassSocketOptions;
  SOCKET_ADD_OPEN_LISTENER: { listener: () => void };
  SOCKET_ADD_CLOSE_LISTENER: { listener: (code: number) => void };
  SOCKET_ADD_MESSAGE_LISTENER: { listener: MessageListener };
  SOCKET_ADD_SUBSCRIPTION_LISTENER: { listener: () => void };
  /**
   * Takes the very function that was added, so the caller has to keep hold of it, as
   * `listenToSocket` does.
   */
  SOCKET_REMOVE_MESSAGE_LISTENER: { listener: MessageListener };
  SOCKET_REMOVE_SUBSCRIPTION_LISTENER: { listener: () => void };
  /**
   * `undefined` marks an action without data; its creator is made with `plain`.
   */
  SOCKET_CONNECT: undefined;
  SOCKET_UNSUBSCRIBE: undefined;
  SOCKET_CLOSE: undefined;
  /**
   * Fields left out reach the client as undefined, which lets its defaults apply: `{}` asks for up
   * to 100 messages before the present time.
   */
  SOCKET_GET_HISTORY: { time?: number; previous?: boolean; limit?: number };
  SOCKET_GET_PARTICIPANTS: { limit?: number; offset?: number; active?: boolean; offsetType?: number };
  SOCKET_GET_LEARNERS_COUNT: undefined;
  SOCKET_SEND_MESSAGE: { message: object };
  SOCKET_BROADCAST_DATA: { data: object };
  SOCKET_ASK_QUESTION: { text: string; imageLink?: string; token?: string };
  SOCKET_GET_QUESTIONS: { fromScore: number; filterCase: number };
  /**
   * Asks for the id alone, so a whole doubt object can be passed as it is.
   */
  SOCKET_UPVOTE_DOUBT: { doubt: { readonly id: WireId } };
  SOCKET_DOWNVOTE_DOUBT: { doubt: { readonly id: WireId } };
  SOCKET_SEND_GET_RAISED_HANDS: undefined;
  SOCKET_SEND_RAISE_HAND_REQUEST: { reasonType?: WireId | null; contextId?: WireId | null };
  SOCKET_SEND_LOWER_HAND_REQUEST: { requestId: WireId };
  SOCKET_SEND_ACCEPT_CALL_REQUEST: { requestId: WireId; feedId: WireId };
  SOCKET_SEND_COMPLETE_RAISED_HAND: { requestId: WireId; state: number };
  SOCKET_GET_POLL: { questionId: WireId };
  SOCKET_GET_ACTIVE_POLL: undefined;
  SOCKET_REPLY_POLL: { pollId: WireId; choiceId: WireId };
  SOCKET_GET_POLL_LEADERBOARD_MY_RANK: { pollId: WireId };
  SOCKET_GET_CLASS_LEADERBOARD_MY_RANK: undefined;
}

export type SocketActionType = keyof SocketPayloads;

/**
 * Without a type argument, `type` and `payload` are two separate unions, and checking one doesn't
 * narrow the other. The middleware builds a union of single actions where it needs that.
 */
export interface SocketAction<Type extends SocketActionType = SocketActionType> {
  readonly type: Type;
  readonly payload: SocketPayloads[Type];
}

/**
 * Fixes the type now and takes the payload later. The payload is required even if all its fields
 * are optional, since the middleware destructures it: `socketGetHistory({})`, not
 * `socketGetHistory()`.
 */
const creator =
  <Type extends SocketActionType>(type: Type) =>
  (payload: SocketPayloads[Type]): SocketAction<Type> => ({ type, payload });

/**
 * The action has no `payload` key at all, which the middleware's operations for these types never
 * read.
 */
const plain =
  <Type extends SocketActionType>(type: Type) =>
  () => ({ type });

/**
 * Fills in the three flags, so the payload holds booleans even where the caller gave none; the
 * other options pass through unchanged.
 */
export const socketSetup = ({
  isLocal = false,
  isEducator = false,
  runInBackground = false,
  ...room
}: ClassSocketOptions): SocketAction<'SOCKET_SETUP'> => ({
  type: 'SOCKET_SETUP',
  payload: { ...room, isLocal, isEducator, runInBackground },
});
export const socketAddOpenListener = creator('SOCKET_ADD_OPEN_LISTENER');
export const socketAddCloseListener = creator('SOCKET_ADD_CLOSE_LISTENER');
export const socketAddMessageListener = creator('SOCKET_ADD_MESSAGE_LISTENER');
export const socketAddSubscriptionListener = creator('SOCKET_ADD_SUBSCRIPTION_LISTENER');
export const socketRemoveMessageListener = creator('SOCKET_REMOVE_MESSAGE_LISTENER');
export const socketRemoveSubscriptionListener = creator('SOCKET_REMOVE_SUBSCRIPTION_LISTENER');
/** Skips the rest of the reconnect delay, or checks the connection. */
export const socketConnect = plain('SOCKET_CONNECT');
/**
 * Goes to the client like any other operation, and waits for one if there is none. The client and
 * its listeners stay.
 */
export const socketUnsubscribe = plain('SOCKET_UNSUBSCRIBE');
/**
 * Drops the client and forgets everything that was waiting, listeners included. After this, a new
 * set-up starts with none of the earlier listeners, so they must be added again.
 */
export const socketClose = plain('SOCKET_CLOSE');
export const socketGetHistory = creator('SOCKET_GET_HISTORY');
export const socketGetParticipants = creator('SOCKET_GET_PARTICIPANTS');
export const socketGetLearnersCount = plain('SOCKET_GET_LEARNERS_COUNT');
/**
 * May be dispatched before the set-up: the message then waits and is handed to the first client.
 */
export const socketSendMessage = creator('SOCKET_SEND_MESSAGE');
export const socketBroadcastData = creator('SOCKET_BROADCAST_DATA');
export const socketAskQuestion = creator('SOCKET_ASK_QUESTION');
export const socketGetQuestions = creator('SOCKET_GET_QUESTIONS');
export const socketUpvoteDoubt = creator('SOCKET_UPVOTE_DOUBT');
export const socketDownvoteDoubt = creator('SOCKET_DOWNVOTE_DOUBT');
export const socketSendGetRaisedHands = plain('SOCKET_SEND_GET_RAISED_HANDS');
export const socketSendRaiseHandRequest = creator('SOCKET_SEND_RAISE_HAND_REQUEST');
export const socketSendLowerHandRequest = creator('SOCKET_SEND_LOWER_HAND_REQUEST');
export const socketSendAcceptCallRequest = creator('SOCKET_SEND_ACCEPT_CALL_REQUEST');
export const socketSendCompleteRaisedHand = creator('SOCKET_SEND_COMPLETE_RAISED_HAND');
export const socketGetPoll = creator('SOCKET_GET_POLL');
export const socketGetActivePoll = plain('SOCKET_GET_ACTIVE_POLL');
export const socketReplyPoll = creator('SOCKET_REPLY_POLL');
export const socketGetPollLeaderboardMyRank = creator('SOCKET_GET_POLL_LEADERBOARD_MY_RANK');
export const socketGetClassLeaderboardMyRand = plain('SOCKET_GET_CLASS_LEADERBOARD_MY_RANK');
