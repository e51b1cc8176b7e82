import { screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { FreeHomeHeader } from '@kovani/app/screen-frame/headers/FreeHomeHeader';
import { StackHeader } from '@kovani/app/screen-frame/headers/StackHeader';
import type { RootState } from '@kovani/app/store/store';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useSelector } from 'react-redux';

const readParams = screenParamsReader({ headerDisabled: Boolean });

const TITLE = 'My Library';

/** The library is a tab in some homes and a pushed screen in others. */
export function LibraryHeader({ navigation }: ScreenProps) {
  const { visit } = navigation.state;
  const isTab = !useSelector(({ nav }: RootState) => nav.routes.some((route) => route.visit === visit));
  if (isTab && !readParams(navigation).headerDisabled) {
    return <FreeHomeHeader heading={TITLE} navigation={navigation} />;
  }
  const options = isTab ? { headerLeft: null, headerTitleStyle: ALONE } : {};
  return (
    <StackHeader navigation={navigation} sources={[{ title: TITLE, headerType: 'light', ...options }]} />
  );
}

const ALONE = { marginLeft: T.SPACING_TINY };
