/*
 * Builds the headers of the onboarding screens from route parameters that the screens set on
 * themselves after mounting. Buttons appear once their flag is set, and a press on Done calls a
 * function stored among the parameters, which is how the header reaches a handler inside its
 * screen.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import { screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation, NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';

const BUTTON = { marginRight: T.SPACING_SMALL };

const readParams = screenParamsReader({
  title: readText,
  showBackButton: Boolean,
  showDoneButton: Boolean,
});

/**
 * Gives false instead of an element while showDoneButton is unset. callback names a parameter and
 * isn't the function itself; it is looked up on press and must match the key that the screen
 * passed to setParams, 'onPressDone' or 'onPressNext'.
 */
const doneButton = (
  navigation: Navigation,
  type: 'hollow' | 'fill',
  callback: 'onPressDone' | 'onPressNext',
) =>
  readParams(navigation).showDoneButton && (
    <Button
      size="small"
      type={type}
      label="Done"
      style={BUTTON}
      onPress={() => callParam(navigation, callback)}
    />
  );

export function onboardingHeader({ navigation }: OptionsContext): NavigationOptions {
  return {
    title: '',
    headerType: 'light',
    headerRight: doneButton(navigation, 'hollow', 'onPressDone'),
  };
}

export function recommendationHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, showBackButton } = readParams(navigation);
  return {
    title,
    headerType: 'dark',
    headerLeft: showBackButton && paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
    headerRight: doneButton(navigation, 'fill', 'onPressNext'),
  };
}
