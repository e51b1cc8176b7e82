import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { goalHomeTarget } from '@kovani/app/navigation/homeTabs';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { loadCurrentGoal } from '@kovani/app/store/loadCurrentGoal';
import {
  resetSyllabusDeeplinkRedirectionUrl,
  setSyllabusDeeplinkRedirectionUrl,
} from '@kovani/app/store/slices/syllabus';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { AppStore } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { readNumber, readOptionalText, readText } from '@kovani/platform/read';
import { useCallback, useEffect, useState } from 'react';
import { useStore } from 'react-redux';

/** Makes a goal the learner's current one and leads to its home, which then is the only open route. */
export default function GoalHome({ navigation }: ScreenProps) {
  const store = useStore() as AppStore;
  const [hasFailed, setFailed] = useState(false);

  const openHome = useCallback(async () => {
    setFailed(false);
    const { goalId, isSubscribed, drawerNav, tabIndex, syllabusUrl } = navigation.state.params;
    const goal = await settleGoal(store, readOptionalText(goalId), isSubscribed);
    if (!navigation.isFocused()) return;
    // An address that never reached the tab of an earlier home is forgotten.
    const waiting = readText(syllabusUrl);
    store.dispatch(
      waiting ? setSyllabusDeeplinkRedirectionUrl(waiting) : resetSyllabusDeeplinkRedirectionUrl(),
    );
    setFailed(!goal || !navigation.reset([goalHomeTarget(goal, drawerNav, readNumber(tabIndex))]));
  }, [navigation, store]);

  // A link may open a page above this one before the goal has come; the home then waits for the learner's return.
  useEffect(() => {
    const focus = navigation.addListener('focus', openHome);
    return () => focus.remove();
  }, [navigation, openHome]);

  return (
    <ScreenWrapper>
      {hasFailed ? (
        <FailureView
          heading="This home can't be opened now"
          text="Try again in a moment"
          onRetry={openHome}
        />
      ) : (
        <ScreenLoader />
      )}
    </ScreenWrapper>
  );
}

/** Nothing when the server doesn't tell about the goal. */
async function settleGoal(
  { dispatch, getState }: AppStore,
  askedUid: string | undefined,
  isSubscribed: unknown,
): Promise<CurrentGoal | undefined> {
  const current = selectCurrentGoal(getState());
  const uid = askedUid ?? current?.uid;
  if (!uid) return undefined;
  const isHeld = Boolean(isSubscribed ?? selectUser(getState())?.zelraSubscriptionUids.includes(uid));
  const isSettled = current?.uid === uid && current.isSubscribed === isHeld;
  return isSettled ? current : dispatch(loadCurrentGoal(uid, isHeld));
}
