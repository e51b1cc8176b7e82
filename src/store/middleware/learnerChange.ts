import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { screenEvents } from '@kovani/app/analytics/screenEvents';
import { clearAppContext, storeAppContextData } from '@kovani/app/services/appContext';
import { signOutOfSite } from '@kovani/app/services/siteSession';
import { clearBreadcrumbs } from '@kovani/platform/telemetry/crashReports';
import type { Middleware } from 'redux';
import { forgetWrites } from '../confirmedWrite';
import { resetRequestQueues } from '../optimisticUpdate';
import { talkBottomSheetTimer } from '../salesSheets/talkBottomSheetTimer';
import { closeAnswerQueues } from '../slices/quiz/answerDelivery';
import type { UserRootState } from '../slices/user';
import { isOtherLearner } from '../slices/user/learner';
import { currentGoalContext } from './eventStore';

/** Clears what modules keep about a learner outside the store. Add any new state of that kind here. */
export function clearLearnerState(): void {
  clearAppContext();
  clearBreadcrumbs();
  signOutOfSite();
  resetRequestQueues();
  forgetWrites();
  closeAnswerQueues();
  interactionTimer.reset();
  screenEvents.updateSourceMeta('');
  talkBottomSheetTimer.stop();
  talkBottomSheetTimer.resetScreenTimes();
}

/** Must come after `eventStoreMiddleware`, which then records the new learner's profile. */
export const learnerChangeMiddleware: Middleware<object, UserRootState> =
  ({ getState }) =>
  (next) =>
  (action) => {
    const earlier = getState();
    const passed = next(action);
    if (isOtherLearner(earlier, getState())) {
      clearLearnerState();
      storeAppContextData(currentGoalContext(getState().user.currentGoal));
    }
    return passed;
  };
