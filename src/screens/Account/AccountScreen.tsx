import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { notificationList, selectHasNewNotifications } from '@kovani/app/store/slices/notifications';
import { reportBug, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { showToast } from '@kovani/platform/ui/toast';
import { AccountGridItem, type AccountItemType } from './AccountGridItem';

const actions = { ...streakActions, loadNotifications: notificationList.load, reportBug };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The account tab of the free home. */
class AccountScreen extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    const { user } = this.props;
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    if (user && !user.isAnonymous) this.loadAndKeepCurrent(() => this.props.loadNotifications());
  }

  readonly #openItem = (type: AccountItemType) => {
    const { navigation } = this.props;
    switch (type) {
      case 'GOALS':
        return eventBus.publish(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE);
      case 'MESSAGE':
        return navigationHelper.gotoNotifications(navigation);
      case 'SETTINGS':
        return navigationHelper.gotoSettings(navigation);
      case 'DOWNLOADS':
        return navigationHelper.gotoMyLibraryContentScreen(navigation, T.DOWNLOADS, true);
      case 'REPORT':
        return navigationHelper.gotoFaqScreen(navigation);
      default:
        return this.checkSignedIn() && this.#openOwnItem(type);
    }
  };

  #openOwnItem(type: AccountItemType) {
    const { navigation } = this.props;
    if (type === 'LISTS') navigationHelper.gotoMyLists(navigation);
    else if (type === 'CREDITS') openInHost('goToCreditsScreen');
    else if (type === 'REFER') openInHost('gotoReferralScreen');
  }

  readonly #reportProblem = () => {
    this.closeUserReportOptions();
    this.whenResolved(this.props.reportBug(), (answer) => {
      if (answer) showToast('Thank you. We will look into it.');
    });
  };

  readonly #chat = () => {
    this.closeUserReportOptions();
    navigationHelper.gotoFreshDeskAIChatbot(this.props.navigation);
  };

  protected override renderScreen() {
    const { user, hasUnreadMessages } = this.props;
    return (
      <ScreenWrapper>
        <KvScrollView>
          {user && !user.isAnonymous ? (
            <KvTouchable accessibilityRole="link" onPress={this.handleAvatarOnPress} style={STYLES.person}>
              <Avatar uri={user.avatar} size="large" />
              <KvView style={STYLES.names}>
                <H2 text={user.name} numberOfLines={1} ellipsizeMode="tail" />
                <P text="Your profile" />
              </KvView>
              <Icon kvIcon name="chevron-right" color="heading" />
            </KvTouchable>
          ) : (
            <KvTouchable accessibilityRole="link" onPress={this.onSignupPress} style={STYLES.person}>
              <Avatar size="large" />
              <H2 text="Login / Sign up" style={STYLES.names} />
              <Icon kvIcon name="chevron-right" color="heading" />
            </KvTouchable>
          )}
          <KvView style={STYLES.grid}>
            {ITEMS.map(([type, title, iconName]) => (
              <AccountGridItem
                key={type}
                kvIcon
                type={type}
                title={title}
                iconName={iconName}
                hasUnreadMessages={type === 'MESSAGE' && hasUnreadMessages}
                onPress={this.#openItem}
              />
            ))}
          </KvView>
          <KvTouchable onPress={() => this.setState({ showReportOptions: true })} style={STYLES.report}>
            <P bold text="Something isn’t working?" />
          </KvTouchable>
        </KvScrollView>
        {this.state?.showReportOptions && this.getUserReportOptions(this.#reportProblem, this.#chat)}
      </ScreenWrapper>
    );
  }
}

const ITEMS = [
  ['MESSAGE', 'Notifications', 'notifications'],
  ['LISTS', 'Lists', 'list'],
  ['DOWNLOADS', 'Downloads', 'download'],
  ['GOALS', 'Goals', 'my-goals'],
  ['CREDITS', 'Credits', 'credit'],
  ['REFER', 'Refer & earn', 'people'],
  ['SETTINGS', 'Settings', 'settings'],
  ['REPORT', 'Help', 'help-outline'],
] as const;

const STYLES = {
  person: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  names: { flex: 1 },
  report: { alignSelf: 'center', padding: T.SPACING_SMALL },
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: T.SPACING_TINY },
} as const;

const mapState = (state: RootState) => ({
  user: selectUser(state),
  hasUnreadMessages: selectHasNewNotifications(state),
});

export default connectScreen('Account', mapState, actions, AccountScreen);
