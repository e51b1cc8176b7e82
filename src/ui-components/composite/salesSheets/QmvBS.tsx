/*
 * Connects the counselling sheet to the store: it reads the current goal and user, and reports a
 * tap on the call button with their details. The sheet's look and its record of being shown are
 * left to `QmvBSContent`.
 */
import { ANALYTICS_EVENT_NAMES as EVENTS } from '@kovani/app/analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import { useSelector } from 'react-redux';
import { QmvBSContent } from './QmvBSContent';

interface Props {
  readonly onCallPress: () => void;
  readonly onClose: () => void;
  /** The screen that shows the sheet. */
  readonly routeName?: string;
}

/** Offers a learner without a subscription an immediate call with a counsellor. */
export function QmvBS({ onCallPress, onClose, routeName }: Props) {
  const goal = useSelector(selectCurrentGoal);
  const user = useSelector(selectUser);
  // Must stay below the selectors, since hooks have to run on each render.
  if (!goal) return null;

  const handleCallPress = () => {
    onCallPress();
    // Sent on each tap, after the caller's action, with the current time as session id. An empty
    // goal uid or name is sent as 'NA'; a route 'Home' gives 'bottomsheet_Home'.
    sendSegmentEvent(EVENTS.QMV_CONNECT_FOR_FREE_CLICKED, {
      [KEYS.GOAL_UID_SC]: goal.uid || 'NA',
      [KEYS.GOAL_NAME_SC]: goal.name || 'NA',
      [KEYS.IS_SUBSCRIPTION_ACTIVE_SC]: Boolean(user?.getSubscriptionDetailsForGoal(goal.uid)),
      [KEYS.SESSION_ID]: Date.now(),
      [KEYS.LAST_PRIMARY_SOURCE_SECTION_SC]: routeName ? `bottomsheet_${routeName}` : 'NA',
    });
  };
  return <QmvBSContent onCallPress={handleCallPress} onClose={onClose} />;
}
