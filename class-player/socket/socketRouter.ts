import type { PlayerStore } from '@kovani/class-player/store/playerStore';
import type { ClassSocketDataMessage, ClassSocketEnvelope } from './frames';

export type RouterStore<State> = Pick<PlayerStore<State>, 'dispatch' | 'getState'>;

/** Turns one feature's socket traffic into store actions. */
export interface SocketRouter<State> {
  /** A handler for each message family that the feature reads, such as "QNA". */
  readonly messages: Readonly<
    Record<string, (message: ClassSocketDataMessage, store: RouterStore<State>) => void>
  >;
  /** Frames other than DATA. */
  onFrame?(frame: ClassSocketEnvelope, store: RouterStore<State>): void;
  /** After every subscription, reconnects included. */
  onSubscribed?(store: RouterStore<State>): void;
  /** The connection was lost or closed. */
  onClosed?(store: RouterStore<State>): void;
}
