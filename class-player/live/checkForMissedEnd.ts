import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import { refetchStreamData } from '@kovani/class-player/session/classToken';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { readNumber } from '@kovani/platform/read';

const FIRST_RETRY_MS = 5000;
const MAX_RETRY_MS = 60_000;

const retries = new WeakMap<ClassSession, Stop>();

/**
 * Asks the server whether the class still runs. Its end is announced only once, so an outage can hide it. Call
 * this after each reconnect and reload.
 */
export async function checkForMissedEnd(session: ClassSession, retryAfter = FIRST_RETRY_MS): Promise<void> {
  const { scope, props } = session;
  // A mentoring session has a room of its own to ask.
  if (session.hasEnded || props.isLiveMentoring || props.isLocal) return;
  const data = await refetchStreamData(session);
  if (scope.isDisposed) return;
  retries.get(session)?.();
  if (!data) {
    const next = Math.min(2 * retryAfter, MAX_RETRY_MS);
    retries.set(
      session,
      scope.after(retryAfter, () => checkForMissedEnd(session, next)),
    );
  } else if (readNumber(data.state) >= ClassStates.ENDED) session.setClassEndState();
}

/** The chat room is where the end is announced. */
export function followClassEnd(session: ClassSession): void {
  // A low-latency class has nothing else that would tell of an end from before the first subscription.
  let hasSubscribed = isLowLatencyClass(session.state);
  const onSubscribed = () => {
    if (hasSubscribed) void checkForMissedEnd(session);
    hasSubscribed = true;
  };
  session.scope.add(listenToSocket(session.store.dispatch, { onSubscribed }));
}
