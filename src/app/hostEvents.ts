import { type AddressedHome, findAddressedHome, goalHomeParams } from '@kovani/app/navigation/addressedHomes';
import { getPath } from '@kovani/app/navigation/operations/addresses';
import { navigate, RESET } from '@kovani/app/router/actions';
import { eventServerClient, MetricName } from '@kovani/app/services/eventServerClient';
import { hydrateTtkQmvData } from '@kovani/app/store/salesSheets/hydrateTtkQmvData';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { updatePipVideoMode } from '@kovani/app/store/slices/constants';
import { getAppRouter, selectCurrentRoute } from '@kovani/app/store/slices/nav';
import {
  clearTalkStausAndQuestions,
  me,
  resetDeepLinkUrl,
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
  setDeepLinkUrl,
} from '@kovani/app/store/slices/user';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { onHostEvent } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';
import { takeFollowedGoals, takeProfile } from './launch';

const { dispatch, getState } = store;

/** What the app does when the host app reports something. A host may leave out any part of an event. */
export const listenToHost = (): readonly Subscription[] => [
  onHostEvent('onUrlChange', ({ url }) => openAddress(readText(url))),
  onHostEvent('onPipVideo', ({ pipOn }) => dispatch(updatePipVideoMode(readFlag(pipOn)))),
  onHostEvent('onLoginOrSignUp', () => {
    talkBottomSheetTimer.stop();
    dispatch(clearTalkStausAndQuestions());
  }),
  onHostEvent('onPrivateUserUpdated', ({ user_me }) => takeProfile(user_me)),
  onHostEvent('onFollowedGoalsFetch', ({ followed_objective }) => takeFollowedGoals(followed_objective)),
  onHostEvent('onPdfDownload', ({ has_annotation }) =>
    eventServerClient.sendData(MetricName.PPT_DOWNLOAD, readFlag(has_annotation)),
  ),
  onHostEvent('on_ttk_qmv_data_change', (json) => dispatch(hydrateTtkQmvData(json))),
];

/** Opens the page or the home that an address names; any other address changes nothing. */
function openAddress(url: string): void {
  const path = getPath(url);
  if (path === undefined) return;
  if (selectCurrentRoute(getState()) === 'Main') {
    // The first route takes it like the launch's own address: it settles the goal and then makes way.
    dispatch({ type: RESET, routes: [{ routeName: 'Main', params: { internalResetLink: url } }] });
    return;
  }
  const home = findAddressedHome(url);
  if (home) {
    openHome(home, url);
    return;
  }
  const router = getAppRouter();
  const page = router.getActionForPathAndParams(path.split('?')[0] ?? '');
  if (!page) return;
  const query = router.pickLinkParams(page.routeName, getUrlParams(path));
  // A home that is still on its way must not come over the page.
  dispatch(resetDeepLinkUrl());
  dispatch(navigate({ ...page, key: `key_url_change_${path}`, params: { ...query, ...page.params } }));
}

/** Which home it is depends on the learner's plans of this moment. */
async function openHome(home: AddressedHome, url: string): Promise<void> {
  dispatch(setDeepLinkUrl(url));
  const answer = await dispatch(me(true));
  const auth = selectLaunchProperties(getState());
  // The host has opened another address meanwhile.
  if (auth.url !== url) return;
  dispatch(resetDeepLinkUrl());
  if (!answer) return;
  const currentGoalUid = selectCurrentGoal(getState())?.uid;
  const ownGoalUid = currentGoalUid || auth.zelra_subscribed_goal_default || auth.user_default_goal_id;
  const params = goalHomeParams(home, selectUser(getState()), ownGoalUid);
  dispatch(navigate({ routeName: 'GoalHome', key: 'navigation_reset', params }));
}
