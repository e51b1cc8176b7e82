/*
 * Shows the questions of one attempt, filtered by attempt type and loaded page by page. `mapState`
 * takes the attempt and the filter from the route, so a tap on a tab sets a route parameter and
 * the matching list comes back from the store. If the attempt is known on mount, its questions and
 * the quiz are requested together; if not, the quiz has to arrive first to supply the latest
 * attempt.
 */
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { popScreens } from '@kovani/app/screen-frame/popScreens';
import { loadQuiz, selectReport } from '@kovani/app/store/slices/quiz';
import { testResults } from '@kovani/app/store/slices/quiz/lists';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readFlag, readNumber } from '@kovani/platform/read';
import { selectAttempt, sessionOf } from '../attemptData';
import { NoAttempts } from '../notices';
import { AnsweredQuestions, INCORRECT } from './AnsweredQuestions';

const readParams = paramsReader('QuizResults', { comingAfterQuiz: readFlag });
const readFilter = screenParamsReader({ attemptType: (value: unknown) => readNumber(value, INCORRECT) });
const actions = {
  loadQuiz,
  // The questions show without the details.
  completeQuiz: (quizId: string) => quietly(loadQuiz(quizId)),
  fetchPaginatedResults: testResults.refresh,
  loadMore: testResults.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const attempt = selectAttempt(state, navigation);
  const { attemptType } = readFilter(navigation);
  return {
    ...attempt,
    attemptType,
    list: testResults.select(state, attempt.sessionUid, '', attemptType),
    counts: selectReport(state, attempt.sessionUid),
  };
}

/** The solutions of an attempt with the older report. */
class QuizResultsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.#load();
  }

  /** The quiz's details come first only if they have to name the attempt. */
  readonly #load = () => {
    const { navigation, quizId, sessionUid, attemptType, loadQuiz, completeQuiz } = this.props;
    // An empty uid makes no request, so the call below needs no check of its own.
    const loadQuestions = (uid: string) => uid && this.props.fetchPaginatedResults(uid, '', attemptType);
    loadQuestions(sessionUid);
    this.load(
      () => (sessionUid ? completeQuiz(quizId) : loadQuiz(quizId)),
      (quiz) => {
        navigation.setParams({ title: quiz.title });
        // With a known attempt the questions were requested above, and asking again would repeat
        // that.
        if (!sessionUid) loadQuestions(sessionOf(navigation, quiz));
      },
    );
  };

  protected override goBack() {
    const { navigation } = this.props;
    // `popScreens` is tried only after a quiz; if it answers false, the ordinary step back is
    // taken instead.
    if (!readParams(navigation).comingAfterQuiz || !popScreens(navigation, 3)) super.goBack();
  }

  protected override renderScreen() {
    const { navigation, quiz, sessionUid, attemptType } = this.props;
    // With an attempt the questions show whatever the status, so a failed load of the quiz doesn't
    // hide them. Without one, `NoAttempts` waits for 'loaded', because a quiz already in the store
    // may not know of a newer attempt.
    if (!sessionUid) {
      if (this.status === 'failed') return this.getFailureView(this.#load);
      return quiz && this.status === 'loaded' ? <NoAttempts /> : this.getLoader();
    }
    return (
      <ScreenWrapper>
        <AnsweredQuestions
          {...this.props}
          listKey={`${sessionUid}__${attemptType}`}
          emptyMsg="No solutions found... Try later"
          onEndReached={() => this.props.loadMore(sessionUid, '', attemptType)}
          onAttemptType={(chosen) => {
            // Uses `chosen`, as `attemptType` still holds the previous filter until the route has
            // changed.
            this.props.fetchPaginatedResults(sessionUid, '', chosen);
            navigation.setParams({ attemptType: chosen });
          }}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('QuizResults', mapState, actions, QuizResultsScreen);
