import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { resetUnseenCount, selectNotifications } from '@kovani/app/store/slices/notifications';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readNumber } from '@kovani/platform/read';
import { type FeedProps, feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

const actions = { resetUnseenCount };

interface Props extends FeedProps, BoundActionCreators<typeof actions> {
  /** The bell bears a mark. */
  readonly hasUnseen: boolean;
}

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
    // What is new isn't among the pages of an earlier visit.
    if (hasUnseen) fetchUpdates(null, this.isFree);
    else this.loadMore();
    resetUnseenCount();
  }

  override render() {
    if (this.state.isOffline) return this.getOfflineView();
    return <ScreenWrapper>{this.renderList()}</ScreenWrapper>;
  }
}

const mapState = (state: RootState) => ({
  ...selectFeed(state, true),
  hasUnseen: readNumber(selectNotifications(state).unseen) > 0,
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators({ ...feedActions, ...actions }, dispatch, 'Notification'),
  'Notification',
)(withKvTheme(NotificationScreen));
