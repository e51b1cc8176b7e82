import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import { socketGetHistory } from '@kovani/class-player/socket/socketActions';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  addChatMessages,
  resyncChat,
  setIsPaginatedChatFetched,
  updateChat,
} from '@kovani/class-player/store/slices/chat';
import { Throttle } from '@kovani/class-player/utils/Throttle';
import { CLOCK_ERROR, serverNow } from '@kovani/platform/network/serverTime';
import { readHistory } from './readChat';
import { getChatHistory, getPaginatedChatHistory } from './replayChatRequests';

const PAGE = 40;
/** The page size for what was missed while disconnected. */
const CATCH_UP_PAGE = 100;
const SYNC_PERIOD = 2000;
const READ_PAUSE = 6000;
const READ_AHEAD = 300_000;
/** More would push the messages of the moment out of the list, which keeps the newest 500. */
const MAX_WAITING = 300;
/** With less than this ahead, which a fast replay uses up within a pause, the next page is read at once. */
const MIN_AHEAD = 30_000;
const MIN_SPINNER_TIME = 2000;

const shouldSync = ({ classData, screen }: ClassState) =>
  classData.isReplay && screen.shouldSyncChat && !screen.isPaginatedChatReplayEnabled;

const canRead = ({ classData, screen, sidebar }: ClassState) =>
  screen.isChatEnabled &&
  (screen.socketEnabledForChat
    ? sidebar.isSocketSubscribed
    : screen.hasClassLoaded && Boolean(classData.classId));

/** Fills the chat list: from the room in a live class; in a recording in step with the video, or page by page. */
export class ChatHistory {
  readonly #session: ClassSession;
  readonly #readAhead = new Throttle(READ_PAUSE);
  /** Socket responses arrive in request order and carry no request id. */
  #pendingCallbacks: ((entries: unknown) => void)[] = [];
  /** Incremented on each seek, so that responses to earlier requests are ignored. */
  #generation = 0;
  /** A synchronised chat is complete up to this server time. */
  #readUntil?: number;
  /** The last page after that time has come. */
  #hasRead = false;
  #nextPage = 0;
  /** The room of a live class was asked for what came after this server time, and hasn't responded yet. */
  #missingSince?: number;

