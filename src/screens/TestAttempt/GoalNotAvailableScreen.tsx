import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';

/** For a test that needs a plan which isn't on sale. */
class GoalNotAvailableScreen extends BaseScreen {
  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <EmptyStateCard
          title="This goal isn't available right now"
          subTitle="Its tests need a subscription, and there is none on sale at the moment."
          action={{ label: 'Go back', onPress: this._goBack }}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('GoalNotAvailable', null, null, GoalNotAvailableScreen);
