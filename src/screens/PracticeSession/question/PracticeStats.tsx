/*
 * Shows the report of a practice session and asks for feedback on it. The session is found through
 * the flow read from the navigation, and its report goes to the shared StatsView, with the
 * feedback prompt as its child. A thumb opens the feedback screen, and once feedback is recorded
 * in the store the prompt turns into a thank-you.
 */
import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectPracticeRun, selectSessionState } from '@kovani/app/store/slices/practiceSet';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { readFlow } from './practiceRun';
import { StatsView } from './StatsView';
import { Thumbs } from './Thumbs';

/**
 * The uid handed on is that of the session found in the store, not the one from the flow. The same
 * uid looks up the feedback entry and later identifies the session on the feedback screen, so both
 * refer to one session.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { practiceFeedbackSubmitted } = selectSessionState(state);
  const { practiceSession, sessionReport } = selectPracticeRun(state, readFlow(navigation).sessionUid);
  const sessionUid = practiceSession?.uid ?? '';
  return { sessionUid, sessionReport, hasFeedback: entryOf(practiceFeedbackSubmitted, sessionUid) };
}

/** The report of the session that has just been finished. */
class PracticeStats extends BaseScreen<ConnectedProps<typeof mapState>> {
  protected override readonly offlineView = false;

  /**
   * Without a report there is nothing to show, so the screen leaves at once; renderScreen draws
   * the loader until it is gone.
   */
  protected override onScreenMount() {
    if (!this.props.sessionReport) this.goBack();
  }

  /**
   * The pressed thumb only chooses which kind of feedback form opens. Nothing is stored here: the
   * prompt changes when hasFeedback arrives through the props.
   */
  readonly #giveFeedback = (isLiked: boolean) => {
    const { navigation, sessionUid } = this.props;
    const { isDppFlow, quizUid, isReattempted, isCompleted } = readFlow(navigation);
    navigationHelper.openPracticeFeedback(navigation, {
      sessionId: sessionUid,
      showPositiveFeedback: isLiked,
      isDppFlow,
      quizUid,
      isReattempted,
      isCompleted,
    });
  };

  protected override renderScreen() {
    const { sessionReport, hasFeedback } = this.props;
    if (!sessionReport) return this.getLoader(true);
    return (
      <StatsView report={sessionReport} color={PRACTICE_COLOR} onDone={this._goBack}>
        <KvView style={FEEDBACK}>
          <P text={hasFeedback ? 'Thanks for your feedback' : 'How was this practice?'} />
          {!hasFeedback && <Thumbs onPress={this.#giveFeedback} />}
        </KvView>
      </StatsView>
    );
  }
}

/**
 * Kept outside the class so that each render passes the same object.
 */
const FEEDBACK = { alignItems: 'center', gap: T.SPACING_XSMALL } as const;

export default connectScreen('PracticeStats', mapState, null, PracticeStats);
