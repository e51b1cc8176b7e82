import { OPENHOUSE_REACTION } from '@kovani/class-player/constants/wire';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { ClassSocketClient } from '@kovani/class-player/socket/ClassSocketClient';
import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import { RoomState } from '@kovani/class-player/store/models/openHouse';
import {
  addReactingUsers,
  setIsSocketSubscribed,
  setSessionState,
} from '@kovani/class-player/store/slices/openHouse';
import { readRecord, readText } from '@kovani/platform/read';
import { checkForMissedEnd } from '../requests';
import { MemberPages } from './MemberPages';
import type { OpenHouseRaiseHandController } from './OpenHouseRaiseHandController';
import { ReactionQueue } from './ReactionQueue';
import type { RoomLinks } from './roomLinks';

/** The room's connection to the class socket, and what its messages change. */
export class OpenHouseSocket {
  readonly members: MemberPages;
  readonly reactions = new ReactionQueue();
  #instance: ClassSocketClient | undefined;
  #isFinishing = false;

  constructor(
    private readonly room: RoomLinks,
    private readonly hands: OpenHouseRaiseHandController,
  ) {
    this.members = new MemberPages(room);
  }

  get instance(): ClassSocketClient | undefined {
    return this.#instance;
  }

  init(isLocal: boolean): void {
    const { store, scope } = this.room;
    const { jwt, class_id, uid, isEducator } = store.getState().openHouse;
    const socket = new ClassSocketClient({
      jwt,
      classUid: class_id,
      chatRoomId: class_id,
      userUid: uid,
      isLocal,
      isEducator,
      runInBackground: true,
    });
    this.#instance = socket;
    let hasSubscribed = false;
    socket.addSubscriptionListener(() => {
      if (hasSubscribed && !isLocal) void checkForMissedEnd(this.room);
      hasSubscribed = true;
      store.dispatch(setIsSocketSubscribed(true));
      this.hands.onSubscribed();
      this.members.onSubscribed();
      if (this.#isFinishing) socket.sendClassFinish();
    });
    socket.addCloseListener(() => store.dispatch(setIsSocketSubscribed(false)));
    socket.addMessageListener((frame) => frame.type === 'DATA' && this.#onDataMessage(frame.message));
    socket.connect();
    scope.every(RemoteConstants.OPENHOUSE.REACTIONS_BATCH_DISPLAY_INTERVAL, () => {
      const batch = this.reactions.takeBatch(RemoteConstants.OPENHOUSE.REACTIONS_BATCH_SIZE);
      if (batch.length > 0) store.dispatch(addReactingUsers(batch));
    });
  }

  /** Ends the room for everyone. A dead connection would swallow the command, so each new one repeats it. */
  finishClass(): void {
    this.#isFinishing = true;
    if (this.#instance?.isSubscribed) this.#instance.sendClassFinish();
    this.#instance?.connect();
  }

  /** Whoever unsubscribes gives up their place, so someone who is coming back only closes the connection. */
  dispose(isComingBack: boolean): void {
    this.#instance?.removeAllListeners();
    if (!isComingBack) this.#instance?.unsubscribe();
    this.#instance?.close();
    this.#instance = undefined;
  }

  #onDataMessage(message: ClassSocketDataMessage): void {
    const { store } = this.room;
    switch (message.type) {
      case 'CLASS_FINISH':
        store.dispatch(setSessionState('COMPLETED', RoomState.ENDED, true));
        break;
      case 'RAISE_A_HAND':
        this.hands.onMessage(message);
        break;
      case 'PARTICIPANTS':
        this.members.onMessage(message);
        break;
      case 'BROADCAST_TYPE': {
        const uid = readText(message.sender.uid);
        const isReaction = readRecord(message.payload).action === OPENHOUSE_REACTION.TITLE;
        if (isReaction && uid && uid !== store.getState().openHouse.uid) this.reactions.add(uid);
      }
    }
  }
}
