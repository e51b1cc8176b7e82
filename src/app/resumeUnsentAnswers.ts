import { resumeAnswerQueues } from '@kovani/app/store/slices/quiz';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';

/** Sends the test answers that an earlier run left on the phone, once it is known whose they are. */
export function resumeUnsentAnswers(): Subscription {
  let latestUid = '';
  const follow = () => {
    const uid = selectLearnerUid(store.getState());
    if (uid && uid !== latestUid) store.dispatch(resumeAnswerQueues());
    latestUid = uid;
  };
  follow();
  return { remove: store.subscribe(follow) };
}
