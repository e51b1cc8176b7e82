/*
 * Builds the headers of the goal and topic pages from route parameters, so a screen can change its
 * header with setParams. Buttons are tied to handlers by parameter name: TopicScreen stores a
 * function as rightButtonAction and the same string is used here, so both have to change together.
 */
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { KvImage, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readOptionalText } from '@kovani/platform/read';

/**
 * Boolean makes a missing value false, which gives the goal page a back arrow in place of the
 * cross.
 */
const readGoalParams = paramsReader('RevampedNewGoal', { showCross: Boolean });
const readIcon = screenParamsReader({ icon: readOptionalText });

export function goalHeader({ navigation }: OptionsContext): NavigationOptions {
  const { showCross } = readGoalParams(navigation);
  return {
    headerType: 'light',
    headerLeft: (
      <KvView style={styles.row}>
        {showCross
          ? paramIcon(navigation, 'close', 'onClose')
          : paramIcon(navigation, 'arrow-back', 'goBack')}
        <KvImage source={{ uri: readIcon(navigation).icon }} style={styles.icon} />
      </KvView>
    ),
    headerRight: paramIcon(navigation, 'search', 'goToSearch'),
  };
}

const readTopicParams = screenParamsReader({ showRightButton: Boolean, isSearch: Boolean });

export function topicHeader({ navigation }: OptionsContext): NavigationOptions {
  // Both flags are false until TopicScreen has its node, so at first there is no button.
  // Afterwards a false isSearch means a concept, which gets the filter icon.
  const { showRightButton, isSearch } = readTopicParams(navigation);
  return {
    headerType: 'light',
    headerRight:
      showRightButton && paramIcon(navigation, isSearch ? 'search' : 'filter-list', 'rightButtonAction'),
  };
}

const styles = {
  row: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL },
} as const;
