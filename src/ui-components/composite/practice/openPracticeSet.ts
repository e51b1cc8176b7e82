import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';

interface PracticeSet {
  readonly uid: string;
  /** 0 means not started. */
  readonly status: number;
}

/** Opens a set of questions that an educator prepared: in the app for special goals, else in the host's screens. */
export function openPracticeSet(
  navigation: Navigation,
  goal: Pick<CurrentGoal, 'uid' | 'isGtpGoal'> | null,
  { uid, status }: PracticeSet,
): boolean {
  if (goal?.isGtpGoal) {
    return navigationHelper.gotoPracticeSessionNewRedirectionScreen(
      navigation,
      false,
      true,
      uid,
      status,
      null,
      goal.uid,
    );
  }
  return status === 0
    ? navigationHelper.goToPracticeV2QuestionScreen({ isDPPFlow: true, quizUID: uid })
    : navigationHelper.gotoPracticeSetResults(uid);
}
