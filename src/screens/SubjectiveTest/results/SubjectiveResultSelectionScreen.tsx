/*
 * Puts an attempt picker above an evaluation notice, and sends the learner on to the results of
 * the attempt they pick. Mounting starts a fetch of the test, and the component then renders from
 * the quiz that mapState selects out of the store under the same quizId. One slug, when combined
 * with the live flag, skips the fetch altogether and shows a fixed notice built from the route
 * params alone.
 */
import { TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { actionFetchTestDetails, selectPaperTest } from '@kovani/app/store/slices/subjectiveTest';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1 } from '@kovani/app/ui-components/primitives/texts';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { readFlag, readOptionalText, readText } from '@kovani/platform/read';
import { EvaluationNotice } from '../dialogs';
import { AttemptHeading } from './AttemptHeading';

const readParams = paramsReader('SubjectiveResultSelectionScreen', {
  quizId: readText,
  sessionId: readOptionalText,
  slug: readText,
  isLive: readFlag,
  quizName: readText,
});

const actions = { actionFetchTestDetails };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  quiz: selectPaperTest(state, readParams(navigation).quizId),
});

const TEST_IDS = {
  control: 'sub_test_answer_evaluation_attempt_dropdown',
  item: 'sub_test_answer_evaluation_attempt_bs_item_',
};

/** Shown while an attempt waits for its evaluation; leads to the results of the others. */
class SubjectiveResultSelectionScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Must stay above #isStatic: class fields are initialised in order, and the next one reads it.
   */
  readonly #params = readParams(this.props.navigation);
  /**
   * Both conditions are needed: the slug without the live flag still takes the normal path with a
   * fetch.
   */
  readonly #isStatic = this.#params.slug === 'feature_test_v2' && this.#params.isLive;

  protected override onScreenMount() {
    if (!this.#isStatic) this.#load();
  }

  /**
   * An arrow field, so that it keeps its this when renderScreen hands it to the failure view.
   */
  readonly #load = () => this.load(() => this.props.actionFetchTestDetails(this.#params.quizId));

  readonly #openResults = (sessionUid: string) =>
    openRoute(this.props.navigation, 'SubjectiveResultScreen', {
      replace: true,
      quizId: this.#params.quizId,
      sessionId: sessionUid,
      lastPrimarySourceSection: TestResultsLPSS.TestResults,
    });

  protected override renderScreen() {
    const { quiz } = this.props;
    // Comes before the status and quiz checks because no fetch was started here; a missing quiz
    // would otherwise end in the failure view.
    if (this.#isStatic) {
      return (
        <ScreenWrapper>
          <H1
            isPageTitle
            text={this.#params.quizName}
            numberOfLines={1}
            style={{ marginHorizontal: T.SPACING_SMALL }}
          />
          <Notice
            picture="test"
            title="Test is in progress"
            subTitle="Report card will be accessible after live test is completed"
          />
        </ScreenWrapper>
      );
    }
    // Checked before the quiz, so that a first fetch still under way shows the loader and not a
    // failure.
    if (this.status === 'loading') return this.getLoader();
    if (!quiz) return this.getFailureView(this.#load);
    // The heading prefers the attempt named in the route and falls back to the latest session of
    // the quiz.
    return (
      <ScreenWrapper>
        <AttemptHeading
          quiz={quiz}
          sessionUid={this.#params.sessionId ?? quiz.latestSession?.uid}
          onChoose={this.#openResults}
          testIds={TEST_IDS}
        />
        <EvaluationNotice />
      </ScreenWrapper>
    );
  }
}

export default connectScreen(
  'SubjectiveResultSelectionScreen',
  mapState,
  actions,
  SubjectiveResultSelectionScreen,
);
