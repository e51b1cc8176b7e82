/*
 * Shows an attempt's model solutions, either alone or in tabs beside the learner's uploaded PDF.
 * Loading gathers the PDF address, the section filters and, where the store lacks them, the
 * session and its test. The PDF tab and the screen talk through the event bus: focus publishes the
 * address, the screen compares it with its own and sets the showPdf route param, and blur clears
 * it. The download handler is passed on as a route param too.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { Navigation, ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_HIDE_PDF_DOWNLOAD, EVENT_SHOW_PDF_DOWNLOAD, eventBus } from '@kovani/app/services/eventBus';
import * as paper from '@kovani/app/store/slices/subjectiveTest';
import type { RootState } from '@kovani/app/store/store';
import { LeaderboardTabBar } from '@kovani/app/ui-components/composite/leaderboard/LeaderboardTabBar';
import { TopTabs } from '@kovani/app/ui-components/controls/TopTabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvStyleSheet } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { PdfView } from '@kovani/platform/files/PdfView';
import { readFlag, readText } from '@kovani/platform/read';
import { useEffect, useState } from 'react';
import { type Section, SubjectiveSolutionList } from './SubjectiveSolutionList';

const readParams = paramsReader('SubjectiveTestSolutionScreen', {
  sessionId: required(readText),
  quizId: readText,
  openSolution: readFlag,
  showOnlySolution: readFlag,
  hideMarks: readFlag,
});

interface AnswersProps {
  readonly navigation: Navigation;
  /** Empty if nothing was handed in; undefined if the request failed. */
  readonly url: string | undefined;
  /**
   * Runs the screen's whole load again; used when the address itself could not be fetched.
   */
  readonly onRetry: () => void;
}

function MyAnswers({ navigation, url, onRetry }: AnswersProps) {
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // Registered again whenever the address changes, so that focus publishes the current one. The
  // cleanup removes the old listeners, which would otherwise go on publishing an outdated address.
  useEffect(() => {
    const listeners = [
      navigation.addListener('focus', () => eventBus.publish(EVENT_SHOW_PDF_DOWNLOAD, url ?? '')),
      navigation.addListener('blur', () => eventBus.publish(EVENT_HIDE_PDF_DOWNLOAD)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, [navigation, url]);
  // Must precede the falsy test below, which would treat a failed request as nothing handed in.
  if (url === undefined) return <FailureView onRetry={onRetry} />;
  if (!url) {
    const subTitle =
      'You didn’t upload answers for evaluations. Please submit answers next time for better test analysis';
    return <Notice picture="noResults" title="No answers uploaded" subTitle={subTitle} />;
  }
  // Here the address is known and only the document failed. Setting the status back to loading
  // mounts a new PdfView, which starts over without repeating the screen's requests.
  if (status === 'failed')
    return <FailureView text={CONNECTION_FAILURE} onRetry={() => setStatus('loading')} />;
  // The loader lies over the PdfView instead of replacing it, since the view has to be mounted to
  // load and to report its outcome.
  return (
    <>
      <PdfView url={url} onLoad={() => setStatus('loaded')} onError={() => setStatus('failed')} />
      {status === 'loading' && <ScreenLoader style={KvStyleSheet.absoluteFill} />}
    </>
  );
}

const actions = {
  actionFetchTestDetails: paper.actionFetchTestDetails,
  fetchSessionDetails: paper.fetchSessionDetails,
  getQuizFilters: paper.getQuizFilters,
  getSolutionPdf: paper.getSolutionPdf,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { sessionId, quizId } = readParams(navigation);
  const session = paper.selectPaperSession(state, sessionId);
  // The session's own quizUid is preferred. The || operator also passes over an empty string, so
  // the route's quizId serves both before the session is loaded and when it names no quiz.
  return { session, quiz: paper.selectPaperTest(state, session?.quizUid || quizId) };
}

interface State extends BaseScreenState {
  readonly solutionPdf?: string;
  readonly sections: readonly Section[];
}

/** The model solutions of an attempt, beside the learner's evaluated sheet. */
class SubjectiveTestSolutionScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  /**
   * Sections start as an empty list, so the solution list can read their length without a check.
   */
  override state: State = { sections: [] };
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ onDownloadClick: this.#download });
    this.addSubscriptions(
      eventBus.subscribe(EVENT_SHOW_PDF_DOWNLOAD, (url) => {
        // An empty address is ignored, and so is one that differs from this screen's PDF, because
        // the bus may carry events from elsewhere.
        if (url && url === this.state.solutionPdf) navigation.setParams({ showPdf: true });
      }),
      eventBus.subscribe(EVENT_HIDE_PDF_DOWNLOAD, () => navigation.setParams({ showPdf: false })),
    );
    this.#load();
  }

  /**
   * The three requests run in parallel. A missing filter result becomes an empty list, which
   * merely removes the section filter, while a missing PDF result stays undefined so that
   * MyAnswers can offer a retry.
   */
  readonly #load = () => {
    const { sessionId } = this.#params;
    this.load(
      () =>
        Promise.all([
          this.props.getSolutionPdf(sessionId),
          this.props.getQuizFilters(sessionId),
          this.#fetchTest(),
        ]),
      ([sheet, filters]) => this.setState({ solutionPdf: sheet?.data, sections: filters?.data ?? [] }),
    );
  };

  /** The result screen has usually loaded both. */
  async #fetchTest() {
    const session =
      this.props.session ?? (await this.props.fetchSessionDetails(this.#params.sessionId))?.data;
    if (session && !this.props.quiz)
      await this.loadPart(() => this.props.actionFetchTestDetails(session.quizUid || this.#params.quizId));
  }

  /**
   * Reads the address from the state when called, as the handler is handed out before the load has
   * finished.
   */
  readonly #download = () =>
    navigationHelper.gotToSubjectiveViewPdfScreen(
      null,
      `My answer ${this.#params.sessionId}`,
      this.state.solutionPdf ?? '',
    );

  protected override renderScreen() {
    const { quiz, session, navigation } = this.props;
    if (this.status === 'loading') return this.getLoader();
    // Both are required: the list needs the quiz, and its default language comes from the session.
    if (!quiz || !session) return this.getFailureView(this.#load);
    const { sessionId, showOnlySolution, hideMarks, openSolution } = this.#params;
    const { sections, solutionPdf } = this.state;
    // Used as the only content or as the first tab. Marks are hidden only if both flags are set,
    // so the tabbed form shows them even when hideMarks is true.
    const model = () => (
      <SubjectiveSolutionList
        quiz={quiz}
        sessionUid={sessionId}
        language={session.language}
        sections={sections}
        hideMarks={showOnlySolution && hideMarks}
      />
    );
    // The tab passes its own navigation object, whose focus and blur events tell MyAnswers when
    // its tab is entered or left.
    const answers = (own: Navigation) => (
      <MyAnswers navigation={own} url={solutionPdf} onRetry={this.#load} />
    );
    // The route names must match those given to initialRouteName below, where openSolution selects
    // the learner's own answers.
    const pages = [
      { routeName: 'Model', render: model },
      { routeName: 'MyAnswers', params: { title: 'My answers' }, render: answers },
    ];
    return (
      <ScreenWrapper>
        {showOnlySolution ? (
          model()
        ) : (
          <TopTabs
            navigation={navigation}
            pages={pages}
            initialRouteName={openSolution ? 'MyAnswers' : 'Model'}
            renderTabBar={(bar) => <LeaderboardTabBar {...bar} />}
          />
        )}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('SubjectiveTestSolutionScreen', mapState, actions, SubjectiveTestSolutionScreen);
