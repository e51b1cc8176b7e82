/*
 * Asks the learner a goal's questions and sends each answer as soon as an option is tapped. The
 * screen has two modes: onboarding shows the single current question from the store, and editing
 * shows all of them. It starts in the mode that the goal's stored status calls for, and changes to
 * editing once a response brings no further question. Taps are shown at once through the chosen
 * state and are taken back if no response comes.
 */
import { ONBOARDING_STATUS_COMPLETE } from '@kovani/app/models/topology/topologyHelpers';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { TypedSuccessAction } from '@kovani/app/store/requestAction';
import {
  editPreference,
  getAllPreferences,
  savePreference,
  startOnboarding,
} from '@kovani/app/store/slices/tazo';
import { getTopologyNodeSelf, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { type GoalPreference, readPreference } from './goalPreference';
import { PreferenceQuestion } from './PreferenceQuestion';

const readParams = paramsReader('GoalPreferences', { goalId: required(readText) });

const actions = {
  editPreference,
  getAllPreferences,
  reloadGoal: (goalUid: string) => quietly(getTopologyNodeSelf(goalUid)),
  savePreference,
  startOnboarding,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The questions come one after the other; afterwards, all of them can be edited. */
  readonly isOnboarding: boolean;
  /** The options that the learner chose on this page, by question. */
  readonly chosen: Readonly<Record<string, string>>;
}

/** The questions that a goal asks its learners, and their answers. */
class GoalPreferencesScreen extends BaseScreen<Props, State> {
  /**
   * The mode is read from the props once, at construction. A later change of isComplete, for
   * example after reloadGoal, doesn't switch it; that is left to #finishAfterLastQuestion, which
   * also loads the list that the editing mode shows.
   */
  override state: State = { isOnboarding: !this.props.isComplete, chosen: {} };

  readonly #goalUid = readParams(this.props.navigation).goalId;
  /**
   * A field rather than state, because it must change at once: a second tap before the next render
   * would still read the old state and send twice.
   */
  #isSending = false;

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * Also the retry handler of the failure view. It reads the mode at the time of the call, so a
   * retry after the last question loads the full list and doesn't start the onboarding again.
   */
  readonly #load = () => {
    if (!this.state.isOnboarding) this.load(() => this.props.getAllPreferences(this.#goalUid));
    else this.load(() => this.props.startOnboarding(this.#goalUid), this.#finishAfterLastQuestion);
  };

  /** The response to the last answer has no further question. */
  readonly #finishAfterLastQuestion = ({ data: nextQuestion }: TypedSuccessAction<UnknownRecord>) => {
    // A uid means that there is another question, so the onboarding goes on. This check also runs
    // on the response to startOnboarding, so a goal without a first question goes straight to the
    // editing mode.
    if (nextQuestion.uid) return;
    this.setState({ isOnboarding: false });
    this.load(() => this.props.getAllPreferences(this.#goalUid));
  };

  readonly #choose = (questionUid: string, optionUid: string) => {
    // One answer is sent at a time, and taps in between are dropped. This keeps the rollback below
    // correct: no other choice can be added between the copy in before and its restoration.
    if (this.#isSending) return;
    this.#isSending = true;
    // Both values are taken before sending, so the response is handled in the mode in which the
    // answer was given.
    const { isOnboarding, chosen: before } = this.state;
    const send = isOnboarding ? this.props.savePreference : this.props.editPreference;
    // The choice shows before the response arrives. With { q1: 'a' } stored, a tap on 'b' gives {
    // q1: 'b' }, and a missing response brings { q1: 'a' } back.
    this.setState({ chosen: { ...before, [questionUid]: optionUid } });
    this.whenResolved(send(questionUid, optionUid), (response) => {
      // Released before the outcome is examined, so a failed answer can be tapped again.
      this.#isSending = false;
      if (!response) this.setState({ chosen: before });
      else if (isOnboarding) {
        // The goal's page shows how far the learner is.
        this.props.reloadGoal(this.#goalUid);
        this.#finishAfterLastQuestion(response);
      }
    });
  };

  protected override renderScreen() {
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (this.status !== 'loaded') return this.getLoader();
    const { question, questions } = this.props;
    const { isOnboarding } = this.state;
    // The current question is wrapped in an array, so both modes go through the same reading and
    // rendering.
    const shown = readRecords(isOnboarding ? [question] : questions).map(readPreference);
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={PAGE}>
          {shown.map(this.#renderQuestion)}
          {!isOnboarding && questions.length === 0 && (
            <EmptyStateCard
              iconName="info"
              title="No questions"
              subTitle="This goal has nothing to ask you."
            />
          )}
        </KvScrollView>
      </ScreenWrapper>
    );
  }

  readonly #renderQuestion = (question: GoalPreference) => (
    <PreferenceQuestion
      key={question.uid}
      question={question}
      chosenUid={this.state.chosen[question.uid]}
      onChoose={this.#choose}
    />
  );
}

const PAGE = { flexGrow: 1, gap: T.SPACING_MEDIUM, padding: T.SPACING_SMALL };

/**
 * A goal that isn't in the store has no status to compare, so isComplete is false and the screen
 * starts with the onboarding.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const goal = selectTopologyNode(state, readParams(navigation).goalId);
  return {
    user: selectUser(state),
    isComplete: goal?.userOnboardingStatus === ONBOARDING_STATUS_COMPLETE,
    question: state.tazo.currentPreference,
    questions: state.tazo.allPreference,
  };
};

export default connectScreen('GoalPreferences', mapState, actions, GoalPreferencesScreen);
