import { useSelector } from 'react-redux';
import { callParam } from '../../navigation/callParam';
import { navigationHelper } from '../../navigation/navigationHelper';
import type { ScreenProps } from '../../navigation/types';
import { HomeHeaderBar } from '../../screen-frame/headers/HomeHeaderBar';
import { StackHeader } from '../../screen-frame/navigators/StackHeader';
import { selectCurrentGoal } from '../../store/slices/user';
import type { RootState } from '../../store/store';
import { THEME_CONSTANTS as T } from '../../ui-components/KvPrimitives';
import { readFlag } from '../../utils/read';

const TITLE = 'My Library';

/** The library is a tab of some homes, and lies above the others. */
export function LibraryHeader({ navigation }: ScreenProps) {
  const goal = useSelector(selectCurrentGoal);
  const { visit, routeName } = navigation.state;
  const isTab = !useSelector(({ nav }: RootState) => nav.routes.some((route) => route.visit === visit));
  if (!isTab || navigation.getParam('headerDisabled')) {
    const options = isTab ? { headerLeft: null, headerTitleStyle: ALONE } : {};
    return (
      <StackHeader navigation={navigation} sources={[{ title: TITLE, headerType: 'light', ...options }]} />
    );
  }
  return (
    <HomeHeaderBar
      showAvatar
      heading={TITLE}
      navigation={navigation}
      screenRoute={routeName}
      showPulsatingDot={readFlag(navigation.getParam('showPulsatingDot'))}
      onMenuClick={() => callParam(navigation, 'onMenuClick')}
      onSearchClick={() => navigationHelper.goToNewSearchScreen(goal?.uid ?? '')}
      secondaryIcon={{
        name: 'notifications',
        hasNews: readFlag(navigation.getParam('haveNewNotifications')),
        onPress: () => callParam(navigation, 'onNotificationsPress'),
      }}
    />
  );
}

const ALONE = { marginLeft: T.SPACING_TINY };
