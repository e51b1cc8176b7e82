import { addToPlannerAnalytics } from '@kovani/app/analytics/catalogues/coursePageAnalytics';
import type Programme from '@kovani/app/models/course/Programme';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useActions } from '@kovani/app/store/hooks';
import { clearError, raiseSuccess } from '@kovani/app/store/slices/error';
import { updateSchedulePage } from '@kovani/app/store/slices/user';
import {
  fetchProgrammeDetails,
  removeCourseFromPlanner,
  selectLessons,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { customConnect } from '@kovani/app/store/storeHelpers';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { showToast } from '@kovani/platform/ui/toast';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { PlannerCard } from './PlannerCard';
import { PlannerSheet } from './PlannerSheet';

const actions = {
  clearError,
  fetchProgrammeDetails,
  raiseSuccess,
  removeCourseFromPlanner,
  updateSchedulePage,
};

interface OwnProps {
  readonly course: Programme;
  /** The learner has just enrolled in a course that needs planning. */
  readonly opensAtOnce: boolean;
  readonly onOpenedAtOnce: () => void;
}

const mapState = (state: RootState, { course }: OwnProps) => ({
  hasWatchedAtLeastOneSession: Boolean(
    selectLessons(state, course.uid)?.all?.some(({ properties }) => properties.has_watched),
  ),
});

type Props = OwnProps & ReturnType<typeof mapState>;

/** Leaves time for the enrolment's success message to show. */
const OPENING_PAUSE = 100;

/** Manages the course's planner entry. The planner itself is a host screen. */
function CoursePlannerView(own: Props) {
  const props = { ...own, ...useActions(actions, 'CoursePlanner') };
  const { course, opensAtOnce } = props;
  const goalUid = usePageGoal()?.uid;
  const { uid, name, goal, plannerSchedule } = course;
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const about = [goal.uid, goal.name, uid, name, course.isTestSeries ? 'Test Series' : 'Course'] as const;

  function reload() {
    props.fetchProgrammeDetails(uid, goalUid);
    props.updateSchedulePage();
  }

  const openAddToPlannerFlow = (isNewlyEnrolled = false) =>
    openInHost(
      'addOrEditCoursesInPlanner',
      uid,
      name,
      props.hasWatchedAtLeastOneSession,
      isNewlyEnrolled,
      { ...plannerSchedule, total_sessions: course.itemsCount },
      () => {
        props.raiseSuccess('The change will reflect on planner in a few minutes.');
        reload();
      },
    );

  function openAfterEnrolment() {
    props.clearError();
    openAddToPlannerFlow(true);
    props.onOpenedAtOnce();
  }
  useTimeout(openAfterEnrolment, opensAtOnce ? OPENING_PAUSE : undefined);

  async function removeFromPlanner() {
    setIsSheetOpen(false);
    if (!(await props.removeCourseFromPlanner(uid))) return;
    addToPlannerAnalytics.sendAddToPlannerRemoved(...about);
    showToast('Removed from planner', { gravity: 'bottom' });
    reload();
  }

  if (!plannerSchedule) return null;
  return (
    <>
      <PlannerCard
        plannerSchedule={plannerSchedule}
        onPressAdd={() => {
          addToPlannerAnalytics.sendAddToPlannerClicked(...about);
          openAddToPlannerFlow();
        }}
        onPressMore={() => setIsSheetOpen(true)}
      />
      {isSheetOpen && (
        <Portal>
          <PlannerSheet
            courseName={name}
            onClose={() => setIsSheetOpen(false)}
            onPressEdit={() => {
              setIsSheetOpen(false);
              openAddToPlannerFlow();
            }}
            onPressRemove={removeFromPlanner}
          />
        </Portal>
      )}
    </>
  );
}

export const CoursePlanner = customConnect(mapState)(CoursePlannerView);
