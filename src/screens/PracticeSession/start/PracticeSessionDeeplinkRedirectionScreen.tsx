/*
 * Starts a practice on the topics named in the route's parameters. The base class calls launch
 * once the goal is known, and practiceLaunch decides between the host, a session in the app, the
 * goal's home and a list of free questions. A session is created first, then reported to
 * analytics, then entered through the base's countdown. The subscription steers the decision and
 * may come from the goal or from a parameter.
 */
import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { TOPOLOGY_LEVEL_SUB_TOPIC } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { ZELRA_MAIN } from '@kovani/app/navigation/routeNames';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  createPracticeSession,
  fetchFreePracticeQuestions,
  selectSessionState,
  updateTopologySource,
} from '@kovani/app/store/slices/practiceSet';
import type { RootState } from '@kovani/app/store/store';
import { readFlag, readNumber, readOptionalNumber, readText, readTexts } from '@kovani/platform/read';
import { FIRST_ATTEMPT, goalFields, languageName, selectGoalOfScreen } from '../practiceGoal';
import { PracticeRedirectScreen } from './PracticeRedirectScreen';
import { startActions } from './startInApp';

const readParams = paramsReader('PracticeSessionDeeplinkRedirectionScreen', {
  // Accepts one id or a list of them; the shape is kept here and flattened later in #uids.
  topology_id: (value: unknown) => (Array.isArray(value) ? readTexts(value) : readText(value)),
  // A count that reads as 0 or NaN becomes 15, so a practice of no questions can't be asked for;
  // 30 stays 30.
  question_count: (value: unknown) => readNumber(value) || 15,
  is_personalised: readOptionalNumber,
  language_code: readNumber,
  lpss: readText,
  /** Set by an opening screen that knows of the learner's subscription; links can't set it. */
  isZelra: readFlag,
});

const actions = { ...startActions, createPracticeSession, fetchFreePracticeQuestions, updateTopologySource };

/**
 * The goal is spread first so that isSubscribed below replaces its value: either the goal's
 * subscription or the isZelra parameter is enough.
 */
function mapState(state: RootState, props: ScreenProps) {
  const goal = selectGoalOfScreen(state, props);
  return {
    ...goal,
    isSubscribed: goal.isSubscribed || readParams(props.navigation).isZelra,
    topologySource: selectSessionState(state).topologySource,
  };
}

/** Starts a practice over one or more topics. */
class PracticeSessionDeeplinkRedirectionScreen extends PracticeRedirectScreen<
  ConnectedProps<typeof mapState, typeof actions>
> {
  /**
   * Read once when the screen is constructed, so later changes to the parameters have no effect on
   * this practice.
   */
  readonly #params = readParams(this.props.navigation);
  /**
   * Has to follow #params, as fields are initialised in order. A list ["a", "b"] becomes "a,b",
   * and a single "a" stays "a".
   */
  readonly #uids = [this.#params.topology_id].flat().join();

  /**
   * The attempt carries the topics twice, joined in UIDs and in their original shape in
   * topologyUid. The lpss parameter is passed on for subscribers alone.
   */
  protected override launch(goal: { readonly isGtpGoal: boolean }) {
    const { navigation, goalUid, isSubscribed } = this.props;
    const { topology_id, question_count, language_code, lpss } = this.#params;
    const attempt = {
      UIDs: this.#uids,
      topologyUid: topology_id,
      noOfQuestions: question_count,
      language: language_code,
      practiceLpss: isSubscribed ? lpss : undefined,
    };
    const launch = practiceLaunch(goal, isSubscribed, { kind: 'topics', attempt });
    // Not awaited: the launch goes ahead whether or not the level details have arrived.
    if (isSubscribed) this.props.loadLevelDetails(goalUid);
    // Host launches are taken out first, and the branches after this tell the others apart by
    // opens. Any value other than session or goalHome ends in free questions.
    if (isHostLaunch(launch)) this.handOver(launch);
    else if (launch.opens === 'session') this.#createSession();
    else if (launch.opens === 'goalHome')
      navigationHelper.gotoNavigationResetScreen(navigation, goalUid, {
        isPracticeSession: true,
        drawerNav: ZELRA_MAIN,
      });
    else {
      // Run as a step, so a failed fetch can be retried from the failure view.
      this.step(
        () => this.props.fetchFreePracticeQuestions(this.#uids),
        () =>
          navigationHelper.gotoFreePracticeQuestionScreen(navigation, {
            replace: true,
            topologyUid: this.#uids,
          }),
      );
    }
  }

  /**
   * Clears the stored source on leaving, so a later practice that sets none doesn't return to this
   * topic when it gives up.
   */
  protected override onScreenUnmount() {
    if (this.props.topologySource) this.props.updateTopologySource(null);
  }

  /**
   * Uses whenResolved instead of step, so creating a session is not stored for a retry: without a
   * response the screen gives up. After that, enterSession stores only the loading of the
   * question, and a retry there reuses the same sessionUid instead of creating a second session.
   */
  #createSession() {
    const { question_count: noOfQuestions, language_code: language, is_personalised } = this.#params;
    this.whenResolved(
      this.props.createPracticeSession({ topologyUid: this.#uids, noOfQuestions, language }),
      (response) => {
        if (!response) return this.#giveUp();
        // Sent once the session exists and before its first question is loaded, so retrying that
        // question doesn't report the start again. An is_personalised of 1 is reported as the
        // recommendation card and anything else as a deeplink; a missing one is sent as NA_VALUE.
        events.practiceAnalytics.sendEvent(events.PRACTICE_STARTED, {
          ...goalFields(this.props),
          ...FIRST_ATTEMPT,
          topicUid: events.NA_VALUE,
          questionCount: noOfQuestions,
          topologyInfo: { uid: this.#uids, name: events.NA_VALUE, topologyLevel: TOPOLOGY_LEVEL_SUB_TOPIC },
          isPersonalised: is_personalised ?? events.NA_VALUE,
          language: languageName(this.props, language),
          lpss: is_personalised === 1 ? events.PRACTICE_RECOMMENDATION_CARD : events.PRACTICE_DEEPLINK,
          practiceType: events.PRACTICE_TYPE_PRACTICE,
        });
        const sessionUid = response.data.uid;
        this.enterSession(sessionUid, () =>
          navigationHelper.gotoPracticeQuestionScreen(this.props.navigation, { replace: true, sessionUid }),
        );
      },
    );
  }

  /** Returns to the topic that the practice was started from, or else to the goal's tests. */
  #giveUp() {
    // With a source but no screen to go back to, the topic's details are opened by the uid of that
    // source.
    const { navigation, topologySource, goalUid, isSubscribed } = this.props;
    if (!topologySource) navigationHelper.gotoTestsTab(navigation, goalUid, isSubscribed, true);
    else if (navigation.canGoBack()) this.goBack();
    else navigationHelper.goToSyllabusTopicDetailsScreen(navigation, topologySource.uid, true);
  }
}

/**
 * The name matches this screen's key in routes.ts, whose load imports this default export.
 */
export default connectScreen(
  'PracticeSessionDeeplinkRedirectionScreen',
  mapState,
  actions,
  PracticeSessionDeeplinkRedirectionScreen,
);
