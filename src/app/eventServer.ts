import type User from '@kovani/app/models/User';
import { eventServerClient } from '@kovani/app/services/eventServerClient';
import { selectUser } from '@kovani/app/store/slices/user';
import { store } from './appStore';

let known: User | null = null;

/** Lets the app's metrics carry the present learner's id and token. Returns how to stop. */
export function followLearnerOnEventServer(): () => void {
  follow();
  return store.subscribe(follow);
}

/** A client that could not be started is tried again with the learner's next profile. */
async function follow(): Promise<void> {
  const user = selectUser(store.getState());
  if (!user || user === known) return;
  known = user;
  const isReady = await eventServerClient.initialize({
    userId: user.uid,
    classId: '',
    isEducator: false,
    playerVersion: -1,
    deviceType: 'Native',
    classType: 'App',
  });
  if (isReady) eventServerClient.setToken(user.jwtToken ?? '');
}
