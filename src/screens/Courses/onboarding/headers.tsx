import { callParam } from '@kovani/app/navigation/callParam';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';

const BUTTON = { marginRight: T.SPACING_SMALL };

const readParams = paramsReader({ title: readText, showBackButton: Boolean, showDoneButton: Boolean });

export function onboardingHeader({ navigation }: OptionsContext): NavigationOptions {
  return {
    title: '',
    headerType: 'light',
    headerRight: readParams(navigation).showDoneButton && (
      <Button
        size="small"
        type="hollow"
        label="Done"
        style={BUTTON}
        onPress={() => callParam(navigation, 'onPressDone')}
      />
    ),
  };
}

export function recommendationHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, showBackButton, showDoneButton } = readParams(navigation);
  return {
    title,
    headerType: 'dark',
    headerLeft: showBackButton && paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
    headerRight: showDoneButton && (
      <Button
        size="small"
        type="fill"
        label="Done"
        style={BUTTON}
        onPress={() => callParam(navigation, 'onPressNext')}
      />
    ),
  };
}
