import type { Navigation } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { TopTabs } from '@kovani/app/ui-components/controls/TopTabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { selectGoalOfScreen } from '../practiceGoal';
import { ALL_TIME, PracticeXpLeaderboardTab, WEEKLY } from './PracticeXpLeaderboardTab';

class PracticeXpLeaderboardScreen extends BaseScreen<ConnectedProps<typeof selectGoalOfScreen>> {
  #page(routeName: string, title: string, duration: number) {
    const { goalUid, isSubscribed } = this.props;
    const render = (navigation: Navigation) => (
      <PracticeXpLeaderboardTab
        key={goalUid}
        navigation={navigation}
        goalUid={goalUid}
        duration={duration}
        isSubscribed={isSubscribed}
      />
    );
    return { routeName, params: { title }, render };
  }

  protected override renderScreen() {
    const pages = [this.#page('Weekly', 'Last 7 days', WEEKLY), this.#page('AllTime', 'All time', ALL_TIME)];
    return (
      <ScreenWrapper>
        <TopTabs navigation={this.props.navigation} pages={pages} />
      </ScreenWrapper>
    );
  }
}

export default connectScreen(
  'PracticeXpLeaderboardScreen',
  selectGoalOfScreen,
  null,
  PracticeXpLeaderboardScreen,
);
