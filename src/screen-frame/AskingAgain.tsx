import type { ScreenProps } from '@kovani/app/navigation/types';
import type { Dispatch } from '@kovani/app/store/requestAction';
import { ScreenKey } from '@kovani/app/store/ScreenKey';
import { createScreenKey } from '@kovani/app/store/storeHelpers';
import { LateAnswers } from '@kovani/app/ui-components/status/useLateAnswers';
import { type ReactNode, useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import { Unanswered } from './Unanswered';

interface Props extends ScreenProps {
  readonly screenName: string;
  readonly children: ReactNode;
}

/** Has a page that is no `BaseScreen` ask again for what got no answer. */
export function AskingAgain({ screenName, navigation, children }: Props) {
  const dispatch = useDispatch<Dispatch>();
  const [screenKey] = useState(() => createScreenKey(screenName));
  const [unanswered] = useState(() => new Unanswered(dispatch, screenKey));
  useEffect(() => {
    const subscriptions = unanswered.start(navigation);
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [unanswered, navigation]);
  return (
    <ScreenKey value={screenKey}>
      <LateAnswers value={unanswered}>{children}</LateAnswers>
    </ScreenKey>
  );
}
