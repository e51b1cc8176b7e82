/*
 * Gathers what the syllabus screens share: a selector for the learner's state, a set of actions
 * and an abstract screen class built on both. A subclass spreads the selector's result into its
 * props, and the class works out the goal's uid and the plan access from those props on each read,
 * so it caches neither. The plans button takes its label from that access, and a press reports the
 * click before opening the plans. Subclasses supply `names` and `handleEvent`, which the shared
 * button and its handler rely on.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { PendingPaymentStatus } from '@kovani/app/models/subscription/PendingPaymentStatus';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import {
  type LaunchProperties,
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
} from '@kovani/app/store/slices/user';
import { fetchPendingPaymentStatus, selectPendingPayment } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { Button } from '@kovani/app/ui-components/controls/Button';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';

/**
 * Subclasses spread these into their own actions; `SyllabusScreenProps` is typed from this object,
 * so an action added here becomes a required prop of each syllabus screen.
 */
export const syllabusActions = { handleEvent, fetchPendingPaymentStatus };

/** The learner, the current goal and the learner's access to it. */
export function selectSyllabusLearner(state: RootState) {
  // Read first because the pending payment is looked up by this goal's uid. With no goal the
  // lookup key is ''.
  const currentGoal = selectCurrentGoal(state);
  return {
    auth: selectLaunchProperties(state),
    user: selectUser(state),
    currentGoal,
    pendingPayment: selectPendingPayment(state, currentGoal?.uid ?? ''),
    currentRoute: selectCurrentRoute(state),
  };
}

export interface SyllabusScreenProps extends BaseScreenProps, BoundActionCreators<typeof syllabusActions> {
  readonly auth: LaunchProperties;
  readonly currentGoal: CurrentGoal | null;
  readonly pendingPayment?: PendingPaymentStatus;
  /**
   * Has to be a prop: a change of route then reaches `shouldComponentUpdate`, which is what lets
   * the screen render again on return.
   */
  readonly currentRoute?: string;
}

/** The base class of syllabus screens; provides plan access and navigation to the plans. */
export abstract class SyllabusScreen<
  Props extends SyllabusScreenProps = SyllabusScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends BaseScreen<Props, State> {
  /** The screen's name in timing events, and its purchase source. */
  protected abstract readonly names: { readonly screen: string; readonly source: string };
  abstract readonly handleEvent: EventRedirection;

  /** Skip re-renders while the screen is covered. */
  override shouldComponentUpdate({ currentRoute, navigation }: Readonly<Props>): boolean {
    // React stores the new props and state even when this returns false, so the render on return
    // shows whatever arrived in between. `componentDidUpdate` is skipped together with the render.
    return currentRoute === navigationHelper.getThisRouteName(navigation);
  }

  protected get goalUid(): string {
    return this.props.currentGoal?.uid ?? '';
  }

  protected get access() {
    return goalAccess(this.props.user, this.goalUid, this.props.pendingPayment);
  }

  protected checkPendingPaymentStatus() {
    // A status already in the props is not requested again.
    if (!this.props.pendingPayment) this.props.fetchPendingPaymentStatus(this.goalUid);
  }

  /**
   * An arrow property, so it can be handed over as `onPress` unbound. `names` is read at the
   * press, when the subclass's fields have long been set.
   */
  readonly gotoZelraSubscriptionPricing = () => {
    const { user, currentGoal, navigation } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_GET_SUBSCRIPTION_CLICK, {
      screenName: this.names.screen,
      interactionType: SCREEN_LOAD_NAMES.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD,
    });
    const goal = { uid: this.goalUid, name: currentGoal?.name ?? '' };
    openPlans(navigation, user, { goal, source: this.names.source });
  };

  protected renderPlansButton() {
    return (
      <Button
        size="fullWidth"
        label={this.access.plansLabel}
        onPress={this.gotoZelraSubscriptionPricing}
        uiKey={PROFILE_UI_KEYS.GET_SUBSCRIPTION_BUTTON}
        eventData="-"
        eventExtraData={purchaseDetails(this.props.user, this.goalUid)}
        eventRedirection={this.handleEvent}
      />
    );
  }
}
