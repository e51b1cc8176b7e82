import * as events from '@kovani/app/analytics/catalogues/quizAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { getQuizType, goalEventData } from '@kovani/app/analytics/liveQuizEvents';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { NextQuizCard } from '@kovani/app/components/liveQuiz/NextQuizCard';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { LIVE_QUIZ_OBJECT, QuizJoinFlow } from '@kovani/app/components/liveQuiz/QuizJoinFlow';
import { isPlatformLocked, openQuiz } from '@kovani/app/components/liveQuiz/quizEntry';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  fetchNextQuizDetails,
  fetchQuizStats,
  getCurrentEpoch,
  raiseLiveQuizError,
  selectNextQuiz,
  selectQuizStats,
  selectTimeDiffServer,
} from '@kovani/app/store/slices/liveQuiz';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { readText } from '@kovani/platform/read';
import { Footer, GROWS } from '../BluePage';
import { EnterQuizIdBottomSheet } from './EnterQuizIdBottomSheet';
import { LiveQuizStatsCard, ResumeQuizSheet } from './homeParts';
import { findRunningQuiz, type RunningQuiz } from './resumeQuiz';

const readParams = paramsReader('LiveQuiz', { goalUid: required(readText) });

const actions = {
  findTopologyNode,
  fetchQuizStats: () => quietly(fetchQuizStats()),
  fetchNextQuizDetails,
  getCurrentEpoch,
  findRunningQuiz,
  openQuiz,
  raiseError,
  raiseLiveQuizError,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalUid } = readParams(navigation);
  return {
    user: selectUser(state),
    goal: selectTopologyNode(state, goalUid),
    quizStats: selectQuizStats(state),
    nextQuiz: selectNextQuiz(state, goalUid),
    timeDiffServer: selectTimeDiffServer(state),
  };
}

type Intent = 'join' | 'host';

const LOGIN_SOURCES = { join: 'Join Live Quiz', host: 'Host Live Quiz' };

interface State extends BaseScreenState {
  readonly sheet?: 'quizId' | 'resume' | 'inviteCode';
  /** The button that opened the resume sheet or the invite-code sheet. */
  readonly intent: Intent;
  readonly typedId: string;
  readonly refusal?: string;
  /** The join in progress. */
  readonly joining?: { readonly code: string; readonly isTyped: boolean };
  readonly running?: RunningQuiz | null;
  readonly isResuming?: boolean;
  readonly hasStatsFailed?: boolean;
}

