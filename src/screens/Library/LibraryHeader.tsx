import { useSelector } from 'react-redux';
import type { ScreenProps } from '../../navigation/types';
import { FreeHomeHeader } from '../../screen-frame/headers/FreeHomeHeader';
import { StackHeader } from '../../screen-frame/headers/StackHeader';
import type { RootState } from '../../store/store';
import { THEME_CONSTANTS as T } from '../../ui-components/KvPrimitives';

const TITLE = 'My Library';

/** The library is a tab of some homes, and lies above the others. */
export function LibraryHeader({ navigation }: ScreenProps) {
  const { visit } = navigation.state;
  const isTab = !useSelector(({ nav }: RootState) => nav.routes.some((route) => route.visit === visit));
  if (isTab && !navigation.getParam('headerDisabled')) {
    return <FreeHomeHeader heading={TITLE} navigation={navigation} />;
  }
  const options = isTab ? { headerLeft: null, headerTitleStyle: ALONE } : {};
  return (
    <StackHeader navigation={navigation} sources={[{ title: TITLE, headerType: 'light', ...options }]} />
  );
}

const ALONE = { marginLeft: T.SPACING_TINY };
