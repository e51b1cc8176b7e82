/*
 * Works out from the store's user, the current route and a local flag whether the phone prompt is
 * due, and tells the milestone celebration whether the feed is in front.
 */
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { selectUser } from '@kovani/app/store/slices/user';
import { useState } from 'react';
import { MilestoneCelebration } from './MilestoneCelebration';
import { PhonePrompt } from './PhonePrompt';

interface Props {
  readonly isOnboarded: boolean;
  readonly onVerifyPhone: () => void;
}

/** The dialogs over a signed-in learner's feed, while it is in front. */
export function FeedPrompts({ isOnboarded, onVerifyPhone }: Props) {
  const user = useRootSelector(selectUser);
  const isInFront = useRootSelector(selectCurrentRoute) === 'Explore';
  // Lives as long as this component, so an unverified learner can be asked again after a new
  // mount.
  const [isPhoneAsked, setPhoneAsked] = useState(false);
  // The first name is required because the prompt greets the learner with it.
  const needsPhone = isOnboarded && !isPhoneAsked && user?.firstName && !user.isPhoneVerified;
  const close = () => setPhoneAsked(true);
  return (
    <>
      <MilestoneCelebration isFeedInFront={isInFront} />
      {isInFront && needsPhone && (
        <PhonePrompt
          firstName={user.firstName}
          onPhoneInputPress={() => {
            // Marks the prompt as asked before the verification starts, so it doesn't wait behind
            // it.
            close();
            onVerifyPhone();
          }}
          onClose={close}
        />
      )}
    </>
  );
}
