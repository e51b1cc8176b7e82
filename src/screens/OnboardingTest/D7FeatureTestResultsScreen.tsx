/*
 * Lists the questions of the first-week test with the learner's answers and their solutions. The
 * answers from the store are merged into the questions once, when the screen is created, and the
 * list renders that merged copy. Opening the screen and showing a solution each send an analytics
 * event for the goal in the props.
 */
import {
  EVENT_TEST_VIEW_QUESTION_SOLUTION,
  EVENT_TEST_VIEW_SOLUTIONS,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import { SolutionQuestionCard } from '@kovani/app/components/questions/SolutionQuestionCard';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { pickLanguage } from '@kovani/app/utils/pickLanguage';
import { FlatList } from 'react-native';
import { mapState, sendFirstWeekEvent } from './firstWeek';
import { NoTest } from './NoTest';
import { withAnswer } from './scoring';

/** The first-week test's solutions. */
class D7FeatureTestResultsScreen extends BaseScreen<ConnectedProps<typeof mapState>> {
  protected override readonly offlineView = false;
  /**
   * Stays undefined without a test, which `renderScreen` turns into `NoTest`. Answers that reach
   * the store later don't change this list, because the field isn't computed again.
   */
  readonly #questions = this.props.test?.questions.map((question) =>
    withAnswer(question, this.props.answers ?? {}),
  );

  protected override onScreenMount() {
    sendFirstWeekEvent(EVENT_TEST_VIEW_SOLUTIONS, this.props.goal);
  }

  /**
   * The card reports hiding as well as showing, and just the showing counts as a view.
   */
  readonly #onViewSolution = ({ uid }: QuizQuestion, isShown: boolean) => {
    if (isShown) sendFirstWeekEvent(EVENT_TEST_VIEW_QUESTION_SOLUTION, this.props.goal, { questionUid: uid });
  };

  protected override renderScreen() {
    if (!this.#questions) return <NoTest onBack={this._goBack} />;
    return (
      <ScreenWrapper>
        <FlatList
          data={this.#questions}
          keyExtractor={({ uid }) => uid}
          style={{ backgroundColor: this.props.theme.colors.cardBgV1 }}
          contentContainerStyle={GAPS}
          renderItem={({ item }) => (
            <SolutionQuestionCard
              question={item}
              selectedLanguageId={pickLanguage(item.content, this.props.language)}
              onViewSolutionClick={this.#onViewSolution}
            />
          )}
        />
      </ScreenWrapper>
    );
  }
}

/**
 * Declared below the class that uses it, which works because it is read at render time, when the
 * module has finished loading.
 */
const GAPS = { gap: T.SPACING_TINY };

export default connectScreen('D7FeatureTestResultsScreen', mapState, null, D7FeatureTestResultsScreen);