/** A goal's live-quiz home: join, resume or host a quiz. */
class LiveQuizScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { intent: 'join', typedId: '' };
  readonly #goalUid = readParams(this.props.navigation).goalUid;
  #resumeCheck: Promise<RunningQuiz | null | undefined> = Promise.resolve(null);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LIVE_QUIZ_SCREEN_LOAD);
    this.loadAndKeepCurrent(this.#load);
    // The page that opens next may begin or end a quiz.
    this.addSubscriptions(this.props.navigation.addListener('blur', () => this.updateOnReturn()));
  }

  readonly #load = () => {
    this.#loadNextQuiz();
    this.#loadStats();
    this.props.findTopologyNode(this.#goalUid);
    return this.#findRunning();
  };

  #findRunning() {
    this.#resumeCheck = this.props.findRunningQuiz();
    this.whenResolved(this.#resumeCheck, (running) => this.setState({ running }));
    // Without a poll, the page asks again.
    return this.#resumeCheck.then((running) => (running && !running.poll ? undefined : running));
  }

  readonly #loadStats = () => {
    this.setState({ hasStatsFailed: false });
    const stats = this.loadPart(() => this.props.fetchQuizStats());
    this.whenResolved(stats, (response) => this.setState({ hasStatsFailed: !response }));
  };

  readonly #loadNextQuiz = () => {
    this.props.getCurrentEpoch();
    this.props.fetchNextQuizDetails(this.#goalUid);
  };

  /** Without its name until it has loaded. */
  get #goal() {
    return this.props.goal ?? { uid: this.#goalUid };
  }

  #sendEvent(name: string, details: Parameters<typeof events.quizAnalytics.sendEvent>[1] = {}) {
    events.quizAnalytics.sendEvent(name, { ...goalEventData(this.#goal), ...details });
  }

  /** Sends an anonymous learner to the login, and says whether it did. */
  #asksForLogin(intent: Intent): boolean {
    const isAnonymous = this.props.user?.isAnonymous ?? true;
    if (isAnonymous) navigationHelper.gotoLogin(this.props.navigation, LOGIN_SOURCES[intent]);
    return isAnonymous;
  }

  #press(intent: Intent) {
    if (isPlatformLocked(this.props.user)) this.setState({ sheet: 'inviteCode', intent });
    else this.#proceed(intent);
  }

  #proceed(intent: Intent, fpuInviteCode?: string) {
    if (this.#asksForLogin(intent)) return;
    // A quick tap after a restart must not miss the running quiz.
    this.whenResolved(this.#resumeCheck, (running) => {
      if (this.props.navigation.isFocused()) this.#offer(intent, Boolean(running), fpuInviteCode);
    });
  }

  #offer(intent: Intent, isRunning: boolean, fpuInviteCode?: string) {
    if (isRunning) {
      this.#sendEvent(
        intent === 'host' ? events.LIVE_QUIZ_HOST_QUIZ_REQUESTED : events.LIVE_QUIZ_JOIN_REQUESTED,
        {
          isEducator: this.props.user?.isEducator,
          lastPrimarySourceSection: events.JOIN_QUIZ_REQUEST_QUIZ_SCREEN,
          fpuInviteCode,
        },
      );
      this.setState({ sheet: 'resume', intent });
    } else this.#startNew(intent, events.JOIN_QUIZ_REQUEST_QUIZ_SCREEN, fpuInviteCode);
  }

  #startNew(intent: Intent, lastPrimarySourceSection: string, fpuInviteCode?: string) {
    const { navigation, user } = this.props;
    if (intent === 'join') {
      this.#sendEvent(events.LIVE_QUIZ_JOIN_REQUESTED, { lastPrimarySourceSection, fpuInviteCode });
      this.setState({ sheet: 'quizId', typedId: '', refusal: undefined });
      return;
    }
    this.#closeAll();
    navigationHelper.gotoChooseTopicScreen(navigation, this.#goalUid);
    this.#sendEvent(events.LIVE_QUIZ_HOST_QUIZ_CLICKED, { isEducator: user?.isEducator, fpuInviteCode });
  }

  readonly #closeAll = () => this.setState({ sheet: undefined, joining: undefined, isResuming: false });

  readonly #joinScheduled = (code: string) => this.setState({ joining: { code, isTyped: false } });

  readonly #onJoinFailed = (refusal: string) => {
    const isTyped = this.state.joining?.isTyped;
    this.setState({ joining: undefined, sheet: isTyped ? 'quizId' : undefined, refusal });
    if (!isTyped) this.props.raiseError(refusal);
  };

  readonly #resume = () => {
    this.setState({ isResuming: true });
    this.props.getCurrentEpoch();
    this.#resumeCheck = this.props.findRunningQuiz();
    this.whenResolved(this.#resumeCheck, (running) => {
      if (!this.state.isResuming) return;
      this.#closeAll();
      this.setState({ running });
      if (running === null) return void this.props.raiseError('This quiz has ended');
      if (!running?.poll) return this.props.raiseLiveQuizError();
      const { saved, poll } = running;
      this.#sendEvent(events.LIVE_QUIZ_JOINED, {
        quizUid: saved.quizUid,
        quizInviteCode: saved.quizId,
        lastPrimarySourceSection: events.JOIN_QUIZ_REQUEST_BOTTOM_SHEET,
        isResumed: true,
        quizHostUid: poll.hostUid,
        quizType: getQuizType(poll),
      });
      this.props.openQuiz(this.props.navigation, saved, poll);
    });
  };

  readonly #seeAll = () => {
    if (this.#asksForLogin('host')) return;
    this.#sendEvent(events.LIVE_QUIZ_SEE_ALL_QUIZZES_CLICKED);
    navigationHelper.gotoSeeAllQuizStatsScreen(this.props.navigation, this.props.quizStats?.quizzesAttempted);
  };

  #renderSheet() {
    const { sheet, intent, typedId, refusal, joining, running, isResuming } = this.state;
    if (sheet === 'quizId') {
      return (
        <EnterQuizIdBottomSheet
          quizId={typedId}
          joinQuizMessage={refusal}
          showIndicator={joining !== undefined}
          onChange={(text) => this.setState({ typedId: text, refusal: undefined })}
          onJoinQuizClick={() => this.setState({ joining: { code: typedId, isTyped: true } })}
          onClose={this.#closeAll}
        />
      );
    }
    if (sheet === 'inviteCode') {
      return (
        <FreeUserAttributionBS
          isQuizUnlock
          type={LIVE_QUIZ_OBJECT}
          uid={running?.saved.quizUid ?? ''}
          sendDummyUidFlag={!running}
          onClose={this.#closeAll}
          callback={(code) => this.#proceed(intent, code)}
        />
      );
    }
    if (sheet !== 'resume' || !running) return null;
    return (
      <ResumeQuizSheet
        quizId={running.saved.quizId}
        poll={running.poll}
        goal={this.#goal}
        otherLabel={intent === 'host' ? 'Host new quiz' : 'Join new quiz'}
        isResuming={isResuming}
        onResume={this.#resume}
        onOther={() => this.#startNew(intent, events.JOIN_QUIZ_REQUEST_BOTTOM_SHEET)}
        onClose={this.#closeAll}
      />
    );
  }

  #renderStats() {
    const { quizStats, user } = this.props;
    const { hasStatsFailed } = this.state;
    if (quizStats) return <LiveQuizStatsCard {...quizStats} onSeeAllPress={this.#seeAll} />;
    // A server may have none for guests.
    if (hasStatsFailed && user?.isAnonymous) return null;
    return (
      <MissingBlocks isFetching={!hasStatsFailed} onRetry={hasStatsFailed ? this.#loadStats : undefined} />
    );
  }

  protected override renderScreen() {
    const { navigation, goal, nextQuiz, timeDiffServer } = this.props;
    const { joining } = this.state;
    if (goal?.isHostQuizAvailable === false) {
      return (
        <ScreenWrapper>
          <EmptyNote
            fills
            picture="test"
            title={`Live Quiz is not available in ${goal.name} yet`}
            text="We’ll notify you when it is available."
          />
        </ScreenWrapper>
      );
    }
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={CONTENT}>
          {nextQuiz && (
            <NextQuizCard
              nextQuizDetails={nextQuiz}
              timeDiffServer={timeDiffServer}
              isJoining={joining?.isTyped === false}
              joinScheduledQuiz={this.#joinScheduled}
              refreshScheduledQuizData={this.#loadNextQuiz}
            />
          )}
          {this.#renderStats()}
        </KvScrollView>
        <Footer>
          <QuizButton label="Host quiz" look="hollow" style={GROWS} onPress={() => this.#press('host')} />
          <QuizButton label="Join quiz" style={GROWS} onPress={() => this.#press('join')} />
        </Footer>
        {this.#renderSheet()}
        {joining && (
          <QuizJoinFlow
            key={joining.code}
            navigation={navigation}
            code={joining.code}
            goal={this.#goal}
            source={events.JOIN_QUIZ_REQUEST_BOTTOM_SHEET}
            onAsk={() => this.setState({ sheet: undefined })}
            onEntered={this.#closeAll}
            onCancelled={this.#closeAll}
            onFailed={this.#onJoinFailed}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const CONTENT = { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL };

export default connectScreen('LiveQuizScreen', mapState, actions, LiveQuizScreen);
