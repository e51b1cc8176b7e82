import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import {
  EVENT_BUS_CHANGE_DRAWER_MENU_TO_DEFAULT,
  EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE,
  eventBus,
} from '@kovani/app/services/eventBus';
import { selectCurrentGoal, selectLaunchProperties, type UserRootState } from '@kovani/app/store/slices/user';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar } from '@kovani/app/ui-components/primitives/texts';
import { isConnected } from '@kovani/platform/network/connectivity';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { showToast } from '@kovani/platform/ui/toast';
import { type ComponentProps, useContext } from 'react';
import { useSelector } from 'react-redux';
import { InHome } from '../navigators/InHome';
import { AvatarWithProgress } from './AvatarWithProgress';
import { HeaderIcon } from './HeaderIcon';
import { backIcon } from './headerButtons';
import { PulsatingDot } from './PulsatingDot';

interface Props {
  readonly navigation: Navigation;
  /** The route that shows the bar. */
  readonly screenRoute: string;
  /** Defaults to the goal's name. */
  readonly heading?: string;
  readonly headingWithoutGoal?: string;
  readonly onMenuClick?: () => void;
  readonly onSearchClick?: () => void;
  /** One more button, after the search. */
  readonly secondaryIcon?: {
    readonly name: KvGlyph;
    /** Marks it with a dot. */
    readonly hasNews?: boolean;
    readonly onPress: () => void;
  };
  readonly showAvatar?: boolean;
  readonly showPulsatingDot?: boolean;
  /** The host app opened the screen, so there is no drawer. */
  readonly isFromNative?: boolean;
}

/** The header of a home tab. Its heading opens the goal switcher; outside a home, back replaces the menu. */
export function HomeHeaderBar(props: Props) {
  const { headingWithoutGoal = '', onMenuClick, secondaryIcon, screenRoute, navigation } = props;
  const styles = sheets(useKvTheme());
  const hasDrawer = useContext(InHome);
  const goalName = useSelector(selectCurrentGoal)?.name;
  const username = useSelector((state: UserRootState) => selectLaunchProperties(state).username);

  function openMenu() {
    if (!onMenuClick) return;
    eventBus.publish(EVENT_BUS_CHANGE_DRAWER_MENU_TO_DEFAULT);
    onMenuClick();
  }

  async function openProfile() {
    if (!(await isConnected())) {
      showToast('No Internet Connection!', { duration: 'long', gravity: 'bottom' });
    } else if (username) {
      interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_AVATAR_CLICK, {
        screenName: screenRoute,
        interactionType: SCREEN_LOAD_NAMES.PROFILE_SCREEN_LOAD,
      });
      navigationHelper.gotoProfile(navigation, username, true);
    }
  }

  return (
    <KvView style={[styles.bar, props.isFromNative && styles.withoutMenu]}>
      {!props.isFromNative && !hasDrawer && backIcon(navigation, { iconColor: 'heading', style: NARROW })}
      {!props.isFromNative && hasDrawer && (
        <KvView>
          <BarIcon iconName="menu" onPress={openMenu} />
          {props.showPulsatingDot && <PulsatingDot />}
        </KvView>
      )}
      <KvTouchable
        accessibilityHint={hasDrawer ? 'Changes the goal' : undefined}
        disabled={!hasDrawer}
        onPress={() => eventBus.publish(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE)}
        style={styles.heading}
      >
        <HeadingAppbar
          text={props.heading ?? (goalName || headingWithoutGoal)}
          numberOfLines={1}
          ellipsizeMode="tail"
        />
      </KvTouchable>
      <BarIcon iconName="search" onPress={props.onSearchClick} />
      {secondaryIcon && (
        <KvView>
          <BarIcon
            iconName={secondaryIcon.name}
            hasNews={secondaryIcon.hasNews}
            onPress={secondaryIcon.onPress}
          />
          {secondaryIcon.hasNews && <KvView pointerEvents="none" style={styles.news} />}
        </KvView>
      )}
      {props.showAvatar && (
        <KvTouchable accessibilityLabel="Your profile" onPress={openProfile} style={styles.avatar}>
          <AvatarWithProgress screenRoute={screenRoute} />
        </KvTouchable>
      )}
    </KvView>
  );
}

const BarIcon = (props: Pick<ComponentProps<typeof HeaderIcon>, 'iconName' | 'hasNews' | 'onPress'>) => (
  <HeaderIcon {...props} iconSize="bottomBar" iconColor="heading" style={NARROW} />
);

/** Narrow enough that three icons leave room for the goal's name. */
const NARROW = { minWidth: 48, paddingHorizontal: 0 };

const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_MINIMUM,
    backgroundColor: colors.bg,
  },
  withoutMenu: { paddingLeft: T.SPACING_TINY },
  heading: { flex: 1, minHeight: 48, justifyContent: 'center', paddingHorizontal: T.SPACING_TINY },
  news: {
    ...circle(T.SPACING_TINY),
    position: 'absolute',
    top: T.SPACING_SMALL,
    right: T.SPACING_XSMALL,
    backgroundColor: colors.red,
  },
  avatar: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
}));
