import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { useEnrolment } from '@kovani/app/components/courses/useEnrolment';
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useActions, useMarked, useRootSelector } from '@kovani/app/store/hooks';
import { raiseSuccess } from '@kovani/app/store/slices/error';
import { selectUser } from '@kovani/app/store/slices/user';
import { getEnrolledMessageForGoalMismatch } from '@kovani/app/store/slices/zelra';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { TestSeriesCard } from './TestSeriesCard';

const actions = { raiseSuccess };

interface Props extends ScreenProps {
  readonly series: Programme;
  /** The place in the list, from 0. */
  readonly index: number;
  /** The goal whose series are listed. */
  readonly goal: { readonly uid: string; readonly name: string };
  readonly screenName: string;
  /** The card leads straight into tests, and can't be used to leave the series. */
  readonly isLinkMode: boolean;
  /** Shows the save icon in link mode, too. */
  readonly keepsSaveIcon?: boolean;
  readonly isInRow?: boolean;
}

/** A test series that can be opened, joined and left. */
export function SeriesCard(props: Props) {
  const { navigation, goal, screenName, isLinkMode, isInRow } = props;
  const bound = useActions(actions, screenName);
  const user = useRootSelector(selectUser);
  const currentGoal = usePageGoal();
  const series = useMarked(props.series);
  const { hasPlan, isLight } = goalAccess(user, goal.uid);

  function open() {
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_ZELRA_TEST_SERIES_CLICK, {
      screenName,
      interactionType: SCREEN_LOAD_NAMES.ZELRA_COURSE_SCREEN_LOAD,
    });
    testSeriesAnalytics.sendTestSeriesViewed(currentGoal?.uid, currentGoal?.name, series);
    navigationHelper.gotoTestSeriesPage(navigation, series.uid, false, isLinkMode);
  }

  function openLiveTest() {
    const testUid = series.isLiveNow && series.nextSession?.properties.uid;
    if (testUid && navigation.isFocused())
      navigationHelper.goToTestSeriesInstructionsScreen(navigation, testUid);
  }

  function announce(isEnrolled: boolean) {
    const { sendTestSeriesEnrolled, sendTestSeriesUnenrolled } = testSeriesAnalytics;
    const send = isEnrolled ? sendTestSeriesEnrolled : sendTestSeriesUnenrolled;
    send(currentGoal?.uid, currentGoal?.name, series);
    if (!isEnrolled) return;
    if (goal.uid !== currentGoal?.uid)
      bound.raiseSuccess(getEnrolledMessageForGoalMismatch(true, isLight, goal.name));
    if (isLinkMode) openLiveTest();
  }

  const { toggle, dialogs } = useEnrolment({
    course: series,
    goalUid: goal.uid,
    screenName,
    onChanged: announce,
  });

  return (
    <>
      <TestSeriesCard
        data={series}
        isSubscribed={series.forSorvex ? user?.sorvexSubscriptions[goal.uid]?.hasExpired === false : hasPlan}
        isTeskUser={isLight}
        isTestExperienceOptimisationExpEnabled={isLinkMode && !props.keepsSaveIcon}
        currentGoal={currentGoal}
        listItemNumber={props.index + 1}
        screenName={screenName}
        onPress={open}
        onPressEnroll={() => toggle(isLinkMode ? openLiveTest : undefined)}
        style={isInRow ? IN_ROW : IN_LIST}
      />
      {dialogs}
    </>
  );
}

const IN_LIST = { marginHorizontal: T.SPACING_SMALL, marginVertical: T.SPACING_TINY };
const IN_ROW = { width: 0.75 * T.SCREEN_WIDTH };
