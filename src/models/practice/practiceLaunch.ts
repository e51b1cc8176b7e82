import type { PracticeAttempt } from '@kovani/platform/host';

/** What the host's attempt screen takes. */
export const PRACTICE_PARAM_KEYS = {
  PRACTICE_UIDS: 'UIDs',
  PRACTICE_TOPOLOGY_UID: 'topologyUid',
  PRACTICE_TOPOLOGY_LEVEL: 'topologyLevel',
  PRACTICE_TOPOLOGY_NAME: 'topologyName',
  PRACTICE_NO_OF_QUESTIONS: 'noOfQuestions',
  PRACTICE_LANGUAGE: 'language',
  PRACTICE_EXAM_UID: 'examUID',
  PRACTICE_IS_PYQ: 'pyqPractice',
  PRACTICE_IS_INCORRECT_ATTEMPT: 'incorrectAttemptsPractice',
  PRACTICE_QUIZ_UID: 'quizUID',
  PRACTICE_SESSION_UID: 'sessionUID',
  PRACTICE_IS_DPP: 'isDPPFlow',
  PRACTICE_IS_D7: 'isD7Flow',
  PRACTICE_IS_RESUME: 'isResumeFlow',
  PRACTICE_LPSS: 'practiceLpss',
} as const satisfies Record<string, keyof PracticeAttempt>;

/** The size of the quick practice of a learner's first week. */
export const PRACTICE_D7_QUESTION_COUNT = 3;

/** The server's placeholder for a missing session id. */
const UNKNOWN_SESSION = 'NA';

export type PracticeRequest =
  /** `attempt` describes the practice in the host's terms. */
  | { readonly kind: 'topics'; readonly attempt: PracticeAttempt }
  | {
      readonly kind: 'resume';
      readonly sessionUid?: string;
      readonly topic: { readonly uid: string; readonly name: string };
      readonly topologyLevel: string;
    }
  /** An educator's problem set; `status` is 0 until it is finished. */
  | {
      readonly kind: 'set';
      readonly quizUid: string;
      readonly status: number;
      readonly sessionUid?: string;
      readonly lpss?: string;
    }
  | { readonly kind: 'quick' };

export type HostLaunch =
  | { readonly opens: 'hostAttempt'; readonly attempt: PracticeAttempt }
  | { readonly opens: 'hostResult'; readonly quizUID: string; readonly sessionUID?: string };

type PracticeLaunch =
  | HostLaunch
  /** A server session, locally judged questions, a finished session's report, or the goal's home. */
  | { readonly opens: 'session' | 'freeQuestions' | 'report' | 'goalHome' };

export const isHostLaunch = (launch: PracticeLaunch): launch is HostLaunch =>
  launch.opens === 'hostAttempt' || launch.opens === 'hostResult';

const inHost = (attempt: PracticeAttempt): HostLaunch => ({ opens: 'hostAttempt', attempt });

const knownSession = (uid: string | undefined) => (uid && uid !== UNKNOWN_SESSION ? { sessionUID: uid } : {});

/** Where a practice opens: in the app for special goals, else in the host's screens. */
export function practiceLaunch(
  { isGtpGoal }: { readonly isGtpGoal: boolean },
  isSubscribed: boolean,
  request: PracticeRequest,
): PracticeLaunch {
  switch (request.kind) {
    case 'topics':
      if (!isSubscribed && !request.attempt.UIDs) return { opens: 'goalHome' };
      if (isGtpGoal) return { opens: isSubscribed ? 'session' : 'freeQuestions' };
      return inHost(request.attempt);
    case 'resume': {
      if (isGtpGoal) return { opens: 'session' };
      const { topic, topologyLevel, sessionUid } = request;
      const where = { topologyUid: topic.uid, topologyName: topic.name, topologyLevel };
      return inHost({ isResumeFlow: true, ...where, ...knownSession(sessionUid) });
    }
    case 'set': {
      const isFinished = request.status !== 0;
      if (isGtpGoal) return { opens: isFinished ? 'report' : 'session' };
      const set = { quizUID: request.quizUid, ...knownSession(request.sessionUid) };
      if (isFinished) return { opens: 'hostResult', ...set };
      return inHost({ isDPPFlow: true, practiceLpss: request.lpss, ...set });
    }
    case 'quick':
      if (isGtpGoal) return { opens: 'freeQuestions' };
      return inHost({ noOfQuestions: PRACTICE_D7_QUESTION_COUNT, isD7Flow: true });
  }
}
