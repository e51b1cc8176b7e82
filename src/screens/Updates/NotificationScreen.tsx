import { navigationHelper } from '../../navigation/navigationHelper';
import type { RootState } from '../../store/store';
import { custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
import { feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

/** The general notifications. */
class NotificationScreen extends NotificationFeed {
  protected override readonly isFree = true;

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({
      goToSettings: () => {
        if (this.props.user && !this.props.user.isAnonymous) navigationHelper.gotoSettings(navigation);
        else navigationHelper.gotoLogin(navigation, 'Notifications');
      },
      openProfile: this.handleAvatarOnPress,
    });
    this.loadMore();
  }

  override render() {
    if (this.state.isOffline) return this.getOfflineView();
    return <ScreenWrapper>{this.renderList()}</ScreenWrapper>;
  }
}

export default customConnect(
  (state: RootState) => selectFeed(state, true),
  (dispatch) => custombindActionCreators(feedActions, dispatch, 'Notification'),
  'Notification',
)(withKvTheme(NotificationScreen));
