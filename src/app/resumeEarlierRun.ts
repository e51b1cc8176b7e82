import { remindOfAwaitedAnswers } from '@kovani/app/store/awaitedAnswers';
import { restoreQuestionLanguages } from '@kovani/app/store/slices/questionLanguages';
import { resumeAnswerQueues } from '@kovani/app/store/slices/quiz';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';

/**
 * Brings back what an earlier run left on the phone, once it is known whose it is: the languages chosen for questions,
 * test answers, which are sent, and the word that a test awaits answers written on paper.
 */
export function resumeEarlierRun(): Subscription {
  let latestUid = '';
  const follow = () => {
    const uid = selectLearnerUid(store.getState());
    if (uid && uid !== latestUid) {
      store.dispatch(restoreQuestionLanguages());
      store.dispatch(resumeAnswerQueues());
      store.dispatch(remindOfAwaitedAnswers());
    }
    latestUid = uid;
  };
  follow();
  return { remove: store.subscribe(follow) };
}
