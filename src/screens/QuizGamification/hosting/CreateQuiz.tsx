import { LIVE_QUIZ_CREATED, quizAnalytics } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { goalEventData, sendQuizMarketingEvent } from '@kovani/app/analytics/liveQuizEvents';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizGradientBackground } from '@kovani/app/components/liveQuiz/QuizGradientBackground';
import { hostTypeOf } from '@kovani/app/components/liveQuiz/quizEntry';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  confirmCreateQuiz,
  createLiveQuiz,
  fetchQuizConfig,
  type NewQuiz,
  type QuizConfig,
  selectQuizConfig,
} from '@kovani/app/store/slices/liveQuiz';
import { readNamed } from '@kovani/app/store/slices/liveQuiz/lists';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { DashedLink } from '@kovani/app/ui-components/composite/DashedLink';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readRecords, readText } from '@kovani/platform/read';
import { Footer, GROWS, QUIZ_BLUE } from '../BluePage';
import { CreateQuizField, QuizOptionBottomSheet } from './formParts';
import { neededChange, topicLine } from './hostingRules';

const readAllNamed = (value: unknown) => readRecords(value).map(readNamed);
const readParams = paramsReader('CreateQuiz', {
  goalId: required(readText),
  subject: readNamed,
  topics: readAllNamed,
  concepts: readAllNamed,
});

const NEW_QUESTIONS = 'If you change this, the quiz gets new questions instead of those you previewed.';

const actions = { fetchQuizConfig, createLiveQuiz, confirmCreateQuiz };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  goal: selectPageGoal(state, navigation),
  quizConfig: selectQuizConfig(state),
});

interface State extends BaseScreenState {
  readonly title: string;
  /** Both default to the first choice. */
  readonly questions?: number;
  readonly seconds?: number;
  readonly sheet?: 'questions' | 'seconds';
  readonly isBusy?: boolean;
}

