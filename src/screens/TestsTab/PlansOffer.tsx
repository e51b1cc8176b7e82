/*
 * Draws the card that offers a goal's plans, fed from the store by the goal's uid. The user's
 * access decides whether the card speaks of an expired plan or a payment still due, and a press
 * records the click and then opens the plans with the goal and the source of the purchase.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import { selectGoalInfo, selectPendingPayment } from '@kovani/app/store/slices/zelra';
import { GetSubscriptionCard } from '@kovani/app/ui-components/composite/cards/GetSubscriptionCard';
import {
  type EventRedirection,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';

interface Props extends ScreenProps {
  readonly goal: { readonly uid: string; readonly name: string };
  readonly screenName: string;
  /** Where a purchase began, for analytics. */
  readonly source: string;
  readonly eventRedirection: EventRedirection;
}

/** Says how many tests a plan of the goal has, and leads to the plans. */
export function PlansOffer({ navigation, goal, screenName, source, eventRedirection }: Props) {
  const user = useRootSelector(selectUser);
  const pendingPayment = useRootSelector((state) => selectPendingPayment(state, goal.uid));
  // A flag for the user as a whole, unlike the payment above, which is looked up for this goal.
  // Either of them is enough to show the card as pending.
  const isPaymentPending = Boolean(useRootSelector(selectLaunchProperties).pending_payment);
  // Stays 0 until the goal's details are in the store. The title then reads "More Tests"; with a
  // count of 250 it reads "250+ Tests".
  const testsCount = useRootSelector((state) => selectGoalInfo(state, goal.uid))?.tests_count ?? 0;
  const { isExpired, isPaymentDue } = goalAccess(user, goal.uid, pendingPayment);
  return (
    <GetSubscriptionCard
      label="Access more than"
      title={`${testsCount > 0 ? `${testsCount}+` : 'More'} Tests`}
      subtitle={goal.name && `for ${goal.name}`}
      isSubscriptionExpired={isExpired}
      isPendingPayment={isPaymentDue || isPaymentPending}
      goalUid={goal.uid}
      handleEvent={eventRedirection}
      onActionPress={() => {
        // Tracked before the navigation, with the name of the screen load that is expected to
        // follow.
        interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_GET_SUBSCRIPTION_CLICK, {
          screenName,
          interactionType: SCREEN_LOAD_NAMES.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD,
        });
        openPlans(navigation, user, { goal, source });
      }}
      style={STYLE}
    />
  );
}

/**
 * Made once, outside the component, so the card gets the same object on every render.
 */
const STYLE = { margin: T.SPACING_SMALL };
