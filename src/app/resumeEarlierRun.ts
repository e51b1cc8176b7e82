import { restoreQuestionLanguages } from '@kovani/app/store/slices/questionLanguages';
import { resumeAnswerQueues } from '@kovani/app/store/slices/quiz';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';

/**
 * Brings back what an earlier run left on the phone, once it is known whose it is: the languages chosen for questions,
 * and test answers, which are sent.
 */
export function resumeEarlierRun(): Subscription {
  let latestUid = '';
  const follow = () => {
    const uid = selectLearnerUid(store.getState());
    if (uid && uid !== latestUid) {
      store.dispatch(restoreQuestionLanguages());
      store.dispatch(resumeAnswerQueues());
    }
    latestUid = uid;
  };
  follow();
  return { remove: store.subscribe(follow) };
}
