/*
 * Builds the header options of the results screens. A screen puts a title and a callback into its
 * route parameters, and `picker` turns them into a button that shows the one and runs the other,
 * so the header can open a sheet whose state lives in the screen.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { Navigation, NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';

/** Shows the `selectionTitle` parameter, once there is one. */
function picker(navigation: Navigation, callback: 'onAttempPress' | 'onSectionPress', testId?: string) {
  const title = readText(navigation.state.params.selectionTitle);
  return title ? (
    <KvTouchable testId={testId} style={PICKER} onPress={() => callParam(navigation, callback)}>
      <P bold color="primary" text={title} numberOfLines={1} />
      <Icon kvIcon name="arrow-drop-down" color="heading" />
    </KvTouchable>
  ) : null;
}

export const resultsHeader = ({ navigation }: OptionsContext): NavigationOptions => ({
  ...showTitle('Results'),
  headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', { testId: 'test_result_screen_back_button' }),
  headerRight: picker(navigation, 'onAttempPress', 'test_result_screen_attempts_dropdown'),
});

/**
 * The picker takes the place of the title here, so it has to follow the spread. While it is null,
 * the title stays an empty text.
 */
export const sectionHeader = ({ navigation }: OptionsContext): NavigationOptions => ({
  ...showTitle(''),
  title: picker(navigation, 'onSectionPress') ?? '',
});

/**
 * Can stand below `picker`, since it is read when a header renders, after the module has loaded.
 */
const PICKER = {
  flexDirection: 'row',
  alignItems: 'center',
  minHeight: T.BUTTON_HEIGHT_DEFAULT,
  paddingRight: T.SPACING_SMALL,
} as const;
