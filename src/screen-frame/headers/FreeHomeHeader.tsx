import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { selectHasNewNotifications } from '@kovani/app/store/slices/notifications';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { readFlag } from '@kovani/platform/read';
import { useSelector } from 'react-redux';
import { HomeHeaderBar } from './HomeHeaderBar';
import { openMenu } from './headerButtons';

interface Props extends ScreenProps {
  /** Defaults to the goal's name. */
  readonly heading?: string;
}

/** The header of the free home's tabs. Their screens supply `onMenuClick` and load the notifications. */
export function FreeHomeHeader({ navigation, heading }: Props) {
  const goal = useSelector(selectCurrentGoal);
  const hasNews = useSelector(selectHasNewNotifications);
  return (
    <HomeHeaderBar
      showAvatar
      heading={heading}
      navigation={navigation}
      screenRoute={navigation.state.routeName}
      showPulsatingDot={readFlag(navigation.state.params.showPulsatingDot)}
      onMenuClick={() => openMenu(navigation)}
      onSearchClick={() => navigationHelper.goToNewSearchScreen(goal?.uid ?? '')}
      secondaryIcon={{
        name: 'notifications',
        hasNews,
        onPress: () => navigationHelper.gotoNotifications(navigation),
      }}
    />
  );
}
