import type User from '@kovani/app/models/User';
import { eventServerClient } from '@kovani/app/services/eventServerClient';
import { selectUser } from '@kovani/app/store/slices/user';
import { store } from './appStore';

let known: User | null = null;

/**
 * Keeps the metrics client's id and token in sync with the current learner. Returns an unsubscribe function.
 */
export function followLearnerOnEventServer(): () => void {
  follow();
  return store.subscribe(follow);
}

/** If the client fails to start, it is retried on the next profile update. */
async function follow(): Promise<void> {
  const user = selectUser(store.getState());
  if (user === known) return;
  // The previous learner's queued metrics go out with their own token.
  if (known && known.uid !== user?.uid) eventServerClient.dispose();
  known = user;
  if (!user) return;
  await eventServerInit(user.uid || '', user.jwtToken);
}

async function eventServerInit(userId: string, jwtToken: string): Promise<void> {
  const isReady = await eventServerClient.initialize({
    userId,
    classId: '',
    isEducator: false,
    playerVersion: -1,
    deviceType: 'Native',
    classType: 'App',
  });
  if (isReady) eventServerClient.setToken(jwtToken);
}
