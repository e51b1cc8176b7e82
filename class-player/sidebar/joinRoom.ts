import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { SocketEventsName } from '@kovani/class-player/analytics/names/socketNames';
import { getOrStartChat } from '@kovani/class-player/chat/classChat';
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { CAN_CHAT_STATES } from '@kovani/class-player/constants/wire';
import { deliverPollAnswers } from '@kovani/class-player/polls/deliverPollAnswers';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLiveClass, isReplayClass } from '@kovani/class-player/session/classKind';
import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import { CloseCodes } from '@kovani/class-player/socket/SocketConnection';
import {
  socketAddCloseListener,
  socketAddOpenListener,
  socketClose,
  socketConnect,
  socketGetLearnersCount,
  socketSetup,
  socketUnsubscribe,
} from '@kovani/class-player/socket/socketActions';
import type { ClassState } from '@kovani/class-player/store/classState';
import { applySoon } from '@kovani/class-player/store/playerStore';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { setCanUserInteract } from '@kovani/class-player/store/slices/classData';
import { blockDoubtsSender } from '@kovani/class-player/store/slices/doubts';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { updateRoom } from '@kovani/class-player/store/slices/sidebar';
import { Throttle } from '@kovani/class-player/utils/Throttle';
import { readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { startTAAwareness } from './sheetActions';

const LEARNER_COUNT_PERIOD = 30_000;

/** Less often than that, however often the video stops and goes on. */
const RETRY_PERIOD = 10_000;

/** Signs that the network is back. */
const RECOVERIES: readonly ((state: ClassState) => boolean)[] = [
  ({ screen }) => screen.hasInternet,
  ({ screen }) => screen.connectionState === 'CONNECTED',
  ({ video }) => !video.isVideoBuffering,
];

const hasRoom = (state: ClassState) => isLiveClass(state) || isReplayClass(state);

/** Changes whenever the socket has to be set up again; empty while it can't connect. */
function connectionKey(state: ClassState): string {
  const { jwt, userId, classId, chatRoomId } = state.classData;
  const { isChatEnabled, socketEnabledForChat } = state.screen;
  const values = [
    jwt,
    userId,
    classId,
    chatRoomId,
    state.replay.canSetupSocket,
    isChatEnabled,
    socketEnabledForChat,
  ];
  return values.every(Boolean) && hasRoom(state) ? values.join() : '';
}

/** Connects the class to its chat room as soon as possible, and applies the room's control messages. */
export function joinRoom(session: ClassSession): void {
  if (!hasRoom(session.state)) return;
  const { dispatch } = session.store;
  getOrStartChat(session);
  followConnection(session);
  session.scope.add(
    listenToSocket(dispatch, {
      messages: {
        BLOCKED: (message) => onBlocked(session, message),
        ...(session.state.classData.isLive && liveRoomHandlers(session)),
      },
      onKicked() {
        dispatch(socketClose());
        // A recording can be watched anywhere; only its chat ends.
        if (session.state.classData.isLive) session.update({ errorStatus: ERROR_STATUS.MULTIPLE_DEVICES });
      },
    }),
  );
  if (!session.state.classData.isLive) return;
  session.onToken(() => {
    const { jwt, classId, chatRoomId } = session.state.classData;
    session.update({ isChatEnabled: Boolean(jwt && classId && chatRoomId) });
  });
  deliverPollAnswers(session);
  startTAAwareness(session);
}

function followConnection(session: ClassSession) {
  const { scope } = session;
  const { dispatch } = session.store;
  let couldSetUp = session.state.replay.canSetupSocket;
  session.watch(connectionKey, (key) => {
    if (!key) return;
    const { jwt = '', classId = '', chatRoomId = '', userId = '' } = session.state.classData;
    const { isLocal } = session.props;
    dispatch(socketSetup({ jwt, classUid: classId, chatRoomId, userUid: userId, isLocal }));
    EventSender.sendData(SocketEventsName.SOCKET_INIT, '', { isDelayedInit: !couldSetUp });
  });
  // Registered second, so that the set-up above still sees the value from before its update.
  session.watch(
    ({ replay }) => replay.canSetupSocket,
    (canSetUp) => {
      couldSetUp = canSetUp;
    },
  );

  const getLearnersCount = () => {
    if (session.state.classData.isLive && session.state.sidebar.isSocketSubscribed)
      dispatch(socketGetLearnersCount());
  };
  const onSubscription = () => {
    dispatch(updateRoom({ isSocketSubscribed: true, firstSubscription: true, isReconnecting: false }));
    getLearnersCount();
  };
  const onClose = (code: number) =>
    dispatch(updateRoom({ isSocketSubscribed: false, isReconnecting: code !== CloseCodes.DO_NOT_RECONNECT }));
  // The room announces changes only, and the one that allows to write again may have been missed. A text that it refuses
  // returns to the input.
  const onOpen = () => dispatch(updateChat({ chatDisabledByEducator: false, areEmojisDisabled: false }));
  dispatch(socketAddOpenListener({ listener: onOpen }));
  dispatch(socketAddCloseListener({ listener: onClose }));
  scope.add(listenToSocket(dispatch, { onSubscribed: onSubscription }));
  scope.every(LEARNER_COUNT_PERIOD, getLearnersCount);
  // Otherwise, the chat would wait out a reconnect delay of up to two minutes.
  const retries = new Throttle(RETRY_PERIOD);
  const retry = () => {
    const { firstSubscription, isReconnecting } = session.state.sidebar;
    if (firstSubscription || isReconnecting) retries.run(() => dispatch(socketConnect()));
  };
  for (const hasRecovered of RECOVERIES) session.watch(hasRecovered, (isNow) => isNow && retry());
  scope.add(() => retries.cancel());
  scope.add(() => {
    dispatch(socketUnsubscribe());
    dispatch(socketClose());
  });
}

function liveRoomHandlers(session: ClassSession) {
  const { dispatch } = session.store;
  const onLearnersCount = ({ payload }: ClassSocketDataMessage) => {
    const learnersCount = readOptionalNumber(readRecord(payload).total_live_count);
    if (learnersCount !== undefined) dispatch(applySoon(updateScreen({ learnersCount })));
  };
  const onTypeRoom = ({ action }: ClassSocketDataMessage) => {
    if (action === 'ENABLE_CHAT' || action === 'DISABLE_CHAT')
      dispatch(updateChat({ chatDisabledByEducator: action === 'DISABLE_CHAT' }));
  };
  const onTypeConfigRoom = ({ payload }: ClassSocketDataMessage) => {
    const { chatEnabled, emojisEnabled } = readRecord(payload);
    if (typeof chatEnabled === 'boolean') dispatch(updateChat({ chatDisabledByEducator: !chatEnabled }));
    if (typeof emojisEnabled === 'boolean') dispatch(updateChat({ areEmojisDisabled: !emojisEnabled }));
  };
  return {
    PARTICIPANTS: onLearnersCount,
    PARTICIPANTS_COUNT: onLearnersCount,
    CLASS_FINISH: () => session.setClassEndState(),
    ROOM: onTypeRoom,
    CLASS_CONFIGURATION: onTypeConfigRoom,
  };
}

function onBlocked({ store, state }: ClassSession, { payload }: ClassSocketDataMessage) {
  const uid = readText(readRecord(payload).uid);
  if (!uid) return;
  store.dispatch(blockDoubtsSender(uid));
  if (uid === state.classData.userId)
    store.dispatch(setCanUserInteract(false, CAN_CHAT_STATES.BANNED_BY_MODERATOR));
}
