import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES, type ClickName } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { type LoadName, SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useActions, useMarked, useRootSelector } from '@kovani/app/store/hooks';
import { raiseSuccess } from '@kovani/app/store/slices/error';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import {
  enrollZelraCourseInSubscription,
  getEnrolledMessageForGoalMismatch,
} from '@kovani/app/store/slices/zelra';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useRef, useState } from 'react';
import { TestSeriesCard } from './TestSeriesCard';

/** The invite sheet's type for a test series. */
const SERIES_OBJECT = 3;

const actions = { enrollZelraCourseInSubscription, raiseSuccess };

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
  const currentGoal = useRootSelector(selectCurrentGoal);
  const series = useMarked(props.series);
  const [dialog, setDialog] = useState<'leave' | 'unlock'>();
  const isPending = useRef(false);
  const { hasPlan, isLight } = goalAccess(user, goal.uid);

  const track = (click: ClickName, interactionType: LoadName) =>
    interactionTimer.trackActionEvent(click, { screenName, interactionType });

  function open() {
    track(CLICK_EVENT_NAMES.ON_ZELRA_TEST_SERIES_CLICK, SCREEN_LOAD_NAMES.ZELRA_COURSE_SCREEN_LOAD);
    testSeriesAnalytics.sendTestSeriesViewed(currentGoal?.uid, currentGoal?.name, series);
    navigationHelper.gotoTestSeriesPage(navigation, series.uid, false, isLinkMode);
  }

  function openLiveTest() {
    const testUid = series.isLiveNow && series.nextSession?.properties.uid;
    if (testUid && navigation.isFocused())
      navigationHelper.goToTestSeriesInstructionsScreen(navigation, testUid);
  }

  async function setEnrolled(isEnrolled: boolean): Promise<boolean> {
    isPending.current = true;
    const response = await bound.enrollZelraCourseInSubscription(series.uid, isEnrolled);
    isPending.current = false;
    return response !== undefined;
  }

  async function enrol() {
    track(CLICK_EVENT_NAMES.ON_ENROLL_CLICK, SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED);
    if (!(await setEnrolled(true))) return;
    testSeriesAnalytics.sendTestSeriesEnrolled(currentGoal?.uid, currentGoal?.name, series);
    if (goal.uid !== currentGoal?.uid)
      bound.raiseSuccess(getEnrolledMessageForGoalMismatch(true, isLight, goal.name));
    if (isLinkMode) openLiveTest();
  }

  function askToLeave(isAsking: boolean) {
    setDialog(isAsking ? 'leave' : undefined);
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.UNENROLL_MODEL_TOGGLE_RESOLVED, {
      meta: { isVisible: isAsking },
    });
  }

  async function leave() {
    track(CLICK_EVENT_NAMES.CONFIRM_UNENROLL_CLICK, SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED);
    askToLeave(false);
    if (await setEnrolled(false))
      testSeriesAnalytics.sendTestSeriesUnenrolled(currentGoal?.uid, currentGoal?.name, series);
  }

  function toggle() {
    if (!series.uid || isPending.current) return;
    if (series.isEnrolled) {
      if (isLinkMode) openLiveTest();
      else askToLeave(true);
    } else if (user?.platform_unlock?.is_platform_unlocked === false) setDialog('unlock');
    else enrol();
  }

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
        onPressEnroll={toggle}
        style={isInRow ? IN_ROW : IN_LIST}
      />
      {dialog === 'leave' && (
        <ConfirmModal
          headerMessage="Are you sure you want to unenroll?"
          buttonText="Unenroll"
          actionConfirmation={leave}
          setModalVisible={() => askToLeave(false)}
        />
      )}
      {dialog === 'unlock' && (
        <FreeUserAttributionBS
          type={SERIES_OBJECT}
          uid={series.uid}
          goalId={goal.uid}
          onClose={() => setDialog(undefined)}
          callback={enrol}
        />
      )}
    </>
  );
}

const IN_LIST = { marginHorizontal: T.SPACING_SMALL, marginVertical: T.SPACING_TINY };
const IN_ROW = { width: 0.75 * T.SCREEN_WIDTH };
