import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import { useActions, useRootSelector } from '@kovani/app/store/hooks';
import { enrollOrUnenrollInBatch } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { enrollZelraCourseInSubscription } from '@kovani/app/store/slices/zelra';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { TAP_GUARD_TIME } from '@kovani/platform/ui/TapGuard';
import { useRef, useState } from 'react';

/** The invite sheet's types. */
const COURSE_OBJECT = 1;
const SERIES_OBJECT = 3;

const actions = { enrollZelraCourseInSubscription, enrollOrUnenrollInBatch };

interface Options {
  /** As `useMarked` returns it. */
  readonly course: Programme | BatchModel;
  readonly goalUid: string;
  readonly screenName: string;
  /** Called once the server has taken the change. */
  readonly onChanged: (isEnrolled: boolean, responseTime: number) => void;
}

/** Enrols the learner in a course or batch from its card, and lets them leave it. Render `dialogs` with the card. */
export function useEnrolment({ course, goalUid, screenName, onChanged }: Options) {
  const bound = useActions(actions, screenName);
  const isLocked = useRootSelector(selectUser)?.platform_unlock?.is_platform_unlocked === false;
  const [dialog, setDialog] = useState<'leave' | 'unlock'>();
  const isPending = useRef(false);
  const isTestSeries = !course.isBatch && course.isTestSeries;

  async function change(isEnrolled: boolean) {
    interactionTimer.trackActionEvent(
      isEnrolled ? CLICK_EVENT_NAMES.ON_ENROLL_CLICK : CLICK_EVENT_NAMES.CONFIRM_UNENROLL_CLICK,
      { screenName, interactionType: SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED },
    );
    isPending.current = true;
    const startedAt = Date.now();
    const send = course.isBatch ? bound.enrollOrUnenrollInBatch : bound.enrollZelraCourseInSubscription;
    const response = await send(course.uid, isEnrolled);
    const end = () => {
      isPending.current = false;
    };
    // The second tap of a double tap must not ask whether to leave the course.
    if (response && isEnrolled) setTimeout(end, TAP_GUARD_TIME);
    else end();
    if (response) onChanged(isEnrolled, Date.now() - startedAt);
  }

  function showLeaveDialog(isVisible: boolean) {
    setDialog(isVisible ? 'leave' : undefined);
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.UNENROLL_MODEL_TOGGLE_RESOLVED, {
      meta: { isVisible },
    });
  }

  /** An enrolled learner is asked whether to leave, unless there is something else to do. */
  function toggle(whenEnrolled = () => showLeaveDialog(true)) {
    if (!course.uid || isPending.current) return;
    if (course.isEnrolled) whenEnrolled();
    else if (isLocked) setDialog('unlock');
    else change(true);
  }

  const dialogs = dialog && (
    <Portal>
      {dialog === 'leave' && (
        <ConfirmModal
          headerMessage="Are you sure you want to unenroll?"
          message={isTestSeries ? undefined : 'You might lose access to the course and lesson recordings'}
          buttonText="Unenroll"
          cancelText="Stay enrolled"
          actionConfirmation={() => {
            showLeaveDialog(false);
            change(false);
          }}
          setModalVisible={() => showLeaveDialog(false)}
        />
      )}
      {dialog === 'unlock' && (
        <FreeUserAttributionBS
          type={isTestSeries ? SERIES_OBJECT : COURSE_OBJECT}
          uid={course.uid}
          goalId={goalUid}
          onClose={() => setDialog(undefined)}
          callback={() => change(true)}
        />
      )}
    </Portal>
  );
  return { toggle, dialogs };
}
