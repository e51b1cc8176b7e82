/*
 * Turns method calls into JSON commands for a chat topic and hands the decoded frames that come
 * back to registered listeners. Every command goes through #send, which drops it while there is no
 * subscription, or through #sendOrKeep, which puts it in #outbox instead. SocketConnection owns
 * the socket and its retries and reports back through callbacks; once both topics are confirmed,
 * the kept commands go out first and the subscription listeners run after them. The command
 * methods return nothing, so an answer can only arrive through a message listener.
 */
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import { Listeners } from '@kovani/class-player/utils/Listeners';
import type { Subscription } from '@kovani/platform/types';
import { type ClassSocketCommand, type ClassSocketEnvelope, writeCommand } from './frames';
import { KOBackgroundTimer } from './KOBackgroundTimer';
import { LOCAL_ROOM } from './localRoom';
import { SocketConnection } from './SocketConnection';

export interface ClassSocketOptions {
  /** The class token. */
  readonly jwt: string;
  readonly classUid: string;
  readonly userUid: string;
  readonly chatRoomId: string;
  /** Test mode: the client joins the test room as its test learner, or as its educator. */
  readonly isLocal?: boolean;
  /**
   * Read only together with isLocal, where it picks which test uid goes into the user topic.
   */
  readonly isEducator?: boolean;
  readonly runInBackground?: boolean;
}

export type MessageListener = (frame: ClassSocketEnvelope) => void;

export type WireId = string | number;

/**
 * The connection to a class's chat room. It connects two seconds after it is made. While it is not subscribed,
 * what the learner did waits for the next subscription; reads and passing states are dropped, since callers
 * repeat them on every subscription.
 */
export class ClassSocketClient {
  readonly #classTopic: string;
  readonly #connection: SocketConnection;
  readonly #openEventListeners = new Listeners();
  readonly #closeEventListeners = new Listeners<[code: number]>();
  readonly #messageListeners = new Set<MessageListener>();
  readonly #subscriptionListeners = new Set<() => void>();
  /**
   * Kept in call order and carried across reconnects until a subscription is confirmed or close()
   * empties it.
   */
  #outbox: ClassSocketCommand[] = [];

  constructor(options: ClassSocketOptions) {
    const { jwt, isLocal = false, isEducator = false, runInBackground = false } = options;
    const localUid = isEducator ? LOCAL_ROOM.educatorUid : LOCAL_ROOM.learnerUid;
    // A chatRoomId of "r1" gives "chat:liveclass:r1", and with userUid "u1" the user topic is
    // "chat:liveclass:r1:uid:u1". Commands are addressed to the class topic alone.
    this.#classTopic = `chat:liveclass:${isLocal ? LOCAL_ROOM.chatRoomId : options.chatRoomId}`;
    this.#connection = new SocketConnection({
      getUrl: () => (isLocal ? LOCAL_ROOM.socketUrl : BaseUrlUtil.getURLs().WS_URL),
      token: jwt,
      classTopic: this.#classTopic,
      userTopic: `${this.#classTopic}:uid:${isLocal ? localUid : options.userUid}`,
      startTimer: KOBackgroundTimer.timers(runInBackground),
      onOpen: () => this.#openEventListeners.emit(),
      onClose: (code) => this.#closeEventListeners.emit(code),
      onFrame: (frame) => {
        for (const listener of this.#messageListeners) listener(frame);
      },
      onSubscribed: () => {
        // splice(0) empties the outbox before the first command is sent, so nothing goes out again
        // at the next subscription. #send lets these through because the connection already counts
        // as subscribed when it makes this callback.
        for (const { command, args } of this.#outbox.splice(0)) this.#send(command, args);
        // Runs over a copy: a listener added during the loop is called at once by
        // addSubscriptionListener, and looping over the live set would call it a second time.
        for (const listener of [...this.#subscriptionListeners]) listener();
      },
    });
  }

  /**
   * An open socket is not enough; this turns true when the second topic is confirmed and false
   * again as soon as the connection closes.
   */
  get isSubscribed(): boolean {
    return this.#connection.isSubscribed;
  }

  /** Connects now instead of after the current delay, or checks at once that the connection still works. */
  connect(): void {
    this.#connection.connect();
  }

  /**
   * Drops the current socket and lets the usual delay run before the next connect. Does nothing
   * while no socket exists, so it doesn't shorten a wait already running; connect() does that.
   */
  reconnect(): void {
    this.#connection.reconnect();
  }

  unsubscribe(): void {
    this.#connection.unsubscribe();
  }

  /** Ends the connection for good. */
  close(): void {
    // Commands still waiting are discarded here, not sent.
    this.#outbox = [];
    this.#connection.close();
  }

  /**
   * Open listeners run before the topics are confirmed, so a read requested from one is dropped.
   * Use a subscription listener for that.
   */
  addOpenListener(listener: () => void): Subscription {
    return this.#openEventListeners.add(listener);
  }

  /**
   * Also called for closes made on this side: 1000 after reconnect() or a missed time limit, 1006
   * when the socket could not be created.
   */
  addCloseListener(listener: (code: number) => void): Subscription {
    return this.#closeEventListeners.add(listener);
  }

  addMessageListener(listener: MessageListener): Subscription {
    // In a set, the same function added twice is called once per frame, and removing either
    // Subscription removes it.
    this.#messageListeners.add(listener);
    return { remove: () => this.removeMessageListener(listener) };
  }

  /** The listener is called after every subscription, and at once if there is one already. */
  addSubscriptionListener(listener: () => void): Subscription {
    this.#subscriptionListeners.add(listener);
    // This call happens before the Subscription is returned, so the listener can't yet use it to
    // remove itself.
    if (this.isSubscribed) listener();
    return { remove: () => this.removeSubscriptionListener(listener) };
  }

  removeMessageListener(listener: MessageListener): void {
    this.#messageListeners.delete(listener);
  }

  removeSubscriptionListener(listener: () => void): void {
    this.#subscriptionListeners.delete(listener);
  }

  removeAllListeners(): void {
    this.#openEventListeners.clear();
    this.#closeEventListeners.clear();
    this.#messageListeners.clear();
    this.#subscriptionListeners.clear();
  }

  // Chat and room

  /** Time 0 means now. */
  getHistory(time = 0, previous = true, limit = 100): void {
    // With the defaults this asks for up to 100 entries before now, in descending order; with
    // previous false it asks for those after the given time, in ascending order.
    this.#send('QUERY_HISTORY', {
      time: time || Date.now(),
      time_direction: previous ? 'Before' : 'After',
      limit,
      direction: previous ? 'DESC' : 'ASC',
    });
  }

