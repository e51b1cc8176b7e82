import { NEET_PG_GOAL_UID } from '@kovani/app/models/learnerGoals';
import { unfinishedPayment } from '@kovani/app/models/subscription/PendingPaymentStatus';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import type { Thunk } from '@kovani/app/store/requestAction';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { loadAccessControl } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { isUnknown } from '@kovani/app/store/withOutcome';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { goalToBuy, isSubscribedToGoal } from '../common/paymentGoal';
import { onReturnFromHost, replaceWithHostScreen } from '../common/paymentSteps';
import { loadPendingPayment } from '../common/pendingPayment';

const readParams = paramsReader('PlanSelectionRedirectionScreen', {
  goalUid: readText,
  extraEventsData: readRecord,
  openedAfterChooseSubscription: readFlag,
});

type Destination =
  { readonly to: 'partPayment' | 'plans' } | { readonly to: 'editions'; readonly hasLight: boolean };

/** Resolves with undefined if what decides it failed to load. Who tries again goes on with what is known. */
const findDestination =
  (
    goalUid: string,
    isEditionChosen: boolean,
    isRepeated: boolean,
  ): Thunk<Promise<Destination | undefined>, RootState> =>
  async (dispatch, getState) => {
    const [status, goal, { data: access, failure }] = await Promise.all([
      dispatch(loadPendingPayment(goalUid, true)),
      dispatch(findTopologyNode(goalUid)),
      dispatch(loadAccessControl(goalUid)),
    ]);
    if (!goal || (status === 'unknown' && !isRepeated)) return undefined;
    if (status !== 'unknown' && unfinishedPayment(status) === 'parts') return { to: 'partPayment' };
    const comparesEditions = isSubscribedToGoal(getState(), goalUid) || goalUid === NEET_PG_GOAL_UID;
    if (!goal.isSorvexAvailable || !comparesEditions || isEditionChosen) return { to: 'plans' };
    if (isUnknown(failure) && !isRepeated) return undefined;
    return { to: 'editions', hasLight: access?.tesk_sub_exists === true };
  };

const actions = { findDestination };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  goalUid: goalToBuy(state, navigation, readParams(navigation).goalUid),
});

/** Opens a goal's plans, after any unfinished payment or choice that comes first. */
class PlanSelectionRedirectionScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  #isRepeated = false;

  protected override onScreenMount() {
    this.#redirect();
  }

  readonly #redirect = () => {
    const { navigation, goalUid, findDestination } = this.props;
    const { openedAfterChooseSubscription } = readParams(navigation);
    const isRepeated = this.#isRepeated;
    this.#isRepeated = true;
    this.load(
      () => findDestination(goalUid, openedAfterChooseSubscription, isRepeated),
      (destination) => this.#go(destination),
    );
  };

  #go(destination: Destination) {
    const { navigation, goalUid } = this.props;
    const { extraEventsData } = readParams(navigation);
    const options = { ...navigation.state.openedWith, goalUid, replace: true };
    if (destination.to === 'editions') {
      const editions = { isSorvexAvailablePreFetched: true, teskSubExists: destination.hasLight };
      openRoute(navigation, 'ChooseSubscriptionScreen', { ...options, ...editions });
    } else if (destination.to === 'plans') {
      navigationHelper.gotoZelraSubscriptionPlans(navigation, goalUid, extraEventsData, options);
    } else {
      // As the only screen, this one stays below the payment.
      this.addSubscriptions(onReturnFromHost(navigation, this._goBack));
      const isOpen = replaceWithHostScreen(navigation, () =>
        navigationHelper.gotoCompletePartPaymentScreenFromPricingLanding(navigation, goalUid),
      );
      if (!isOpen) this.goBack();
    }
  }

  protected override renderScreen() {
    if (this.status !== 'failed') return this.getLoader(true);
    return <HeaderlessFailure onRetry={this.#redirect} onBack={this._goBack} />;
  }
}

export default connectScreen(
  'PlanSelectionRedirectionScreen',
  mapState,
  actions,
  PlanSelectionRedirectionScreen,
);
