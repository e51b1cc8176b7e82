import {
  EVENT_BUS_CHECK_FOR_VERIFICATION,
  EVENT_BUS_ONBOARDING_COMPLETED,
  eventBus,
} from '@kovani/app/services/eventBus';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectUser } from '@kovani/app/store/slices/user';
import { useEffect, useRef } from 'react';

/**
 * Verification and onboarding happen in the host app, and show here only as a changed profile. The events are
 * published after rendering, so that the screens already have that profile.
 */
export function ProfileEvents() {
  const user = useRootSelector(selectUser);
  const previous = useRef(user);
  useEffect(() => {
    const before = previous.current;
    previous.current = user;
    if (!user || before?.uid !== user.uid) return;
    if (before.isPhoneVerified !== user.isPhoneVerified || before.isEmailVerified !== user.isEmailVerified) {
      eventBus.publish(EVENT_BUS_CHECK_FOR_VERIFICATION);
    }
    if (before.startOnboarding && !user.startOnboarding)
      eventBus.publish(EVENT_BUS_ONBOARDING_COMPLETED, true);
  }, [user]);
  return null;
}
