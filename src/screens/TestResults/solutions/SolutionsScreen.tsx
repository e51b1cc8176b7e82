/*
 * Shows the solutions screen of a test, with filters by kind of answer, section and topic when
 * there is an attempt. The route's parameters hold the filters and the store holds a list for
 * them, so choosing a filter starts a request and then changes the route, which makes the state
 * mapping select the other list. Loading runs in one of two orders, depending on whether the
 * attempt's uid is already known. The rendered list gets the props along with callbacks for paging
 * and saving.
 */
import { EVENT_TEST_VIEW_SOLUTIONS, testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { showSavedToast } from '@kovani/app/components/questions/SaveIcon';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import {
  type FilterKind,
  filterChoices,
  NO_FILTERS,
  type SolutionFilters,
} from '@kovani/app/models/quiz/solutionFilters';
import { planGoalOf } from '@kovani/app/models/quiz/testAccess';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchSessionDetails,
  getQuizFilters,
  loadQuiz,
  selectQuizFilters,
  selectSessionDetails,
} from '@kovani/app/store/slices/quiz';
import { newTestResults } from '@kovani/app/store/slices/quiz/lists';
import { changeSavedContent, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { FilterChip, FilterChipRow } from '@kovani/app/ui-components/controls/FilterChip';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { readNumber, readText } from '@kovani/platform/read';
import { selectAttempt, sessionOf } from '../attemptData';
import { SolutionList } from './SolutionList';

const SCREEN = 'NewQuizResults';
const TEST_IDS = {
  SOLUTION: 'test_solution_all_solutions_dropdown',
  SECTION: 'test_solution_all_sections_dropdown',
  TOPIC: 'test_solution_all_topics_dropdown',
};

/** The filters are route parameters, so that `mapState` can select their list. */
const readFilters = screenParamsReader({
  attemptType: readNumber,
  sectionUid: readText,
  topicUid: readText,
});

const actions = {
  loadQuiz,
  // The solutions show without the details.
  completeQuiz: (quizId: string) => quietly(loadQuiz(quizId)),
  getQuizFilters,
  fetchSessionDetails,
  changeSavedContent,
  handleEvent,
  fetchTestResults: newTestResults.refresh,
  loadMoreQuestions: newTestResults.loadMore,
};

/**
 * The attempt and the filters together pick the list, so a change of route parameters is enough to
 * switch lists. The test itself is split off to keep it out of that key.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quiz, ...attempt } = selectAttempt(state, navigation);
  const filters = readFilters(navigation);
  return {
    ...attempt,
    quiz,
    filters,
    list: newTestResults.select(state, { ...attempt, ...filters }),
    entries: selectQuizFilters(state, attempt.sessionUid),
    session: selectSessionDetails(state, attempt.sessionUid),
    user: selectUser(state),
    currentGoal: selectPageGoal(state, navigation),
  };
}

interface State extends BaseScreenState {
  /**
   * The filter whose sheet is open; undefined means that none is.
   */
  readonly bottomSheetType?: FilterKind;
}

