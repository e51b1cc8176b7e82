import {
  JOIN_QUIZ_REQUEST_BOTTOM_SHEET,
  JOIN_QUIZ_REQUEST_QUIZ_SCREEN,
  LIVE_QUIZ_JOINED,
  quizAnalytics,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import * as events from '@kovani/app/analytics/liveQuizEvents';
import { type JoinedQuiz, type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { type LiveQuizResumeParams, saveQuizParams } from '@kovani/app/services/liveQuizResume';
import type { Thunk } from '@kovani/app/store/requestAction';
import { setLanguageData } from '@kovani/app/store/slices/liveQuiz';
import { selectUser } from '@kovani/app/store/slices/user';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { openNextSection } from './liveQuizSections';

export const isPlatformLocked = (user?: User | null) => user?.platform_unlock?.is_platform_unlocked === false;

/** The input that is still needed after the server accepted a join. */
export function nextJoinStep(joined: JoinedQuiz, isLocked: boolean): 'language' | 'inviteCode' | 'enter' {
  if (joined.language === undefined && joined.availableLanguages.length > 0) return 'language';
  return isLocked && !joined.isPractice ? 'inviteCode' : 'enter';
}

/** Only learners play in the quizzes that they host. */
export const hostTypeOf = (user?: User | null) =>
  user?.isEducator ? T.QUIZ_GAMIFICATION_USER_TYPE_HOST : T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER_AND_HOST;

/** Returns to a quiz or contest that is already open, under another page. */
export const returnToQuiz = (navigation: Navigation, quizUid: string) => navigation.returnToBusy({ quizUid });

/** Opens a quiz's lobby or its running section, in the learner's language. */
export const openQuiz =
  (
    navigation: Navigation,
    quiz: LiveQuizResumeParams,
    poll: ScreenPollResult,
    replace = false,
  ): Thunk<boolean, Parameters<typeof selectUser>[0]> =>
  (dispatch, getState) => {
    const { quizUid, quizId, selectedLanguage } = quiz;
    const user = selectUser(getState());
    // Whoever hosts a quiz stays its host, also by their own invitation.
    const userType = user && user.uid === poll.hostUid ? hostTypeOf(user) : quiz.userType;
    if (returnToQuiz(navigation, quizUid)) return true;
    const quizTitle = quiz.quizTitle || poll.title;
    const { section } = poll.currentSection;
    dispatch(setLanguageData({ quizUid, availableLanguages: poll.availableLanguages, selectedLanguage }));
    if (section !== Screens.POLL) {
      const learnersCount = poll.numberOfLearnersJoined;
      return openNextSection(
        navigation,
        section,
        { userType, quizUid, quizCode: quizId, quizTitle, learnersCount },
        replace,
      );
    }
    return navigationHelper.openQuizLobby(navigation, {
      quizUid,
      quizId,
      userType,
      quizTitle,
      quizTopic: quiz.quizTopic || poll.topic,
      autoScheduled: poll.isScheduled,
      startTime: poll.startTime,
      replace,
    });
  };

export interface QuizEntry {
  readonly navigation: Navigation;
  readonly code: string;
  readonly goal: events.QuizGoal;
  /** Where the learner asked to join, for the analytics. */
  readonly source?: string;
  /** The quiz replaces the calling screen. */
  readonly replace?: boolean;
}

/** Opens the quiz for a learner who has joined. Returns false if its section has no screen. */
export const enterQuiz =
  (
    entry: QuizEntry,
    joined: JoinedQuiz,
    poll: ScreenPollResult,
    fpuInviteCode?: string,
  ): Thunk<boolean, Parameters<typeof selectUser>[0]> =>
  (dispatch, getState) => {
    const { navigation, code, goal, source, replace } = entry;
    const user = selectUser(getState());
    const quiz = {
      quizUid: joined.uid,
      userType: T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER,
      quizId: code,
      quizTitle: poll.title ?? '',
      quizTopic: poll.topic,
      selectedLanguage: joined.language,
      userUid: user?.uid || '',
    };
    events.sendQuizMarketingEvent('Join Live Quiz', goal, user);
    quizAnalytics.sendEvent(LIVE_QUIZ_JOINED, {
      ...events.goalEventData(goal),
      quizUid: joined.uid,
      quizInviteCode: code,
      fpuInviteCode,
      quizHostUid: poll.hostUid ?? 'NA',
      quizType: events.getQuizType(poll),
      lastPrimarySourceSection:
        source === JOIN_QUIZ_REQUEST_BOTTOM_SHEET && poll.isScheduled
          ? JOIN_QUIZ_REQUEST_QUIZ_SCREEN
          : source,
      practiceType: events.practiceTypeOf(poll),
    });
    // For a quiz that has not begun, the lobby does both.
    if (poll.currentSection.section !== Screens.POLL) {
      events.sendQuizStarted(goal, joined.uid, poll);
      saveQuizParams(quiz);
    }
    return dispatch(openQuiz(navigation, quiz, poll, replace));
  };
