import type { Subscription } from '@kovani/platform/types';
import type { MessageListener } from './ClassSocketClient';
import type { ClassSocketDataMessage } from './frames';
import {
  type SocketAction,
  socketAddMessageListener,
  socketAddSubscriptionListener,
  socketRemoveMessageListener,
  socketRemoveSubscriptionListener,
} from './socketActions';

interface SocketListeners {
  /** A handler for each message family, such as "POLL". */
  readonly messages?: Readonly<Record<string, (message: ClassSocketDataMessage) => void>>;
  /** After every subscription, and at once if there is one already. */
  readonly onSubscribed?: () => void;
  readonly onKicked?: () => void;
}

/** Listens to the store's socket, whether or not it has been set up yet. */
export function listenToSocket(
  dispatch: (action: SocketAction) => unknown,
  { messages = {}, onSubscribed = () => {}, onKicked }: SocketListeners,
): Subscription {
  const listener: MessageListener = (frame) => {
    if (frame.type === 'KICKED') onKicked?.();
    if (frame.type === 'DATA' && Object.hasOwn(messages, frame.message.type)) {
      messages[frame.message.type]?.(frame.message);
    }
  };
  dispatch(socketAddMessageListener({ listener }));
  dispatch(socketAddSubscriptionListener({ listener: onSubscribed }));
  return {
    remove() {
      dispatch(socketRemoveMessageListener({ listener }));
      dispatch(socketRemoveSubscriptionListener({ listener: onSubscribed }));
    },
  };
}
