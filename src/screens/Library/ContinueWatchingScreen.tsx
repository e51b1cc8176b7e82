import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ContinueWatchingFeed, feedActions, mapFeedState } from './ContinueWatchingFeed';

type Props = ConnectedProps<typeof mapFeedState, typeof feedActions>;

/** All courses that the learner has started. */
class ContinueWatchingScreen extends ContinueWatchingFeed<Props> {
  protected override readonly handleEvent = eventReporter(this, 'ContinueWatching');

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ goToActivity: () => navigationHelper.gotoActivityScreen(navigation) });
    this.props.resetCourses();
    this.props.loadCourses();
  }

  protected override renderScreen() {
    return <ScreenWrapper>{this.renderCourses()}</ScreenWrapper>;
  }
}

export default connectScreen('ContinueWatching', mapFeedState, feedActions, ContinueWatchingScreen);