class CreateQuiz extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { title: '' };
  readonly #params = readParams(this.props.navigation);
  readonly #subTopicNames = this.#params.topics.map(({ name }) => name);
  readonly #topicLine = topicLine(this.#params.subject.name, this.#subTopicNames);
  /** The unpublished quiz on the server, and the form that it was made from. */
  #pending?: { readonly uid: string; readonly form: NewQuiz };
  /** The questions of this pending quiz have been seen, and perhaps replaced. */
  #previewedUid?: string;

  protected override onScreenMount() {
    if (!this.props.quizConfig) this.#loadConfig();
  }

  readonly #loadConfig = () => this.load(() => this.props.fetchQuizConfig());

  get #form(): NewQuiz {
    const { goalId, subject, topics, concepts } = this.#params;
    const { quizConfig } = this.props;
    const { title, questions, seconds } = this.state;
    return {
      title,
      goal_uid: goalId,
      concept_uids: concepts.map(({ uid }) => uid),
      sub_topic_uids: topics.map(({ uid }) => uid),
      no_of_questions: questions ?? quizConfig?.questionCounts[0] ?? 0,
      question_duration: seconds ?? quizConfig?.questionTimes[0] ?? 0,
      topic_uid: subject.uid,
    };
  }

  /** Makes the pending quiz match the form, then goes on with its uid. One request runs at a time. */
  #withPendingQuiz(goOn?: (quizUid: string, form: NewQuiz) => void) {
    const [form, pending] = [this.#form, this.#pending];
    if (form.title === '' || this.state.isBusy) return;
    const change = neededChange(form, pending?.form);
    if (pending && change === 'none') return goOn?.(pending.uid, form);
    const body = pending && change === 'retitle' ? { quiz_uid: pending.uid, title: form.title } : form;
    this.#send(this.props.createLiveQuiz(body), ({ uid }) => {
      this.#pending = { uid, form };
      goOn?.(uid, form);
    });
  }

  #send<Data>(request: Promise<{ readonly data: Data } | undefined>, onSuccess: (data: Data) => void) {
    this.setState({ isBusy: true });
    this.whenResolved(request, (response) => {
      this.setState({ isBusy: false });
      if (response) onSuccess(response.data);
    });
  }

  readonly #preview = (quizUid: string, form: NewQuiz) => {
    const { navigation } = this.props;
    this.#previewedUid = quizUid;
    navigationHelper.gotoPreviewQuesScreen(navigation, form, { quiz_uid: quizUid }, this.#params.subject);
  };

  readonly #publish = (pendingUid: string, form: NewQuiz) =>
    this.#send(this.props.confirmCreateQuiz(pendingUid), ({ quizUid, code }) => {
      const { navigation, user, goal } = this.props;
      this.#pending = undefined;
      sendQuizMarketingEvent('Create Live Quiz', goal, user);
      navigationHelper.openQuizLobby(navigation, {
        quizUid,
        quizId: code,
        userType: hostTypeOf(user),
        quizTitle: form.title,
        quizTopic: this.#topicLine,
      });
      quizAnalytics.sendEvent(LIVE_QUIZ_CREATED, {
        ...goalEventData(goal),
        quizUid: pendingUid,
        isEducator: user?.isEducator ?? false,
        createQuizInfo: {
          topic: this.#params.subject.name,
          subtopic: this.#subTopicNames,
          numberOfQuestions: form.no_of_questions,
        },
      });
    });

  #renderSheet({ questionCounts, questionTimes }: QuizConfig) {
    const { sheet } = this.state;
    if (!sheet) return null;
    const { no_of_questions, question_duration } = this.#form;
    const choices =
      sheet === 'questions'
        ? { title: '🔢 Pick number of questions', items: questionCounts, selected: no_of_questions }
        : {
            title: '🕒 Pick time per question',
            items: questionTimes,
            selected: question_duration,
            unit: 's',
          };
    return (
      <QuizOptionBottomSheet
        {...choices}
        note={this.#pending && this.#pending.uid === this.#previewedUid ? NEW_QUESTIONS : undefined}
        handleBSClose={() => this.setState({ sheet: undefined })}
        onSavePressed={(value) =>
          this.setState(
            (state) => ({ ...state, [sheet]: value, sheet: undefined }),
            () => this.#withPendingQuiz(),
          )
        }
      />
    );
  }

  protected override renderScreen() {
    const { quizConfig, user, theme } = this.props;
    if (!quizConfig)
      return this.status === 'failed' ? this.getFailureView(this.#loadConfig) : this.getLoader();
    const { title, no_of_questions, question_duration } = this.#form;
    const styles = sheets(theme);
    return (
      <ScreenWrapper statusBarColor={QUIZ_BLUE}>
        <QuizGradientBackground style={styles.band} />
        <KvScrollView keyboardShouldPersistTaps="handled">
          <KvView style={styles.card}>
            <CreateQuizField title="Topic" value={this.#topicLine} />
            <CreateQuizField
              title="Title"
              value={title}
              placeholder="Give a title for this quiz"
              handleTitleChange={(text) => this.setState({ title: text })}
            />
            <KvView style={styles.row}>
              <CreateQuizField
                title="Questions"
                value={String(no_of_questions)}
                onPress={() => this.setState({ sheet: 'questions' })}
              />
              <CreateQuizField
                title="Time per ques."
                value={`${question_duration} secs`}
                onPress={() => this.setState({ sheet: 'seconds' })}
              />
            </KvView>
          </KvView>
          {user?.isEducator && (
            <DashedLink
              text="Preview questions"
              color={title ? theme.colors.blue : theme.colors.textSecondary}
              disabled={!title}
              onPress={() => this.#withPendingQuiz(this.#preview)}
            />
          )}
        </KvScrollView>
        <Footer>
          <QuizButton
            label="Create quiz"
            disabled={!title}
            busy={this.state.isBusy}
            style={GROWS}
            onPress={() => this.#withPendingQuiz(this.#publish)}
          />
        </Footer>
        {this.#renderSheet(quizConfig)}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  band: { bottom: 'auto', height: T.SPACING_XXXXLARGE },
  card: {
    gap: T.SPACING_MEDIUM,
    margin: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  row: { flexDirection: 'row', gap: T.SPACING_MEDIUM },
}));

export default connectScreen('CreateQuiz', mapState, actions, CreateQuiz);
