import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { goalHomeTarget } from '@kovani/app/navigation/homeTabs';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { hasPlanFor } from '@kovani/app/navigation/resolveUrl';
import { ZELRA_DRAWER, ZELRA_MAIN } from '@kovani/app/navigation/routeNames';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { findVisit } from '@kovani/app/router/levels';
import { AskingAgain } from '@kovani/app/screen-frame/AskingAgain';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { findOwnGoalUid, loadCurrentGoal, supersedeGoalRequests } from '@kovani/app/store/loadCurrentGoal';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  resetSyllabusDeeplinkRedirectionUrl,
  setSyllabusDeeplinkRedirectionUrl,
} from '@kovani/app/store/slices/syllabus';
import { readNewestProfile, selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { AppStore, RootState } from '@kovani/app/store/store';
import { withReason } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import type { FailureTexts } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { readFlag, readNumber, readOptionalText, readText } from '@kovani/platform/read';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from 'react-redux';

const readParams = paramsReader('GoalHome', {
  goalId: readOptionalText,
  isSubscribed: (value) => (value === undefined || value === null ? undefined : Boolean(value)),
  drawerNav: readOptionalText,
  tabIndex: readNumber,
  syllabusUrl: readText,
  isD7Flow: readFlag,
  refreshesProfile: readFlag,
});

export default function GoalHome(props: ScreenProps) {
  return (
    <AskingAgain screenName="GoalHome" navigation={props.navigation}>
      <HomeOpener {...props} />
    </AskingAgain>
  );
}

/** Makes a goal the current one and resets the stack to its home. */
function HomeOpener({ navigation }: ScreenProps) {
  const store = useStore() as AppStore;
  const dispatch = useRootDispatch();
  const [failure, setFailure] = useState<FailureTexts>();
  const refresh = useRef<Promise<unknown>>(null);

  const openHome = useCallback(async () => {
    setFailure(undefined);
    const { goalId, tabIndex, syllabusUrl, isD7Flow, refreshesProfile } = readParams(navigation);
    let { isSubscribed, drawerNav } = readParams(navigation);
    if (refreshesProfile) {
      // On a dead connection, the stored profile will do.
      refresh.current ??= store.dispatch(readNewestProfile());
      if (drawerNav === ZELRA_DRAWER || drawerNav === ZELRA_MAIN) {
        await refresh.current;
        isSubscribed = hasPlanFor(selectUser(store.getState()), goalId);
        drawerNav = undefined;
      }
    }
    const isOpen = () => findVisit(store.getState().nav, navigation.state.visit) !== undefined;
    const [loading, getReason] = withReason(() => dispatch(ensureCurrentGoal(isOpen, goalId, isSubscribed)));
    const goal = await loading;
    if (!navigation.isFocused()) return;
    // Discard any URL that an earlier home's tab never handled.
    store.dispatch(
      syllabusUrl ? setSyllabusDeeplinkRedirectionUrl(syllabusUrl) : resetSyllabusDeeplinkRedirectionUrl(),
    );
    const home = goal && goalHomeTarget(goal, drawerNav, tabIndex, isD7Flow);
    setFailure(home && navigation.reset([home]) ? undefined : { text: getReason() });
  }, [navigation, store, dispatch]);

  // A link may open a screen on top before the goal loads; the home then opens when the learner comes back.
  useEffect(() => {
    const focus = navigation.addListener('focus', openHome);
    return () => focus.remove();
  }, [navigation, openHome]);

  if (failure) {
    return (
      <HeaderlessFailure
        heading="This home can't be opened now"
        text={failure.text}
        onRetry={openHome}
        onBack={() => navigationHelper.handleBackListeners({ navigation })}
      />
    );
  }
  return (
    <ScreenWrapper>
      <ScreenLoader />
    </ScreenWrapper>
  );
}

/** Resolves to nothing if the goal can't be loaded. */
const ensureCurrentGoal =
  (
    isWanted: () => boolean,
    requestedUid: string | undefined,
    isSubscribed: boolean | undefined,
  ): Thunk<Promise<CurrentGoal | undefined>, RootState> =>
  async (dispatch, getState) => {
    const uid = requestedUid || (await dispatch(findOwnGoalUid()));
    if (!uid) return undefined;
    const current = selectCurrentGoal(getState());
    const hasPlan = isSubscribed ?? goalAccess(selectUser(getState()), uid).hasPlan;
    const isCurrent = current?.uid === uid && current.isSubscribed === hasPlan;
    if (!isCurrent) return dispatch(loadCurrentGoal(uid, hasPlan, isWanted));
    supersedeGoalRequests();
    return current;
  };
