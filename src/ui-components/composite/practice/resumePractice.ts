import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';

interface BegunTopic {
  readonly uid: string;
  readonly name: string;
  readonly latest_session_uid?: string;
}

/** The server's placeholder for a missing session id. */
const UNKNOWN_SESSION = 'NA';

/** Resumes a topic's latest session: in the app for special goals, else in the host's screen. */
export function resumePractice(
  navigation: Navigation,
  goal: Pick<CurrentGoal, 'isGtpGoal'>,
  { uid, name, latest_session_uid }: BegunTopic,
  topologyLevel: string,
): boolean {
  if (goal.isGtpGoal) return navigationHelper.gotoPracticeQuestionScreen(navigation, false);
  return navigationHelper.goToPracticeV2QuestionScreen({
    isResumeFlow: true,
    topologyUid: uid,
    topologyName: name,
    topologyLevel,
    ...(latest_session_uid !== UNKNOWN_SESSION && { sessionUID: latest_session_uid }),
  });
}
