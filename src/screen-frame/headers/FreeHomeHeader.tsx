import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { selectNotifications } from '@kovani/app/store/slices/notifications';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { readFlag, readNumber } from '@kovani/platform/read';
import { useSelector } from 'react-redux';
import { HomeHeaderBar } from './HomeHeaderBar';

interface Props extends ScreenProps {
  /** The goal's name unless given. */
  readonly heading?: string;
}

/** The bar above the tabs of the free home. Their screens give `onMenuClick` and load the notifications. */
export function FreeHomeHeader({ navigation, heading }: Props) {
  const goal = useSelector(selectCurrentGoal);
  const { unseen } = useSelector(selectNotifications);
  return (
    <HomeHeaderBar
      showAvatar
      heading={heading ?? goal?.name}
      navigation={navigation}
      screenRoute={navigation.state.routeName}
      showPulsatingDot={readFlag(navigation.getParam('showPulsatingDot'))}
      onMenuClick={() => callParam(navigation, 'onMenuClick')}
      onSearchClick={() => navigationHelper.goToNewSearchScreen(goal?.uid ?? '')}
      secondaryIcon={{
        name: 'notifications',
        hasNews: readNumber(unseen) > 0,
        onPress: () => navigationHelper.gotoNotifications(navigation),
      }}
    />
  );
}
