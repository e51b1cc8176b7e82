import type { ClassState } from '@kovani/class-player/store/classState';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import type { ClassSession } from './ClassSession';

/** Longer than the socket takes to notice a dead connection. */
const CONFIRMATION_LIMIT = 35_000;
/** After a reconnect, the room gets this long to show that an item did arrive before it is sent again. */
const RESEND_DELAY = 3000;

interface Options<Item> {
  /** The items that the room hasn't confirmed. A confirmation removes its item from this list. */
  select(state: ClassState): readonly Item[];
  send(item: Item): void;
  /** The connection held, but no confirmation came. The handler takes the item off the list. */
  onLost(item: Item): void;
  /** Whether the response that could confirm items after a reconnect is still on its way. */
  isCatchingUp?(state: ClassState): boolean;
}

/**
 * Sends each unconfirmed item to the chat room, and again after a reconnect: a dead socket counts as subscribed
 * until its next ping fails, and swallows whatever is sent meanwhile.
 */
export function deliverToRoom<Item>(
  session: ClassSession,
  { select, send, onLost, isCatchingUp }: Options<Item>,
): void {
  /** The running timer of each item that was sent at least once. */
  const sent = new Map<Item, Stop>();
  // An earlier try at the class may have sent these, so they wait for the room's history like after a reconnect.
  for (const item of select(session.state)) sent.set(item, () => {});

  function transmit(item: Item) {
    sent.set(
      item,
      session.scope.after(CONFIRMATION_LIMIT, () => onLost(item)),
    );
    send(item);
  }

  function resend(item: Item, waited = RESEND_DELAY) {
    const stop = session.scope.after(RESEND_DELAY, () => {
      if (waited < CONFIRMATION_LIMIT && isCatchingUp?.(session.state)) resend(item, waited + RESEND_DELAY);
      else transmit(item);
    });
    sent.set(item, stop);
  }

  function sendNew() {
    if (!session.state.sidebar.isSocketSubscribed) return;
    for (const item of select(session.state)) if (!sent.has(item)) transmit(item);
  }

  session.watch(select, (items) => {
    for (const [item, stop] of sent) {
      if (items.includes(item)) continue;
      stop();
      sent.delete(item);
    }
    sendNew();
  });
  session.watch(
    ({ sidebar }) => sidebar.isSocketSubscribed,
    (isSubscribed) => {
      for (const [item, stop] of sent) {
        stop();
        if (isSubscribed) resend(item);
      }
      // Later, so that the requests of a new subscription go first.
      if (isSubscribed) session.scope.after(0, sendNew);
    },
  );
}