/** Every question of an attempt with its solution; without an attempt, the test's solutions alone. */
class SolutionsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  /**
   * Uids of questions whose save request is under way. It is kept out of the state because nothing
   * drawn depends on it.
   */
  readonly #saving = new Set<string>();

  protected override onScreenMount() {
    this.#load();
  }

  /** The quiz's details come first only if they have to name the attempt. */
  readonly #load = () => {
    const { navigation, quizId, quiz: stored, sessionUid } = this.props;
    const { loadQuiz, completeQuiz } = this.props;
    // With a known attempt the solutions don't wait for the test's details, and those are fetched
    // by the quiet action, so that their failure can't take the solutions off the screen.
    if (sessionUid) this.#loadSolutions(sessionUid);
    const details = sessionUid ? completeQuiz : loadQuiz;
    this.load(
      () => (stored ? Promise.resolve(stored) : details(quizId)),
      (quiz) => {
        // Also sent when the test was in the store already, since the stored one goes through the
        // same callback.
        testAnalytics.sendQuizEvent(EVENT_TEST_VIEW_SOLUTIONS, quiz);
        // The uid is worked out from the loaded test, because the props read above had none. It
        // may still be empty: the solutions are then requested without an attempt.
        if (!sessionUid) this.#loadSolutions(sessionOf(navigation, quiz));
      },
    );
  };

  #loadSolutions(sessionUid: string) {
    const { quizId, filters } = this.props;
    this.props.fetchTestResults({ quizId, sessionUid, ...filters });
    this.#loadSession(sessionUid);
  }

  #loadSession(sessionUid: string) {
    // Filter entries and session details belong to an attempt, so there is nothing to ask for
    // without one.
    if (!sessionUid) return;
    this.props.getQuizFilters(sessionUid);
    // Details already in the store aren't fetched again, while the filter entries are requested on
    // every call.
    if (!this.props.session) this.props.fetchSessionDetails(sessionUid);
  }

  #onFilterOptionSelection(filters: SolutionFilters) {
    const { navigation, quizId, sessionUid } = this.props;
    // Compares by reference: only the very object held in the props counts as no change. Equal
    // values in a new object would fetch again.
    if (filters === this.props.filters) return;
    // The new filters are passed by hand because the props still hold the old ones. The request
    // goes out before the route changes, so it is already under way when the screen turns to the
    // new list.
    this.props.fetchTestResults({ quizId, sessionUid, ...filters });
    navigation.setParams({ ...filters });
  }

  /** Also retries a failed first page, and with it the filters and languages that may have failed too. */
  #loadMore() {
    const { quizId, sessionUid, filters, list } = this.props;
    this.props.loadMoreQuestions({ quizId, sessionUid, ...filters });
    if (list.pageCount === 0) this.#loadSession(sessionUid);
  }

  readonly #save = async ({ uid, content, isSaved: wasSaved }: QuizQuestion, language: number) => {
    // A second tap during the request is dropped, so two opposite changes for one question can't
    // overtake each other. Other questions can be saved meanwhile.
    if (this.#saving.has(uid)) return;
    this.#saving.add(uid);
    const saved = { uid, entityType: ENTITY_TYPE_QUESTION, title: textIn(content, language) };
    // Sends the opposite of the state at the tap: a saved question is sent as false, and the toast
    // after a successful response speaks of that same change.
    const response = await this.props.changeSavedContent(saved, !wasSaved, this.props.currentGoal ?? null);
    this.#saving.delete(uid);
    if (response) showSavedToast(!wasSaved);
  };

  protected override renderScreen() {
    const { quiz, quizId, sessionUid, filters, entries = [], user, currentGoal } = this.props;
    const { bottomSheetType: open } = this.state;
    // Either the test or an attempt is enough to draw the screen. The failure view and its retry
    // thus appear only when both are absent.
    if (!quiz && !sessionUid)
      return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    // Sections and topics come from the fetched entries, so until those arrive there is one chip.
    const kinds: readonly FilterKind[] = entries.length > 0 ? ['SOLUTION', 'SECTION', 'TOPIC'] : ['SOLUTION'];
    // Saving needs both a programme of the test type and a plan for the test's goal. While the
    // test is unknown it is off.
    const canSave =
      quiz?.collection.programme.programme_type === T.TEST && goalAccess(user, planGoalOf(quiz)).hasPlan;
    // The list's key joins the attempt, or else the test, with the filters: attempt "s1", section
    // "a", no topic and type 2 give "s1_a__2". The sheet's title is made from the unfiltered
    // choice, so "All Sections" would become "Filter sections".
    return (
      <ScreenWrapper>
        {sessionUid ? (
          <FilterChipRow>
            {kinds.map((kind) => {
              // The first choice is the unfiltered one. The chip is marked as selected when some
              // other choice is in force, and its label is the title of the chosen one.
              const choices = filterChoices(kind, filters, entries);
              const label = choices.find(({ isChosen }) => isChosen)?.title ?? '';
              return (
                <FilterChip
                  key={kind}
                  isDropdown
                  label={label}
                  isSelected={!choices[0]?.isChosen}
                  testId={TEST_IDS[kind]}
                  onPress={() => this.setState({ bottomSheetType: kind })}
                />
              );
            })}
          </FilterChipRow>
        ) : null}
        <SolutionList
          {...this.props}
          listKey={[sessionUid || quizId, filters.sectionUid, filters.topicUid, filters.attemptType].join(
            '_',
          )}
          attemptType={filters.attemptType}
          isDummyAttempt={!sessionUid}
          goalUid={currentGoal?.uid}
          eventRedirection={this.handleEvent}
          onSave={canSave ? this.#save : undefined}
          onEndReached={() => this.#loadMore()}
        />
        {open && (
          <ChoiceSheet
            title={`Filter ${filterChoices(open, NO_FILTERS, entries)[0]?.title.replace('All ', '').toLowerCase()}`}
            choices={filterChoices(open, filters, entries)}
            onChoose={(choice) => this.#onFilterOptionSelection(choice.filters)}
            onClose={() => this.setState({ bottomSheetType: undefined })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, mapState, actions, SolutionsScreen);
