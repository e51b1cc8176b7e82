/*
 * Turns the navigation params of a daily practice set into one of three destinations: the host
 * app, the question screen or the stats screen. launch asks practiceLaunch which one applies, and
 * the two in-app paths then wait for their requests through whenResolved. Starting creates a
 * session from the quiz uid, while the report path creates one only if the params carry no session
 * id. If an in-app path ends without a session uid, the screen leaves through leaveForHost.
 */
import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import { leaveForHost } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  createPracticeSessionWithQuizUid,
  finishSessionResponse,
  setSessionDetails,
} from '@kovani/app/store/slices/practiceSet';
import { quietly } from '@kovani/app/store/storeHelpers';
import { readNumber, readOptionalText, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { FIRST_ATTEMPT, goalFields, selectGoalOfScreen } from '../practiceGoal';
import { PracticeRedirectScreen } from './PracticeRedirectScreen';
import { startActions } from './startInApp';

const readParams = paramsReader('PracticeSessionNewRedirectionScreen', {
  quizUid: readText,
  status: readNumber,
  // NA_VALUE and falsy values become undefined, so that the ?? in #fetchReport can tell a missing
  // session from a real uid.
  sessionId: (value: unknown) =>
    value === events.NA_VALUE ? undefined : readOptionalText(value || undefined),
  lpss: readText,
});

const actions = {
  ...startActions,
  // Quiet, since the learner leaves the app's own pages if one of these two fails.
  createSession: (quizUid: string) => quietly(createPracticeSessionWithQuizUid(quizUid)),
  finishSession: (sessionUid: string) => quietly(finishSessionResponse(sessionUid)),
  setSessionDetails,
};

/** Starts or resumes a daily practice problem set, or shows its result. */
class PracticeSessionNewRedirectionScreen extends PracticeRedirectScreen<
  ConnectedProps<typeof selectGoalOfScreen, typeof actions>
> {
  readonly #params = readParams(this.props.navigation);

  /**
   * The host check comes first, so the comparison with 'session' decides just between the two
   * in-app paths, and whatever is neither falls to the report.
   */
  protected override launch(goal: { readonly isGtpGoal: boolean }) {
    const { quizUid, status, sessionId: sessionUid, lpss } = this.#params;
    const launch = practiceLaunch(goal, this.props.isSubscribed, {
      kind: 'set',
      quizUid,
      status,
      sessionUid,
      lpss,
    });
    if (isHostLaunch(launch)) this.handOver(launch);
    else if (launch.opens === 'session') this.#start();
    else this.#showReport();
  }

  #start() {
    const { quizUid, lpss } = this.#params;
    // Without a response there is no uid to enter, so the callback leaves, opens the host's empty
    // practice page and returns before the start event is sent.
    this.whenResolved(this.props.createSession(quizUid), (response) => {
      if (!response) {
        leaveForHost(this.props.navigation);
        openInHost('openPracticeEmptyScreen');
        return;
      }
      events.practiceAnalytics.sendEvent(events.PRACTICE_STARTED, {
        ...goalFields(this.props),
        ...FIRST_ATTEMPT,
        topicUid: events.NA_VALUE,
        questionCount: response.data.no_of_questions,
        practiceType: events.PRACTICE_TYPE_DPP,
        lpss,
      });
      // The question screen gets the uid from the response, since this path ignores any session id
      // in the params.
      const sessionUid = response.data.uid;
      this.enterSession(sessionUid, () =>
        navigationHelper.gotoPracticeQuestionScreen(this.props.navigation, {
          replace: true,
          sessionUid,
          isDppFlow: true,
          quizUid,
        }),
      );
    });
  }

  /** Resolves to the session's uid once its report is there. A course knows its set but not the set's session. */
  async #fetchReport() {
    const { quizUid, sessionId } = this.#params;
    // With a sessionId of 's1' nothing is created and 's1' is used. Without one the set is created
    // from quizUid, and a failed creation leaves uid undefined, which ends the method on the next
    // line.
    const uid = sessionId ?? (await this.props.createSession(quizUid))?.data.uid;
    if (!uid) return undefined;
    this.props.setSessionDetails({ uid });
    // A missing response to finishSession makes the whole expression falsy, so #showReport shows
    // the toast instead of opening stats for a session that has no report.
    return (await this.props.finishSession(uid)) && uid;
  }

  #showReport() {
    const { navigation } = this.props;
    this.whenResolved(this.#fetchReport(), (sessionUid) => {
      if (sessionUid)
        navigationHelper.gotoPracticeStatsScreen(navigation, {
          sessionUid,
          isDppFlow: true,
          quizUid: this.#params.quizUid,
          isCompleted: true,
        });
      else {
        showToast('Something went wrong, please try again');
        leaveForHost(navigation);
      }
    });
  }
}

export default connectScreen(
  'PracticeSessionNewRedirectionScreen',
  selectGoalOfScreen,
  actions,
  PracticeSessionNewRedirectionScreen,
);