  getParticipants(limit = 50, offset = 0, onlyActive = true, offsetType = 0): void {
    this.#send('GET_PARTICIPANTS', { only_active: onlyActive, limit, offset, offset_type: offsetType });
  }

  getLearnersCount(): void {
    this.#send('PARTICIPANTS_COUNT');
  }

  sendMessage(message: object): void {
    this.#sendOrKeep('MESSAGE', message);
  }

  broadcastData(data: object): void {
    this.#send('BROADCAST_TYPE', data);
  }

  sendClassFinish(): void {
    this.#sendOrKeep('CLASS_FINISH');
  }

  // Doubts

  askQuestion(text: string, imageLink?: string, token?: string): void {
    // JSON.stringify leaves out undefined fields, so a question without an image has no image_link
    // key at all.
    this.#sendOrKeep('ASK_QUESTION', { text, image_link: imageLink, token });
  }

  getQuestions(fromScore: number, filterCase: number): void {
    this.#send('GET_QUESTIONS', { from_score: fromScore, filter_case: filterCase });
  }

  upVoteDoubt({ id }: { readonly id: WireId }): void {
    this.#sendOrKeep('UPVOTE_QUESTION', { question_id: id });
  }

  downVoteDoubt({ id }: { readonly id: WireId }): void {
    this.#sendOrKeep('DOWNVOTE_QUESTION', { question_id: id });
  }

  // Raised hands

  sendGetRaisedHands(): void {
    this.#send('GET_RAISED_HANDS');
  }

  sendRaiseHandRequest(reasonType?: WireId | null, contextId?: WireId | null): void {
    // A null reason or context is sent as null, while an omitted one is left out of the JSON. The
    // request is dropped while unsubscribed, unlike the lowering of a hand, which is kept.
    this.#send('RAISE_HAND_REQUEST', { reason_type: reasonType, context_id: contextId });
  }

  sendLowerHandRequest(requestId: WireId): void {
    this.#sendOrKeep('LOWER_RAISED_HAND', { request_id: requestId });
  }

  sendAcceptCallRequest(requestId: WireId, feedId: WireId): void {
    this.#send('ACCEPT_CALL_REQUEST', { request_id: requestId, feed_id: feedId });
  }

  sendCompleteRaisedHand(requestId: WireId, state: number): void {
    this.#sendOrKeep('COMPLETE_RAISED_HAND', { request_id: requestId, state });
  }

  sendApproveRaisedHand(requestId: WireId): void {
    this.#send('APPROVE_RAISED_HAND', { request_id: requestId });
  }

  sendRejectRaisedHand(requestId: WireId): void {
    this.#send('REJECT_RAISED_HAND', { request_id: requestId });
  }

  // Polls

  getPoll(questionId: WireId): void {
    this.#send('GET_POLL', { question_id: questionId });
  }

  getActivePoll(): void {
    this.#send('GET_ACTIVE_POLL');
  }

  replyPoll(pollId: WireId, choiceId: WireId): void {
    this.#sendOrKeep('RESPOND_POLL', { poll_id: pollId, choice_id: choiceId });
  }

  getPollLeaderBoardMyRank(pollId: WireId): void {
    this.#send('POLL_LEADERBOARD_MY_RANK', { poll_id: pollId });
  }

  getClassLeaderBoardMyRank(): void {
    this.#send('CLASS_LEADERBOARD_MY_RANK');
  }

  #send(command: string, args: object = {}) {
    if (this.isSubscribed) this.#connection.send(writeCommand(this.#classTopic, { command, args }));
  }

  #sendOrKeep(command: string, args: object = {}) {
    // The args object is held by reference and turned into JSON only when the outbox is sent, so
    // changes the caller makes to it before then go out too.
    if (this.isSubscribed) this.#send(command, args);
    else this.#outbox.push({ command, args });
  }
}
