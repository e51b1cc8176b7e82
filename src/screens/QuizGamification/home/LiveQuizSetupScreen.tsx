import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizJoinFlow } from '@kovani/app/components/liveQuiz/QuizJoinFlow';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { readText } from '@kovani/platform/read';
import { Footer, GROWS } from '../BluePage';

const readParams = paramsReader('LiveQuizSetupScreen', { quizId: required(readText), goalUid: readText });

const actions = { findTopologyNode };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  goal: selectTopologyNode(state, readParams(navigation).goalUid),
});

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** Why the join failed. */
  readonly refusal?: string;
  readonly needsLogin?: boolean;
}

/** Joins the quiz of a shared link, which then replaces this screen. */
class LiveQuizSetupScreen extends BaseScreen<Props, State> {
  override state: State = {};
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LIVE_QUIZ_SCREEN_LOAD);
    // Only the analytics need the goal, so the join doesn't wait for it.
    this.props.findTopologyNode(this.#params.goalUid);
  }

  readonly #logIn = () => navigationHelper.gotoLogin(this.props.navigation, 'Join Live Quiz');

  protected override renderScreen() {
    const { navigation, user, goal } = this.props;
    const { quizId, goalUid } = this.#params;
    const { refusal, needsLogin } = this.state;
    if (needsLogin && user?.isAnonymous) {
      return (
        <ScreenWrapper>
          <EmptyNote fills picture="locked" title="Log in to join this quiz" text={`Quiz ID ${quizId}`} />
          <Footer>
            <QuizButton label="Log in" style={GROWS} onPress={this.#logIn} />
          </Footer>
        </ScreenWrapper>
      );
    }
    if (refusal) {
      return this.getFailureView(() => this.setState({ refusal: undefined }), {
        heading: 'Could not join the quiz',
        text: refusal,
      });
    }
    return (
      <>
        {this.getLoader()}
        {user && (
          <QuizJoinFlow
            replace
            navigation={navigation}
            code={quizId}
            goal={goal ?? { uid: goalUid }}
            onCancelled={this._goBack}
            onLoginNeeded={() => this.setState({ needsLogin: true })}
            onFailed={(message) => this.setState({ refusal: message })}
          />
        )}
      </>
    );
  }
}

export default connectScreen('LiveQuizSetupScreen', mapState, actions, LiveQuizSetupScreen);
