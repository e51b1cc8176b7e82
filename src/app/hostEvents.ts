import { type HostEvents, onHostEvent } from '@kovani/platform/host';
import type { Subscription } from '@kovani/platform/types';
import User from '../models/User';
import { findAddressedHome, goalHomeParams } from '../navigation/addressedHomes';
import { getPath } from '../navigation/operations/addresses';
import { navigate } from '../router/actions';
import { eventServerClient } from '../services/eventServerClient';
import { hydrateTtkQmvData } from '../store/salesSheets/hydrateTtkQmvData';
import { talkBottomSheetTimer } from '../store/salesSheets/talkBottomSheetTimer';
import { updatePipVideoMode } from '../store/slices/constants';
import { getAppRouter } from '../store/slices/nav';
import {
  clearTalkStausAndQuestions,
  me,
  resetDeepLinkUrl,
  selectCurrentGoal,
  selectLaunchProperties,
  setDeepLinkUrl,
} from '../store/slices/user';
import { getUrlParams } from '../utils/getUrlParams';
import { readFlag, readText } from '../utils/read';
import { store } from './appStore';
import { takeFollowedGoals, takeProfile } from './launch';

const { dispatch, getState } = store;

type Reactions = { readonly [Name in keyof HostEvents]?: (payload: HostEvents[Name]) => void };

/** What the app does when the host app reports something. A host may leave out any part of an event. */
const reactions = {
  onUrlChange: ({ url }) => void openAddress(readText(url)),
  onPipVideo: ({ pipOn }) => dispatch(updatePipVideoMode(readFlag(pipOn))),
  onLoginOrSignUp() {
    talkBottomSheetTimer.stop();
    dispatch(clearTalkStausAndQuestions());
  },
  onPrivateUserUpdated: ({ user_me }) => takeProfile(user_me),
  onFollowedGoalsFetch: ({ followed_objective }) => takeFollowedGoals(followed_objective),
  onPdfDownload: ({ has_annotation }) =>
    eventServerClient.sendData('PPT_DOWNLOAD', { has_annotation: readFlag(has_annotation) }),
  on_ttk_qmv_data_change: (json) => dispatch(hydrateTtkQmvData(json)),
} satisfies Reactions;

export function listenToHost(): readonly Subscription[] {
  return Object.entries(reactions).map(([name, react]) =>
    onHostEvent(name as keyof typeof reactions, react as (payload: unknown) => void),
  );
}

/** Opens the page or the home that an address names; any other address changes nothing. */
async function openAddress(url: string): Promise<void> {
  const path = getPath(url);
  if (path === undefined) return;
  const home = findAddressedHome(url);
  const router = getAppRouter();
  const action = home ? undefined : router.getActionForPathAndParams(path.split('?')[0] ?? '');
  if (action) {
    const { routeName, params } = action;
    const query = router.pickLinkParams(routeName, getUrlParams(path));
    dispatch(navigate({ routeName, key: `key_url_change_${path}`, params: { ...query, ...params } }));
  }
  if (!home) return;

  // The address counts as open until the home is there, and must not be opened again by a later start.
  dispatch(setDeepLinkUrl(url));
  const { zelra_subscribed_goal_default, user_default_goal_id } = selectLaunchProperties(getState());
  const ownGoal = selectCurrentGoal(getState())?.uid || zelra_subscribed_goal_default || user_default_goal_id;
  const answer = await dispatch(me(true));
  dispatch(resetDeepLinkUrl());
  if (!answer) return;
  const params = goalHomeParams(home, new User(answer.result), ownGoal);
  dispatch(navigate({ routeName: 'GoalHome', key: 'navigation_reset', params }));
}
