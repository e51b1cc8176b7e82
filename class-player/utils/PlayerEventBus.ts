/** Events that decouple the player's components. */
interface Messages {
  /** Playback jumped to another position. Live classes and recordings use different units for `position`. */
  OnSeek: { readonly position: number; readonly isReplay: boolean };
  /** Playback reached a point that has notes attached. */
  TimeSyncEvent: { readonly latestOrderId: number };
  SeekBarNoteClicked: { readonly uid: string; readonly timestamp: number };
  LearnerNoteCreated: { readonly uid: string };
  SelfTextMessageSent: undefined;
  RAHCallAction: 'ACCEPTED' | 'DECLINED';
}

interface Message<Type extends keyof Messages> {
  readonly type: Type;
  readonly data: Messages[Type];
}

type Listener<Type extends keyof Messages> = (data: Messages[Type]) => void;

const listeners: { readonly [Type in keyof Messages]: Set<Listener<Type>> } = {
  OnSeek: new Set(),
  TimeSyncEvent: new Set(),
  SeekBarNoteClicked: new Set(),
  LearnerNoteCreated: new Set(),
  SelfTextMessageSent: new Set(),
  RAHCallAction: new Set(),
};

export const PlayerEventBus = {
  send<Type extends keyof Messages>({ type, data }: Message<Type>): void {
    for (const listener of listeners[type]) listener(data);
  },

  /** Returns an unsubscribe function. */
  registerListener<Type extends keyof Messages>(listener: Listener<Type>, type: Type): () => void {
    listeners[type].add(listener);
    return () => void listeners[type].delete(listener);
  },
};
