import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { resetGtpFreePractice } from '@kovani/app/store/slices/practiceSet';
import { readNumber, readText } from '@kovani/platform/read';
import { StatsView } from './StatsView';

const readParams = paramsReader('FreePracticeStats', {
  color: readText,
  correctCount: readNumber,
  incorrectCount: readNumber,
  conceptName: readText,
  timeTaken: readNumber,
});

const actions = { resetGtpFreePractice };

class FreePracticeStats extends BaseScreen<ConnectedProps<null, typeof actions>> {
  protected override readonly offlineView = false;

  protected override onScreenUnmount() {
    this.props.resetGtpFreePractice();
  }

  protected override renderScreen() {
    const { color, correctCount, incorrectCount, conceptName, timeTaken } = readParams(this.props.navigation);
    const report = { name: conceptName, correct: correctCount, incorrect: incorrectCount, timeTaken, xp: 0 };
    return <StatsView report={report} color={color || PRACTICE_COLOR} onDone={this._goBack} />;
  }
}

export default connectScreen('FreePracticeStats', null, actions, FreePracticeStats);
