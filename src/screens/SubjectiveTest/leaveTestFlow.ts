import type { Navigation } from '@kovani/app/navigation/types';
import { EVENT_REFRESH_SUBJECTIVE_DATA, eventBus } from '@kovani/app/services/eventBus';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { RootState } from '@kovani/app/store/store';
import { leaveApp } from '@kovani/platform/device/backKey';
import { activity } from '@kovani/platform/host';

const FLOW_ROUTES = [
  'SubjectiveTestQuestionScreen',
  'TestUploadScreen',
  'UploadPdfScreen',
  'UploadImageScreen',
];

/** Tells the test's pages to reload and closes the flow's screens, or the whole layer if nothing lies below. */
export const leaveTestFlow =
  (navigation: Navigation, quizUid: string): Thunk<void, RootState> =>
  (_dispatch, getState) => {
    eventBus.publish(EVENT_REFRESH_SUBJECTIVE_DATA, quizUid);
    activity.updateTestDetailsScreen?.();
    const isInFlow = getState().nav.routes.map(({ routeName }) => FLOW_ROUTES.includes(routeName));
    const below = isInFlow.lastIndexOf(false, isInFlow.lastIndexOf(true));
    if (below < 0) leaveApp();
    else navigation.pop(isInFlow.lastIndexOf(true) - below);
  };
