/*
 * Lists the attempts at a quiz, oldest first, each with its date and a button that leads to its
 * result. The quiz is loaded on mount. Some attempts open at once, while for others the report is
 * fetched first, because the response decides between the results and the wait screen. The state
 * remembers which report is on its way, and that blocks further taps until it has arrived.
 */
import type { PreviousSession } from '@kovani/app/models/quiz/Quiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchTestAnalyticsReport, loadOrKeepQuiz } from '@kovani/app/store/slices/quiz';
import type { RootState } from '@kovani/app/store/store';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { oldestFirst } from './AttemptsSheet';
import { selectAttempt } from './attemptData';
import { NoAttempts } from './notices';

const actions = { loadOrKeepQuiz, fetchTestAnalyticsReport };
/**
 * The id of the quiz has to be available before the quiz itself, since the request on mount is
 * made with it.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => selectAttempt(state, navigation);

interface State extends BaseScreenState {
  /** The attempt whose report is on its way. */
  readonly openingUid?: string;
}

class TestAttemptsListScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * An arrow function, so the failure view can take it as its retry handler as it stands.
   */
  readonly #load = () => this.load(() => this.props.loadOrKeepQuiz(this.props.quizId));

  #open({ uid, quiz_uid, is_es_analytics }: PreviousSession) {
    const { navigation } = this.props;
    // One report at a time: a second tap, on this row or another, is ignored until the first
    // request has resolved.
    if (this.state.openingUid) return;
    // No fetch is needed here, so openingUid stays unset and the button shows no loader.
    if (is_es_analytics) return void navigationHelper.gotoNewTestResultsScreen(navigation, quiz_uid, uid);
    this.setState({ openingUid: uid });
    this.whenResolved(this.props.fetchTestAnalyticsReport(uid), (response) => {
      // Cleared before the response is looked at, so a failed fetch also frees the buttons and the
      // attempt can be tried again.
      this.setState({ openingUid: undefined });
      if (!response) return;
      // The wait screen is given the quiz alone, without the attempt.
      if (response.data.isWithheld) navigationHelper.goToWaitScreen(navigation, quiz_uid);
      else navigationHelper.gotoTestResultsScreen(navigation, quiz_uid, uid);
    });
  }

  protected override renderScreen() {
    const { quiz, theme } = this.props;
    const styles = sheets(theme);
    // Failure has to be tested first: with no quiz in the store, the next line would keep showing
    // the loader after a failed request.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (!quiz || this.status === 'loading') return this.getLoader();
    // Reached only once the quiz is there, so an empty list means that there are no attempts, not
    // that they are still loading.
    if (quiz.previousSessions.length === 0) return <NoAttempts />;
    return (
      <ScreenWrapper>
        <KvScrollView>
          {oldestFirst(quiz).map((session, index) => (
            <KvView key={session.uid} style={styles.row}>
              <KvView>
                <H3 text={`Attempt ${index + 1}`} />
                <Span text={DateTimeUtils.formatDateMonth(session.start_time)} />
              </KvView>
              <Button
                noBorder
                type="hollow"
                size="small"
                label="View result"
                showLoader={session.uid === this.state.openingUid}
                onPress={() => this.#open(session)}
              />
            </KvView>
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: T.SPACING_SMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
}));

export default connectScreen('TestAttemptsList', mapState, actions, TestAttemptsListScreen);
