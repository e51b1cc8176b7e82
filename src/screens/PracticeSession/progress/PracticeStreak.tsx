import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { generatePracticeStreak } from '@kovani/app/models/practice/streaks';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  deletePracticeReminder,
  getPracticeReminderCardInfo,
  getPracticeReminderDetails,
  selectPracticeReminder,
} from '@kovani/app/store/slices/practiceSet';
import { practiceDays } from '@kovani/app/store/slices/practiceSet/lists';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold } from '@kovani/app/ui-components/primitives/texts';
import { activity, onHostEvent } from '@kovani/platform/host';
import { type ComponentProps, useMemo } from 'react';
import { goalFields, selectGoalOfScreen } from '../practiceGoal';
import { PracticeStreakRow } from './PracticeStreakRow';

const actions = {
  findTopologyNode,
  getPracticeReminderDetails,
  getPracticeReminderCardInfo,
  deletePracticeReminder,
  fetchStreak: practiceDays.refresh,
  updateStreak: practiceDays.update,
  loadMore: practiceDays.loadMore,
};

function mapState(state: RootState, props: ScreenProps) {
  const goal = selectGoalOfScreen(state, props);
  return {
    ...goal,
    days: practiceDays.select(state, goal.goalUid),
    reminderDetails: selectPracticeReminder(state, goal.goalUid),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly showReminderBottomSheet?: boolean;
}

type ListProps = Pick<ComponentProps<typeof PaginatedList>, 'loadMore' | 'refreshing' | 'onRefresh'>;

function StreakList({ days, ...list }: ListProps & Pick<Props, 'days'>) {
  const runs = useMemo(() => generatePracticeStreak(days.results), [days.results]);
  return (
    <PaginatedList
      {...list}
      id="Streak"
      paginate={{ ...days, results: runs }}
      keyProperty="daily_tasks.0.start_date"
      renderItem={(run, index) => (
        <PracticeStreakRow streakHistory={run} isLast={index === runs.length - 1} />
      )}
      addDummyFooter
      renderEmpty={days.loaded}
      emptyMsg="Practise today to start a streak"
    />
  );
}

/** The learner's days of practice as streaks, and the settings of the daily goal and its reminder. */
class PracticeStreak extends BaseScreen<Props, State> {
  override state: State = {};

  protected override onScreenMount() {
    const { navigation, goalUid } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PRACTICE_STREAK_SCREEN_LOAD);
    this.addSubscriptions(
      onHostEvent('refresh_practice_screen_reminder', () => this.props.getPracticeReminderDetails(goalUid)),
    );
    this.loadAndKeepCurrent(() => this.props.updateStreak(goalUid));
    this.whenAnswered(
      () => this.props.findTopologyNode(goalUid),
      (goal) =>
        navigation.setParams({
          onSettingsPress: this.showReminderBottomSheet,
          isHeaderRightVisible: !goal?.isRecordedGoal,
        }),
    );
    this.props.getPracticeReminderDetails(goalUid);
  }

  #report(name: string, showReminderBottomSheet: boolean) {
    events.practiceAnalytics.sendEvent(name, goalFields(this.props));
    this.setState({ showReminderBottomSheet });
  }

  readonly showReminderBottomSheet = () => this.#report(events.PRACTICE_SETTINGS_CLICKED, true);

  readonly #changeDailyGoal = () => {
    this.updateOnReturn();
    this.setState({ showReminderBottomSheet: false });
    navigationHelper.gotoPracticeSetDailyGoalScreen(this.props.navigation, this.props.goalUid);
  };

  readonly editReminder = () => {
    const { is_active = false, daily_goal = '', daily_reminder_at = '' } = this.props.reminderDetails ?? {};
    this.#report(events.PRACTICE_EDIT_REMINDER_CLICKED, false);
    openInHost('addEditPracticeReminder', is_active, daily_goal, daily_reminder_at, '');
  };

  readonly deleteReminder = async () => {
    const { goalUid } = this.props;
    this.#report(events.PRACTICE_REMOVE_REMINDER_CLICKED, false);
    if (!(await this.props.deletePracticeReminder(goalUid))) return;
    activity.removePracticeReminder?.(true);
    this.props.getPracticeReminderCardInfo(goalUid);
  };

  #renderSheet() {
    const isReminderSet = this.props.reminderDetails?.is_active;
    const { error } = this.props.theme.colors;
    return (
      <CustomBottomSheet
        showBottomSheet
        title="Reminder Settings"
        handleBSClose={() => this.setState({ showReminderBottomSheet: false })}
      >
        <KvTouchable style={ROW} onPress={this.#changeDailyGoal}>
          <Icon kvIcon name="streak" color="heading" />
          <H3Bold text="Change daily goal" />
        </KvTouchable>
        <KvTouchable style={ROW} onPress={this.editReminder}>
          <Icon kvIcon name="edit" color="heading" />
          <H3Bold text={isReminderSet ? 'Edit Reminder' : 'Add Reminder'} />
        </KvTouchable>
        {isReminderSet && (
          <KvTouchable style={ROW} onPress={this.deleteReminder}>
            <Icon kvIcon name="delete" color={error} />
            <H3Bold text="Remove from planner" style={{ color: error }} />
          </KvTouchable>
        )}
      </CustomBottomSheet>
    );
  }

  protected override renderScreen() {
    const { days, goalUid, loadMore, fetchStreak } = this.props;
    return (
      <ScreenWrapper>
        <StreakList
          days={days}
          loadMore={() => loadMore(goalUid)}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => fetchStreak(goalUid))}
        />
        {this.state.showReminderBottomSheet && this.#renderSheet()}
      </ScreenWrapper>
    );
  }
}

const ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_SMALL,
  padding: T.SPACING_SMALL,
} as const;

export default connectScreen('PracticeStreak', mapState, actions, PracticeStreak);
