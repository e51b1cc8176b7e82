/*
 * Shows the general notification feed, with the list itself coming from NotificationFeed. On
 * mounting it puts two handlers into the navigation params, where the header finds them, then
 * loads the latest notifications and resets the unseen count. An empty feed gets a centred message
 * of its own.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { resetUnseenCount } from '@kovani/app/store/slices/notifications';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

const actions = { ...feedActions, resetUnseenCount };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The general notifications. */
class NotificationScreen extends NotificationFeed<Props> {
  protected override readonly isFree = true;

  protected override onScreenMount() {
    const { navigation, resetUnseenCount } = this.props;
    // The header is built outside this component and reaches these handlers by their param names,
    // so the names must match those in notificationsHeader. The user is read when the button is
    // pressed, so a login after mounting counts; guests and anonymous users go to the login
    // instead.
    navigation.setParams({
      goToSettings: () => {
        if (this.props.user && !this.props.user.isAnonymous) navigationHelper.gotoSettings(navigation);
        else navigationHelper.gotoLogin(navigation, 'Notifications');
      },
      openProfile: this.handleAvatarOnPress,
    });
    this.loadLatest();
    resetUnseenCount();
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
  }

  protected override renderScreen() {
    return <ScreenWrapper>{this.renderList({ renderEmpty: true, renderCustomEmptyView })}</ScreenWrapper>;
  }
}

const renderCustomEmptyView = () => (
  <KvView style={EMPTY}>
    <H2 text="You have 0 notifications" />
  </KvView>
);

const EMPTY = { flex: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_MEDIUM } as const;

/**
 * The flag has the same value as isFree in the class; the two must stay equal.
 */
const mapState = (state: RootState) => selectFeed(state, true);

export default connectScreen('Notification', mapState, actions, NotificationScreen);