  constructor(session: ClassSession) {
    this.#session = session;
    const { scope, store, player } = session;
    session.watch(canRead, (isReady) => {
      this.#pendingCallbacks = [];
      if (isReady) this.#start();
    });
    scope.add(
      listenToSocket(store.dispatch, {
        messages: { HISTORY: ({ payload }) => this.#pendingCallbacks.shift()?.(payload) },
      }),
    );
    if (!session.state.classData.isReplay) return;
    scope.add(() => this.#readAhead.cancel());
    scope.add(player.onSeek(() => shouldSync(session.state) && this.#restart()));
    session.watch(shouldSync, () => this.#restart());
    scope.every(SYNC_PERIOD, () => this.#sync());
  }

  readonly readOlder = (): void => {
    const { state } = this.#session;
    const oldest = state.chat.messages.find(({ timetoken }) => timetoken > 0);
    // A millisecond late: several messages can share one.
    if (oldest && !state.screen.isPaginatedChatReplayEnabled) this.#read(oldest.timetoken + 1, true);
  };

  readonly handleLoadMore = async (): Promise<void> => {
    const { store, scope, state } = this.#session;
    if (state.chat.isLoadingMore) return;
    const spinUntil = Date.now() + MIN_SPINNER_TIME;
    store.dispatch(updateChat({ isLoadingMore: true }));
    const page = await getPaginatedChatHistory(state.classData, this.#nextPage);
    if (scope.isDisposed) return;
    if (page) {
      this.#nextPage += 1;
      store.dispatch(setIsPaginatedChatFetched());
      this.#add(page.entries);
    }
    // After a failure the button is the way to try again.
    store.dispatch(updateChat({ showLoadMore: page?.hasNextPage ?? true }));
    scope.after(Math.max(0, spinUntil - Date.now()), () =>
      store.dispatch(updateChat({ isLoadingMore: false })),
    );
  };

  #start() {
    const { state } = this.#session;
    if (!canRead(state)) return;
    if (state.screen.isPaginatedChatReplayEnabled) {
      if (!state.chat.isPaginatedChatDataFetched) this.handleLoadMore();
    } else if (shouldSync(state)) {
      this.#sync();
    } else {
      if (state.classData.isLive) this.#catchUp();
      else this.#read(0, true);
    }
  }

  /** Reads the newest page of a live chat and, after an outage, what came since the last known message. */
  #catchUp() {
    const { store, state } = this.#session;
    const { messages, unsentMessages } = state.chat;
    // The welcome has no time, nor has what the learner wrote before anybody else.
    const newest = messages.at(-1)?.timetoken || undefined;
    // What the learner sent in an earlier try at the class may have arrived.
    const known = this.#missingSince ?? newest ?? (unsentMessages[0]?.timetoken || undefined);
    const finish = () => {
      this.#missingSince = undefined;
      store.dispatch(updateChat({ isHistoryKnown: true }));
    };
    // This clock may be a little behind the room's.
    const readNewest = () => this.#read(Math.floor(serverNow()) + CLOCK_ERROR, true, finish);
    store.dispatch(updateChat({ isHistoryKnown: false }));
    this.#missingSince = known;
    if (known === undefined) return void readNewest();
    const onMissed = (times: readonly number[] = []) => {
      const isAll = times.length < CATCH_UP_PAGE;
      if (isAll && newest !== undefined) return finish();
      // More was missed than a page holds: the list begins anew, and reading back loads the rest.
      if (!isAll) store.dispatch(resyncChat());
      readNewest();
    };
    // A millisecond early: several messages can share one.
    this.#read(known - 1, false, onMissed, CATCH_UP_PAGE);
  }

  #restart() {
    this.#generation += 1;
    this.#readUntil = undefined;
    this.#readAhead.cancel();
    this.#session.store.dispatch(resyncChat());
    this.#session.store.dispatch(updateChat({ syncedUntil: undefined }));
    this.#start();
  }

  #sync() {
    const { state, store, clock } = this.#session;
    const { classStartTime, chatOffsetTime } = state.screen;
    if (!shouldSync(state) || classStartTime === null) return;
    const now = Math.floor(classStartTime + chatOffsetTime + clock.position * 1000);
    const { messages } = state.chat;
    const shown = messages.findLastIndex(({ timetoken }) => timetoken <= now);
    store.dispatch(updateChat({ syncedUntil: messages[shown]?.timetoken ?? 0 }));
    if (!canRead(state)) return;
    // A network that can't keep up with a busy chat misses some of it, rather than showing all of it late.
    if (this.#readUntil === undefined || now - this.#readUntil > MIN_AHEAD) {
      this.#readUntil = now;
      this.#read(now + 1, true, () => this.#sync());
    }
    if (this.#readUntil - now < MIN_AHEAD && this.#hasRead) this.#readAhead.cancel();
    if (this.#readUntil - now < READ_AHEAD && messages.length - 1 - shown < MAX_WAITING)
      this.#readAhead.run(() => this.#readNewer());
  }

  #readNewer() {
    const from = this.#readUntil;
    if (from === undefined || !Number.isFinite(from)) return;
    this.#hasRead = false;
    this.#read(from - 1, false, (times) => {
      if (!times || from !== this.#readUntil) return;
      const newest = Math.max(...times);
      this.#readUntil = newest > from ? newest : Number.POSITIVE_INFINITY;
      this.#hasRead = true;
      this.#sync();
    });
  }

  /** `onResponse` gets the times of the page's entries; undefined if the request failed. */
  async #read(
    time: number,
    previous: boolean,
    onResponse?: (times?: readonly number[]) => void,
    limit = PAGE,
  ) {
    const { state, store, scope } = this.#session;
    const generation = this.#generation;
    if (!canRead(state)) return;
    const receive = (entries: unknown) => {
      if (generation !== this.#generation || scope.isDisposed) return;
      const times = this.#add(entries);
      onResponse?.(times);
    };
    if (!state.screen.socketEnabledForChat) {
      receive(await getChatHistory(state.classData, time, previous));
      return;
    }
    this.#pendingCallbacks.push(receive);
    store.dispatch(socketGetHistory({ time, previous, limit }));
  }

  /** Returns the times of all entries, also of those that the list doesn't show. */
  #add(entries: unknown): readonly number[] | undefined {
    if (!Array.isArray(entries)) return undefined;
    const { store, state } = this.#session;
    const { messages, times } = readHistory(entries, state);
    store.dispatch(addChatMessages(messages, { canAddSystemMessage: state.classData.isLive }));
    return times;
  }
}
