/*
 * Shows a pending notice in place of a test's results, and requests the details of the quiz named
 * in the navigation parameters as it mounts. The screen maps no store state, so the outcome of
 * that request changes nothing drawn here. Going back depends on how the learner arrived.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PendingNotice } from '@kovani/app/components/testReports/PendingNotice';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { popScreens } from '@kovani/app/screen-frame/popScreens';
import { fetchQuizDetails } from '@kovani/app/store/slices/quiz';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readFlag, readText } from '@kovani/platform/read';

const readParams = paramsReader('TestWait', { quizId: required(readText), comingAfterQuiz: readFlag });
const actions = { loadQuiz: (quizId: string) => quietly(fetchQuizDetails(quizId)) };

class TestWaitScreen extends BaseScreen<ConnectedProps<null, typeof actions>> {
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_RESULTS_WAIT_SCREEN_LOAD);
    this.props.loadQuiz(readParams(this.props.navigation).quizId);
  }

  protected override goBack() {
    const { navigation } = this.props;
    // The order of the two tests matters: three screens are popped only when the learner comes
    // straight from the quiz. If that flag is unset, or popScreens returns a falsy result, the
    // ordinary way back runs instead.
    if (!readParams(navigation).comingAfterQuiz || !popScreens(navigation, 3)) super.goBack();
  }

  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <PendingNotice />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('TestWait', null, actions, TestWaitScreen);
