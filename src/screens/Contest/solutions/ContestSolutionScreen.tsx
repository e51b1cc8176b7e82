import {
  EVENT_VANTOR_QUESTION_REPORTED,
  EVENT_VANTOR_VIDEO_PLAYED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { showSavedToast } from '@kovani/app/components/questions/saving';
import { contentIn } from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectContestLanguageData } from '@kovani/app/store/slices/contest';
import { selectHasRunningPlan } from '@kovani/app/store/slices/contestLearner';
import { getQuizSolutions, getUserAnswers } from '@kovani/app/store/slices/liveQuiz';
import { changeSavedContent, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { fetchContestEndedSolution } from '../requests';
import { ContestSolutionList } from './ContestSolutionList';
import { type ContestSolution, type ContestSolutions, linkIn, withAnswers } from './solutionRecords';

/** `contestUid` names the live quiz of a contest that was just played, else the past contest. */
const readParams = paramsReader({
  contestUid: required(readText),
  isLive: readFlag,
  segmentEventData: readRecord,
});

const actions = {
  changeSavedContent,
  fetchContestEndedSolution,
  getQuizSolutions,
  getUserAnswers,
};

function mapState(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  return {
    currentGoal,
    isZelraUser: selectHasRunningPlan(state, currentGoal?.uid ?? ''),
    languageData: selectContestLanguageData(state),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

type State = BaseScreenState & ContestSolutions;

/** Every question of a contest with the learner's result, the correct answer and the video solution. */
class ContestSolutionScreen extends BaseScreen<Props, State> {
  override state: State = { questions: [], availableLanguages: [] };
  readonly #params = readParams(this.props.navigation);
  readonly #saving = new Set<string>();

  protected override onScreenMount() {
    this.#load();
  }

  async #fetchSolutions(): Promise<ContestSolutions | undefined> {
    const { contestUid, isLive } = this.#params;
    if (!isLive) return (await this.props.fetchContestEndedSolution(contestUid))?.data;
    const [solutions, answers] = await Promise.all([
      this.props.getQuizSolutions(contestUid),
      this.props.getUserAnswers(contestUid),
    ]);
    return (
      solutions &&
      answers && {
        availableLanguages: [],
        ...this.props.languageData,
        questions: withAnswers(solutions.data, answers.data),
      }
    );
  }

  readonly #load = () => this.load(this.#fetchSolutions(), (solutions) => this.setState(solutions));

  readonly #toggleSaved = (question: ContestSolution, language: number) => {
    const { uid, content } = question;
    if (this.#saving.has(uid)) return;
    this.#saving.add(uid);
    const isSaved = !question.isSaved;
    const saved = {
      uid,
      entityType: ENTITY_TYPE_QUESTION,
      title: contentIn(content, language),
    };
    this.whenResolved(this.props.changeSavedContent(saved, isSaved, this.props.currentGoal), (response) => {
      this.#saving.delete(uid);
      if (!response) return;
      showSavedToast(isSaved);
      this.setState(({ questions }) => ({
        questions: questions.map((each) => (each.uid === uid ? { ...each, isSaved } : each)),
      }));
    });
  };

  readonly #gotToVideoSolutionScreen = (question: ContestSolution, language: number) => {
    const { navigation, currentGoal } = this.props;
    const { contestUid, segmentEventData } = this.#params;
    vantorAnalytics.sendSegmentEvent(
      { ...segmentEventData, questionUid: question.uid },
      EVENT_VANTOR_VIDEO_PLAYED,
    );
    navigationHelper.goToDoubtSolutionVideo(navigation, linkIn(question.video, language), {
      goalId: currentGoal?.uid,
      isContest: true,
      onBackPress: () =>
        navigationHelper.gotToContestSolutionFeedBackScreen(
          navigation,
          contestUid,
          question.uid,
          segmentEventData,
        ),
    });
  };

  readonly #sendReportEvent = (questionUid: string, reasons: readonly string[]) =>
    vantorAnalytics.sendSegmentEvent(
      { ...this.#params.segmentEventData, questionUid, questionReportReason: reasons.join() },
      EVENT_VANTOR_QUESTION_REPORTED,
    );

  protected override renderScreen() {
    if (this.status === 'loading') return this.getLoader();
    if (this.status === 'failed') return this.getFailureView(this.#load);
    return (
      <ScreenWrapper>
        <ContestSolutionList
          solutions={this.state}
          onPlayVideo={this.#gotToVideoSolutionScreen}
          onToggleSaved={this.props.isZelraUser ? this.#toggleSaved : undefined}
          onReport={this.#sendReportEvent}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ContestSolutionScreen', mapState, actions, ContestSolutionScreen);
