import {
  EVENT_VANTOR_QUESTION_REPORTED,
  EVENT_VANTOR_VIDEO_PLAYED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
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
import {
  getZelraTestSolutionFeedbackOptions,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra/records';
import type { RootState } from '@kovani/app/store/store';
import type { FeedbackState } from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { showSavedToast } from '@kovani/app/ui-components/composite/question/saving';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import {
  QuestionReportSheet,
  questionReport,
  SOLUTION_PROMPT,
} from '@kovani/app/ui-components/composite/TestQuestion/QuestionReportSheet';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { languagesOf, pickLanguage } from '@kovani/app/utils/pickLanguage';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { fetchContestEndedSolution } from '../requests';
import { ContestSolutionCard } from './ContestSolutionCard';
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
  getZelraTestSolutionFeedbackOptions,
  submitSubscriptionFeedback,
};

function mapState(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  return {
    currentGoal,
    isZelraUser: selectHasRunningPlan(state, currentGoal?.uid ?? ''),
    languageData: selectContestLanguageData(state),
    reportForm: state.zelra.zelraTestSolutionFeedbackData,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState, ContestSolutions {
  /** The learner's choices on this screen, by question. */
  readonly questionLanguage: Readonly<Partial<Record<string, number>>>;
  readonly reported?: ContestSolution;
  readonly selectedQuestion?: ContestSolution;
}

/** Every question of a contest with the learner's result, the correct answer and the video solution. */
class ContestSolutionScreen extends BaseScreen<Props, State> {
  override state: State = { questions: [], availableLanguages: [], questionLanguage: {} };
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

  readonly #load = () =>
    this.load(this.#fetchSolutions(), (solutions) => {
      this.setState(solutions);
      this.props.getZelraTestSolutionFeedbackOptions();
    });

  #getCorrectSelectedLanguage({ uid, content }: ContestSolution) {
    return this.state.questionLanguage[uid] ?? pickLanguage(content, this.state.selectedLanguage);
  }

  readonly #toggleSaved = (question: ContestSolution) => {
    const { uid, content } = question;
    if (this.#saving.has(uid)) return;
    this.#saving.add(uid);
    const isSaved = !question.isSaved;
    const saved = {
      uid,
      entityType: ENTITY_TYPE_QUESTION,
      title: contentIn(content, this.#getCorrectSelectedLanguage(question)),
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

  readonly #gotToVideoSolutionScreen = (question: ContestSolution) => {
    const { navigation, currentGoal } = this.props;
    const { contestUid, segmentEventData } = this.#params;
    vantorAnalytics.sendSegmentEvent(
      { ...segmentEventData, questionUid: question.uid },
      EVENT_VANTOR_VIDEO_PLAYED,
    );
    navigationHelper.goToDoubtSolutionVideo(
      navigation,
      linkIn(question.video, this.#getCorrectSelectedLanguage(question)),
      '',
      currentGoal?.uid,
      true,
      () =>
        navigationHelper.gotToContestSolutionFeedBackScreen(
          navigation,
          contestUid,
          question.uid,
          segmentEventData,
        ),
    );
  };

  readonly #openLanguageBs = (selectedQuestion: ContestSolution) => this.setState({ selectedQuestion });

  readonly #onReportQuestionClicked = (reported: ContestSolution) => {
    if (this.props.reportForm?.choices.length) return this.setState({ reported });
    this.whenResolved(this.props.getZelraTestSolutionFeedbackOptions(), (response) => {
      if (response) this.setState({ reported });
    });
  };

  #report(form: FeedbackForm, questionUid: string, feedback: FeedbackState) {
    const selectedOptions = feedback.selectedOptions.filter(({ value }) => value === 1);
    const questionReportReason = selectedOptions.map(({ name }) => name).join();
    vantorAnalytics.sendSegmentEvent(
      { ...this.#params.segmentEventData, questionUid, questionReportReason },
      EVENT_VANTOR_QUESTION_REPORTED,
    );
    return this.props.submitSubscriptionFeedback(questionReport(form, questionUid, feedback), form.uid);
  }

  #renderCard(question: ContestSolution) {
    const hasLanguages = languagesOf(question.content, this.state.availableLanguages).length > 1;
    return (
      <ContestSolutionCard
        question={question}
        selectedLanguage={this.#getCorrectSelectedLanguage(question)}
        onPlayVideo={this.#gotToVideoSolutionScreen}
        onReport={this.#onReportQuestionClicked}
        onChangeLanguage={hasLanguages ? this.#openLanguageBs : undefined}
        onToggleSaved={this.props.isZelraUser ? this.#toggleSaved : undefined}
      />
    );
  }

  protected override renderScreen() {
    const { reportForm } = this.props;
    const { questions, availableLanguages, questionLanguage, reported, selectedQuestion } = this.state;
    if (this.status === 'loading') return this.getLoader();
    if (this.status === 'failed') return this.getFailureView(this.#load);
    return (
      <ScreenWrapper>
        <PaginatedList
          rows={questions}
          extraData={questionLanguage}
          renderItem={(question) => this.#renderCard(question)}
          initialNumToRender={2}
          windowSize={7}
          renderEmpty
          emptyMsg="Solutions will be available soon"
        />
        {reported && reportForm && (
          <QuestionReportSheet
            data={reportForm}
            prompt={SOLUTION_PROMPT}
            product="Vantor"
            onSubmit={(feedback) => this.#report(reportForm, reported.uid, feedback)}
            onClose={() => this.setState({ reported: undefined })}
          />
        )}
        {selectedQuestion && (
          <LanguageChooserBottomSheet
            title="Change language"
            data={languagesOf(selectedQuestion.content, availableLanguages)}
            initialLanguage={this.#getCorrectSelectedLanguage(selectedQuestion)}
            onLanguageClick={({ code }) =>
              this.setState({
                questionLanguage: { ...questionLanguage, [selectedQuestion.uid]: code },
                selectedQuestion: undefined,
              })
            }
            onClose={() => this.setState({ selectedQuestion: undefined })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ContestSolutionScreen', mapState, actions, ContestSolutionScreen);
