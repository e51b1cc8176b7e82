import { callParam } from '@kovani/app/navigation/callParam';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';

export const milestoneRoutes: FeatureRoutes = {
  LearnerMilestoneScreen: {
    load: () => import('./MilestoneDedicationScreen'),
    navigationOptions: { header: null },
  },
  PickEducator: {
    load: () => import('./PickEducatorScreen'),
    page: ['id'],
    navigationOptions: showTitle('Pick an educator'),
  },
  WriteDedication: {
    load: () => import('./WriteDedicationScreen'),
    page: ['username', 'id'],
    navigationOptions({ navigation }) {
      const { title, submitDisabled } = navigation.state.params;
      return {
        ...showTitle(readText(title) || 'Write Dedication'),
        isHeaderElevated: false,
        headerRight: (
          <HeaderIcon
            iconName="send"
            iconColor={submitDisabled ? 'disabled' : 'primary'}
            onPress={() => submitDisabled || callParam(navigation, 'onSendHandler')}
          />
        ),
      };
    },
  },
  DailyStreak: {
    load: () => import('./DailyStreakScreen'),
    page: [],
    navigationOptions: ({ navigation }) => ({
      ...showTitle('Daily streak'),
      headerRight: paramIcon(navigation, 'info', 'gotoInfoScreen'),
    }),
  },
  GamificationInfoScreen: {
    load: () => import('./GamificationInfoScreen'),
    navigationOptions: showTitle('How it works'),
  },
};
