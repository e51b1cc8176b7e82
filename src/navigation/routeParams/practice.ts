interface PracticeFlow {
  isSession?: boolean;
  sessionUid?: string;
  isDppFlow?: boolean;
  quizUid?: string | null;
  isReattempted?: boolean;
  isCompleted?: boolean;
}

/** Practice. */
export interface PracticeParams {
  PracticeTab: { goalUid?: string; isD7flow?: boolean };
  PracticeTopologyStart: { topicId: string; topicName?: string; languageCode?: number; goalUid?: string };
  PracticeQuestionAttempt: PracticeFlow & {
    /** Tells free practices apart, which have no uid. */
    begunAt?: number;
    timer?: number | null;
    topologyUid?: string;
    isD7Flow?: boolean;
  };
  PracticeQuestionResponse: PracticeFlow & {
    questionIndex?: number;
    /** Each verdict is a page of its own, since an earlier one can still be open under other pages. */
    shownAt?: number;
  };
  PracticeStats: PracticeFlow & { color?: string | null; status?: number };
  FreePracticeStats: {
    color: string;
    correctCount?: number;
    incorrectCount?: number;
    conceptName?: string;
    isD7Flow?: boolean;
    timeTaken?: number;
  };
  PracticeSessionNewRedirectionScreen: {
    quizUid: string;
    status?: number;
    sessionId?: string | null;
    goalUid?: string;
    lpss?: string | null;
    isDppFlow?: boolean;
    topology_color?: string;
  };
  PracticeSessionDeeplinkRedirectionScreen: {
    topology_id?: string | readonly string[];
    question_count?: number;
    goal_uid?: string;
    is_personalised?: number;
    language_code?: number;
    lpss?: string;
    topology_color?: string;
    isZelra?: boolean;
  };
  PracticeFeedbackScreen: Omit<PracticeFlow, 'isSession'> & {
    sessionId: string;
    showPositiveFeedback: boolean;
  };
  PracticeSetDailyGoal: { goalUid?: string };
  PracticeStreak: { goalUid?: string };
  PracticeXpLeaderboardScreen: { goalUid?: string };
}
