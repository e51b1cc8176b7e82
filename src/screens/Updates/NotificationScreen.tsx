import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { resetUnseenCount, selectHasNewNotifications } from '@kovani/app/store/slices/notifications';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

const actions = { ...feedActions, resetUnseenCount };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The general notifications. */
class NotificationScreen extends NotificationFeed<Props> {
  protected override readonly isFree = true;

  protected override onScreenMount() {
    const { navigation, hasUnseen, fetchUpdates, resetUnseenCount } = this.props;
    navigation.setParams({
      goToSettings: () => {
        if (this.props.user && !this.props.user.isAnonymous) navigationHelper.gotoSettings(navigation);
        else navigationHelper.gotoLogin(navigation, 'Notifications');
      },
      openProfile: this.handleAvatarOnPress,
    });
    // The cached pages don't include the new notifications.
    if (hasUnseen) fetchUpdates(null, this.isFree);
    else this.loadMore();
    resetUnseenCount();
  }

  protected override renderScreen() {
    return <ScreenWrapper>{this.renderList()}</ScreenWrapper>;
  }
}

const mapState = (state: RootState) => ({
  ...selectFeed(state, true),
  hasUnseen: selectHasNewNotifications(state),
});

export default connectScreen('Notification', mapState, actions, NotificationScreen);
