import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import { EVENT_BUS_SEND_STATS_UPDATED, eventBus } from '@kovani/app/services/eventBus';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { settings } from '@kovani/platform/settings';

/** Identifies a live quiz or contest and the player. */
export interface LiveQuizVisit {
  readonly userType: number;
  readonly quizUid: string;
  /** The code that players type. */
  readonly quizCode?: string;
  readonly quizTitle?: string;
  readonly credits?: number;
  readonly learnersCount?: number;
  /** Within the contest's current round. */
  readonly roundScore?: number;
  /** Only for a contest. */
  readonly contestUid?: string;
  readonly contestStartDate?: unknown;
  readonly contestDuration?: unknown;
}

/** Opens the screen for a live quiz's current section; returns false if the section has none. */
export function openNextSection(
  navigation: Navigation,
  section: unknown,
  visit: LiveQuizVisit,
  replace = true,
): boolean {
  const { userType, quizUid, quizCode, quizTitle = 'Weekly Quiz', credits, learnersCount } = visit;
  const { roundScore, contestUid, contestStartDate, contestDuration } = visit;
  const isContest = contestUid !== undefined;
  const options = { replace, quizCode, isContest, contestUid, contestStartDate, contestDuration };
  switch (section) {
    case 'POLL':
      return navigationHelper.gotoQuizWaitingScreen(navigation, quizUid, quizCode ?? '', userType);
    case 'INIT_TICKER':
    case 'QUESTION':
      return navigationHelper.gotoLiveQuestionScreen(navigation, userType, quizUid, {
        ...options,
        showCountdown: section === 'INIT_TICKER',
        credits,
        learnersCount,
      });
    case 'ANSWER':
    case 'LEADERBOARD':
      return userType === T.QUIZ_GAMIFICATION_USER_TYPE_HOST
        ? openRoute(navigation, 'PostQuizGamificationEducatorScreen', {
            quizUid,
            userType,
            quizCode,
            replace,
          })
        : navigationHelper.gotoQuizGamificationResultsScreen(navigation, userType, quizUid, options);
    case 'ROUND_SUMMARY':
      return navigationHelper.gotoRoundSummaryScreen(navigation, quizUid, roundScore, userType, options);
    case 'SUMMARY':
      return isContest
        ? navigationHelper.gotToContestResultsScreen(navigation, quizUid, quizTitle, {
            replace,
            contestUidEvent: contestUid,
            contestStartDate,
            contestDuration,
          })
        : navigationHelper.gotoQuizGamificationSummaryScreen(navigation, userType, quizUid, {
            replace,
            quizTitle,
            quizCode,
          });
    default:
      return false;
  }
}

/** Leaves a quiz. A player takes `goBack`; a host has the hosting screens below, so the stack is reset. */
export function gotoHome(
  navigation: Navigation,
  { userType, contestUid }: Pick<LiveQuizVisit, 'userType' | 'contestUid'>,
  goBack: () => void,
): void {
  if (contestUid !== undefined || userType === T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER) {
    goBack();
    return;
  }
  eventBus.publish(EVENT_BUS_SEND_STATS_UPDATED);
  navigationHelper.gotoNavigationResetScreenWithLink(navigation, `${settings.webSite}/tests/`);
}
