import { getPath, HOST_LINK_KEY, isClickTrackingUrl } from '@kovani/app/navigation/operations/urls';
import { goalHomeParams, type HomeDestination, resolveUrl } from '@kovani/app/navigation/resolveUrl';
import { navigate, RESET } from '@kovani/app/router/actions';
import { eventServerClient, MetricName } from '@kovani/app/services/eventServerClient';
import { followHostChanges } from '@kovani/app/store/hostChanges';
import { hydrateTtkQmvData } from '@kovani/app/store/salesSheets/hydrateTtkQmvData';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { updatePipVideoMode } from '@kovani/app/store/slices/constants';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import {
  clearTalkStausAndQuestions,
  me,
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
} from '@kovani/app/store/slices/user';
import { onHostEvent } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';
import { storeFollowedGoals, storeProfile } from './launch';

const { dispatch, getState } = store;

/** Subscribes to the host app's events. Any field of an event may be missing. */
export const listenToHost = (): readonly Subscription[] => [
  onHostEvent('onUrlChange', ({ url }) => openUrl(readText(url))),
  onHostEvent('onPipVideo', ({ pipOn }) => dispatch(updatePipVideoMode(readFlag(pipOn)))),
  onHostEvent('onLoginOrSignUp', () => {
    talkBottomSheetTimer.stop();
    dispatch(clearTalkStausAndQuestions());
  }),
  onHostEvent('onPrivateUserUpdated', ({ user_me }) => {
    // An event can come late, but something has changed.
    if (!storeProfile(user_me)) dispatch(me(true));
  }),
  onHostEvent('onFollowedGoalsFetch', ({ followed_objective }) => storeFollowedGoals(followed_objective)),
  onHostEvent('onPdfDownload', ({ has_annotation }) =>
    eventServerClient.sendData(MetricName.PPT_DOWNLOAD, readFlag(has_annotation)),
  ),
  onHostEvent('on_ttk_qmv_data_change', (json) => dispatch(hydrateTtkQmvData(json))),
  ...followHostChanges(dispatch),
];

/** Opens the screen or home that a URL points to; unknown URLs are ignored. */
function openUrl(url: string): void {
  const path = getPath(url);
  if (path === undefined || isClickTrackingUrl(url)) return;
  if (selectCurrentRoute(getState()) === 'Main') {
    // The first route handles it like a launch URL: it sets the goal, then navigates.
    dispatch({ type: RESET, routes: [{ routeName: 'Main', params: { internalResetLink: url } }] });
    return;
  }
  const { home, page } = resolveUrl(url, 'path') ?? {};
  if (page) dispatch(navigate({ ...page, key: HOST_LINK_KEY + path }));
  if (home) openHome(home);
}

/** The profile is refreshed with it, because a goal's home depends on the learner's current plans. */
function openHome(home: HomeDestination): void {
  const auth = selectLaunchProperties(getState());
  const currentGoalUid = selectCurrentGoal(getState())?.uid;
  const ownGoalUid = currentGoalUid || auth.zelra_subscribed_goal_default || auth.user_default_goal_id;
  const params = { ...goalHomeParams(home, selectUser(getState()), ownGoalUid), refreshesProfile: true };
  dispatch(navigate({ routeName: 'GoalHome', key: 'navigation_reset', params }));
}
