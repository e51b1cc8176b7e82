import type User from '@kovani/app/models/User';
import { storage, USER_GOAL_WISE_QUIZ_COUNT } from '@kovani/app/services/storage';
import { activity } from '@kovani/platform/host';
import { parseJson, readNumber, readRecord } from '@kovani/platform/read';

/** After this many answers in a goal, the host app is notified that the learner has tried quizzes. */
const LOCAL_UPDATE_EVENT_MIN_QUESTION_COUNT = 5;
const REPORTED = -1;

/** Changes the stored count of a learner's answers in a goal, and resolves with the count before. */
async function changeCount(userUid: string, goalUid: string, change: (count: number) => number) {
  let before = 0;
  await storage.change(USER_GOAL_WISE_QUIZ_COUNT, (stored) => {
    const users = readRecord(parseJson(stored));
    const goals = readRecord(users[userUid]);
    before = readNumber(goals[goalUid]);
    const after = change(before);
    return JSON.stringify(after === before ? users : { ...users, [userUid]: { ...goals, [goalUid]: after } });
  });
  return before;
}

const isEnough = (count: number) => count >= LOCAL_UPDATE_EVENT_MIN_QUESTION_COUNT;

export async function updateQuestionAttempCount(userUid?: User['uid'], goalUid?: string): Promise<void> {
  if (!userUid || !goalUid) return;
  await changeCount(userUid, goalUid, (count) => (count === REPORTED || isEnough(count) ? count : count + 1));
}

/**
 * Notifies the host app, once per learner and goal, also that it has credits to fetch. Resolves with whether
 * it did.
 */
export async function sendLocalUpdateEvent(userUid?: User['uid'], goalUid?: string): Promise<boolean> {
  if (!userUid || !goalUid) return false;
  const isDue = isEnough(
    await changeCount(userUid, goalUid, (count) => (isEnough(count) ? REPORTED : count)),
  );
  if (isDue) {
    activity.sendFeatureTasterCompletedEvent?.(goalUid, 'quiz');
    activity.sendCreditsRedeemedEvent?.();
  }
  return isDue;
}
