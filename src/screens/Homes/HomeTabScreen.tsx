/*
 * Runs the life of a home's first tab: it requests the list on mount, on a change of goal and on
 * reconnection, and draws it between the verification nudge and the update snack bar. Subclasses
 * supply the requests and the list itself. If loadList returns null, the tab waits for the request
 * already under way and sends its own should that one fail, which depends on the subclass
 * overriding list.
 */
import { getTabRouteNameForZelra } from '@kovani/app/navigation/homeTabs';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import {
  EVENT_BUS_CHECK_FOR_VERIFICATION,
  EVENT_BUS_TAB_CHANGE_ZELRA,
  eventBus,
} from '@kovani/app/services/eventBus';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { streakActions } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { activity, onHostEvent } from '@kovani/platform/host';
import type { ReactNode } from 'react';

export const selectHomeTab = (state: RootState) => ({
  user: selectUser(state),
  currentGoal: selectCurrentGoal(state),
});

interface State extends BaseScreenState {
  readonly isUpdateReady?: boolean;
}

/** A home's first tab: one list under the home header. */
export abstract class HomeTabScreen<
  Props extends ConnectedProps<typeof selectHomeTab, typeof streakActions>,
> extends BaseScreen<Props, State> {
  override state: State = {};

  /** Requests the first page; quietly if the list holds an older one. */
  protected abstract update(): Promise<unknown> | null;
  /** Requests it for a learner who has pulled the list. */
  protected abstract reload(): Promise<unknown> | null;
  protected abstract renderList(): ReactNode;

  /** The request when the tab opens; null if the launch has sent it. */
  protected loadList() {
    return this.update();
  }

  /** A list that is requested at launch. */
  protected get list(): Pick<PagedListState<unknown>, 'isFetching' | 'failed'> | undefined {
    return undefined;
  }

  /**
   * True from the moment loadList returns null until the list is seen not fetching.
   */
  #awaitsLaunch = false;

  /**
   * Sets the flag both ways, so a request sent for a new goal also ends the wait begun for the old
   * one.
   */
  #loadAtFirst() {
    this.#awaitsLaunch = this.loadList() === null;
  }

  protected get goalUid(): string {
    return this.props.currentGoal?.uid ?? '';
  }

  protected override onScreenMount() {
    const { navigation } = this.props;
    // Passes a function rather than the goal, so a caller gets the goal of that moment and not the
    // one at mount.
    navigation.setParams({ getCurrentGoal: () => this.props.currentGoal });
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    this.updateInternetConnectionStatus();
    // With no goal yet nothing is requested; componentDidUpdate does it when the uid goes from
    // undefined to a value.
    if (this.goalUid) this.#loadAtFirst();
    this.keepCurrent(() => (this.goalUid ? this.update() : null));
    // The optional call skips hosts that lack this method.
    activity.isUpdateReadyTobeInstalled?.((isUpdateReady) => this.setState({ isUpdateReady }));
    this.addSubscriptions(
      onHostEvent('onRefreshTriggered', () => this.updatePage()),
      onHostEvent('onUpdateDownloaded', () => this.setState({ isUpdateReady: true })),
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
      eventBus.subscribe(EVENT_BUS_TAB_CHANGE_ZELRA, (index) => {
        const tab = getTabRouteNameForZelra(index, this.props.currentGoal);
        if (tab) navigation.navigate(tab);
      }),
    );
    // Published after the subscriptions above, so this screen's own handler is there to receive
    // it.
    eventBus.publish(EVENT_BUS_CHECK_FOR_VERIFICATION);
  }

  override componentDidUpdate(previous: Readonly<Props>, before: State) {
    if (previous.currentGoal?.uid !== this.props.currentGoal?.uid) {
      // A new goal takes precedence over a return of the connection, so an update that brings both
      // doesn't send two requests.
      if (this.goalUid) this.#loadAtFirst();
    } else if (before.isOffline && !this.state.isOffline) this.updatePage();
    if (!this.#awaitsLaunch || this.list?.isFetching) return;
    // Cleared before the retry, so an update caused by that request can't send another.
    this.#awaitsLaunch = false;
    // Only what this page has asked for itself is asked for again.
    if (this.list?.failed) this.loadList();
  }

  /** Pull-to-refresh props for the list. */
  protected get pull() {
    return { refreshing: this.status === 'refreshing', onRefresh: this.#refresh };
  }

  readonly #refresh = () => this.refresh(() => this.reload());

  protected override renderScreen() {
    const { verifyMobile, isUpdateReady } = this.state;
    return (
      <ScreenWrapper style={{ backgroundColor: this.props.theme.colors.bg }}>
        {verifyMobile !== undefined && this.renderVerifyNudge(verifyMobile)}
        {this.renderList()}
        {isUpdateReady && this.renderUpdateSnackBar()}
      </ScreenWrapper>
    );
  }
}
