import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import {
  EVENT_BUS_DRAWER_MENU_TAPPED,
  EVENT_BUS_OFFLINE_ONLINE_SWITCH,
  EVENT_BUS_QMV_BS_TIMEOUT,
  EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT,
  eventBus,
} from '@kovani/app/services/eventBus';
import { storage } from '@kovani/app/services/storage';
import type { ThemedProps } from '@kovani/app/theme/ThemeContext';
import { QmvBS } from '@kovani/app/ui-components/composite/salesSheets/QmvBS';
import { TalkToKovaniBS } from '@kovani/app/ui-components/composite/salesSheets/TalkToKovaniBS';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { type FailureTexts, FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { QMV_DEFAULT_TIMEOUT } from '@kovani/app/utils/constants';
import { lockToPortrait } from '@kovani/platform/device/orientation';
import { activity } from '@kovani/platform/host';
import { isConnected } from '@kovani/platform/network/connectivity';
import type { Subscription } from '@kovani/platform/types';
import { Component, type ReactNode } from 'react';
import {
  type CollapsingBar,
  collapsingBarTranslate,
  createCollapsingBar,
  listenToCollapsingBar,
  type RunningScroll,
} from './collapsingBar';
import { FloatingButton, type FloatingButtonProps } from './FloatingButton';
import { LoginModal } from './LoginModal';
import { OfflineView, type OfflineViewOptions } from './OfflineView';
import { type PaymentMethod, PaymentNudge } from './PaymentNudge';
import { ReportOptions } from './ReportOptions';
import { UpdateBar } from './UpdateBar';
import { VerifyNudge } from './VerifyNudge';

/** The learner has found the drawer; the menu button needs no dot any more. */
const DRAWER_MENU_TAPPED = 'drawerMenuTapped';

/** The pause in which a sheet slides away before the next screen opens. */
const SHEET_CLOSE_TIME = 100;

export interface BaseScreenProps extends ScreenProps, ThemedProps {
  readonly user?: User | null;
  readonly currentRoute?: string;
  readonly streakDataLoading?: boolean;
  readonly streakLastUpdated?: number | null;
  readonly loadStreakData?: () => unknown;
  readonly updateStreakLoadTime?: (time: number) => unknown;
}

export interface BaseScreenState {
  readonly isOffline?: boolean;
  readonly showLoginModal?: boolean;
  readonly showReportOptions?: boolean;
  /** The learner still has to confirm the phone number or, with false, the e-mail address. */
  readonly verifyMobile?: boolean;
  readonly isTalkSheetShown?: boolean;
  readonly isQmvSheetShown?: boolean;
  readonly qmvGoalUid?: string;
  readonly qmvGoalName?: string;
  readonly qmvTimeout?: number;
}

/**
 * What every screen can do without code of its own: it follows offline mode, reports that it was opened and
 * closed, goes back, and has ready views for waiting, failing and asking the learner something.
 *
 * A subclass writes its own start and end as `onScreenMount` and `onScreenUnmount`, never as React's methods.
 */
export abstract class BaseScreen<
  Props extends BaseScreenProps = BaseScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends Component<Props, State> {
  /** The record that goes with the screen's open event. */
  protected screenData: Readonly<Record<string, unknown>> = {};
  protected defaultNavBarTranslate?: ReturnType<typeof collapsingBarTranslate>;

  #subscriptions: Subscription[] = [];
  #timers = new Set<ReturnType<typeof setTimeout>>();
  #isMounted = false;

  protected onScreenMount?(): void;
  protected onScreenUnmount?(): void;

  override componentDidMount() {
    this.#isMounted = true;
    this.startScreen();
    this.onScreenMount?.();
  }

  override componentWillUnmount() {
    this.#isMounted = false;
    for (const subscription of this.#subscriptions) subscription.remove();
    for (const timer of this.#timers) clearTimeout(timer);
    this.#subscriptions = [];
    this.#timers.clear();
    this.onScreenUnmount?.();
  }

  /** A part of a screen that is built on this class replaces the steps that only a whole screen needs. */
  protected startScreen() {
    const { navigation } = this.props;
    const { previousRoute } = navigation;
    const routeName = navigationHelper.getThisRouteName(navigation);
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_OFFLINE_ONLINE_SWITCH, (isOffline) =>
        this.updateStateToOffline(isOffline),
      ),
      eventBus.subscribe(EVENT_BUS_DRAWER_MENU_TAPPED, () => {
        if (navigation.getParam('showPulsatingDot')) navigation.setParams({ showPulsatingDot: false });
      }),
      eventBus.subscribe(EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, ({ route }) => {
        if (route === routeName) this.showTalkToKovaniBS(true);
      }),
      eventBus.subscribe(EVENT_BUS_QMV_BS_TIMEOUT, ({ route, goalUid, goalName, timeout }) => {
        if (route === routeName) this.showQmvBs(true, goalUid, goalName, timeout);
      }),
    );
    lockToPortrait();
    navigation.setParams({ goBack: this._goBack });
    analyticsSender.sendScreenOpen(navigation, {
      ...this.screenData,
      ...(previousRoute && { lastScreen: previousRoute }),
    });
  }

  /** Ends these subscriptions with the screen. */
  protected addSubscriptions(...subscriptions: readonly Subscription[]) {
    this.#subscriptions.push(...subscriptions);
  }

  /** Runs this later, unless the screen has been left by then. */
  protected after(milliseconds: number, run: () => void): () => void {
    const timer = setTimeout(() => {
      this.#timers.delete(timer);
      run();
    }, milliseconds);
    this.#timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.#timers.delete(timer);
    };
  }

  /** Hands on the answer, unless the screen has been left by then. */
  protected whenResolved<Answer>(promise: Promise<Answer>, use: (answer: Answer) => void): void {
    promise.then((answer) => {
      if (this.#isMounted) use(answer);
    });
  }

  #change(changes: BaseScreenState) {
    if (this.#isMounted) this.setState((state) => ({ ...state, ...changes }));
  }

  // Going back

  readonly _goBack = () => this.goBack();

  protected goBack() {
    const { navigation } = this.props;
    analyticsSender.sendScreenClose(navigation);
    navigationHelper.handleBackListeners({ navigation });
  }

  // Connection

  updateStateToOffline(isOffline: boolean) {
    this.#change({ isOffline });
  }

  checkInternetConnection(callback: (isOnline: boolean) => void) {
    this.whenResolved(isConnected(), callback);
  }

  updateInternetConnectionStatus() {
    this.checkInternetConnection((isOnline) => {
      if (!isOnline) this.updateStateToOffline(true);
    });
  }

  getOfflineView(navigation = this.props.navigation, options: OfflineViewOptions = {}): ReactNode {
    return <OfflineView navigation={navigation} {...options} />;
  }

  // Waiting and failing

  /** In place of the content while it loads; without room for a header above it if asked. */
  getLoader(isFullScreen = false): ReactNode {
    return (
      <ScreenWrapper hideToolbar={isFullScreen}>
        <ScreenLoader />
      </ScreenWrapper>
    );
  }

  renderOverlayLoader(): ReactNode {
    return <ScreenLoader style={OVERLAY} />;
  }

  /** In place of the content when it could not be loaded. */
  getFailureView(onRetry: () => void, texts?: FailureTexts): ReactNode {
    return (
      <ScreenWrapper>
        <FailureView onRetry={onRetry} {...texts} />
      </ScreenWrapper>
    );
  }

  // The floating button

  /** A screen with a floating button says here what it shows and does. */
  protected getFloatingButton?(): FloatingButtonProps | undefined;

  renderFAB(): ReactNode {
    const button = this.getFloatingButton?.();
    return button ? <FloatingButton {...button} /> : null;
  }

  // The sales sheets

  showTalkToKovaniBS(isTalkSheetShown: boolean) {
    this.#change({ isTalkSheetShown });
  }

  showQmvBs(isQmvSheetShown: boolean, qmvGoalUid?: string, qmvGoalName?: string, qmvTimeout?: number) {
    this.#change({ isQmvSheetShown, qmvGoalUid, qmvGoalName, qmvTimeout });
  }

  handleQmvBsClose(isQmvSheetShown = false) {
    this.#change({ isQmvSheetShown });
  }

  readonly handleCallMeBackPress = () => {
    this.showTalkToKovaniBS(false);
    setTimeout(() => {
      navigationHelper.gotoTalkToKovani(this.props.navigation, { showTransition: true });
    }, SHEET_CLOSE_TIME);
  };

  readonly handleQmvClickPress = () => {
    const { qmvGoalUid, qmvGoalName = '', qmvTimeout = QMV_DEFAULT_TIMEOUT } = this.state ?? {};
    this.handleQmvBsClose();
    setTimeout(() => {
      if (qmvGoalUid) activity.gotoInstantConnectActivity?.(qmvGoalUid, qmvGoalName, qmvTimeout);
    }, SHEET_CLOSE_TIME);
  };

  renderTalkToKovaniBS(): ReactNode {
    if (!this.state?.isTalkSheetShown) return null;
    return (
      <TalkToKovaniBS
        onCallPress={this.handleCallMeBackPress}
        onClose={() => this.showTalkToKovaniBS(false)}
      />
    );
  }

  renderQmvBs(): ReactNode {
    if (!this.state?.isQmvSheetShown) return null;
    return (
      <QmvBS
        onCallPress={this.handleQmvClickPress}
        onClose={() => this.handleQmvBsClose()}
        routeName={navigationHelper.getThisRouteName(this.props.navigation)}
      />
    );
  }

  // Asking the learner to sign up

  /** Answers whether the learner is signed in, and asks a guest to sign up. */
  protected checkSignedIn(): boolean {
    const { user } = this.props;
    const isSignedIn = Boolean(user) && !user?.isAnonymous;
    if (!isSignedIn) this.#change({ showLoginModal: true });
    return isSignedIn;
  }

  readonly closeLoginModal = () => this.#change({ showLoginModal: false });

  readonly onSignupPress = () => {
    this.closeLoginModal();
    openInHost('gotoScreen', 'login');
  };

  _renderLoginModal(): ReactNode {
    return <LoginModal onClose={this.closeLoginModal} onSignupPress={this.onSignupPress} />;
  }

  // Help with a problem

  readonly closeUserReportOptions = () => this.#change({ showReportOptions: false });

  getUserReportOptions(onReport: () => void, onChat: () => void): ReactNode {
    return <ReportOptions onClose={this.closeUserReportOptions} onReport={onReport} onChat={onChat} />;
  }

  // What the learner still has to do

  /** Notes whether the phone number or the e-mail address still waits to be confirmed. */
  checkForVerification() {
    const { user } = this.props;
    if (!user || user.isAnonymous) return;
    const isDone = user.isPhoneVerified && user.isEmailVerified;
    this.#change({ verifyMobile: isDone ? undefined : !user.isPhoneVerified });
  }

  launchVerificationActivity(isMobile: boolean) {
    openInHost('gotoScreen', isMobile ? 'verify/mobile' : 'verify/email');
  }

  renderVerifyNudge(isMobile = true): ReactNode {
    return <VerifyNudge isMobile={isMobile} onPress={() => this.launchVerificationActivity(isMobile)} />;
  }

  renderPaymentNudge(onPress: (hasFailed: boolean) => void, method: PaymentMethod | string): ReactNode {
    return <PaymentNudge method={method} onPress={onPress} />;
  }

  installUpdate() {
    activity.installUpdate?.();
  }

  renderUpdateSnackBar(): ReactNode {
    return <UpdateBar onInstall={() => this.installUpdate()} />;
  }

  // The home's header

  readonly handleAvatarOnPress = () => {
    const { navigation, user } = this.props;
    if (user?.username) navigationHelper.gotoProfile(navigation, user.username, true);
  };

  setDrawerMenuPressed() {
    storage.set(DRAWER_MENU_TAPPED, true);
    eventBus.publish(EVENT_BUS_DRAWER_MENU_TAPPED);
  }

  /** Has the header's menu button open the drawer. */
  protected offerDrawer() {
    const { navigation } = this.props;
    navigation.setParams({
      onMenuClick: () => {
        this.setDrawerMenuPressed();
        navigation.openDrawer();
      },
    });
    this.checkMenuButtonTapped();
  }

  /** Puts a dot on the menu button until the learner has found the drawer. */
  checkMenuButtonTapped() {
    this.whenResolved(storage.get(DRAWER_MENU_TAPPED), (tapped) => {
      if (!tapped) this.props.navigation.setParams({ showPulsatingDot: true });
    });
  }

  /** Loads the learning streak when the learner has come to this screen; `componentDidUpdate` calls it. */
  checkRouteAndLoadStreak(previous: Readonly<Props>) {
    const { currentRoute, navigation, streakLastUpdated, streakDataLoading } = this.props;
    const own = navigationHelper.getThisRouteName(navigation);
    const isDue = previous.currentRoute !== own || streakLastUpdated === null;
    if (currentRoute !== own || !isDue || streakDataLoading) return;
    this.props.updateStreakLoadTime?.(Date.now());
    this.props.loadStreakData?.();
  }

  /** Leaving this screen returns to the host app's own screens. */
  isOnlyScriptLayerScreen(): boolean {
    return !this.props.navigation.canGoBack();
  }

  // A bar that slides away while the learner scrolls

  getAnimatedInitialState(): CollapsingBar {
    return createCollapsingBar();
  }

  /** `running` is the screen that keeps the numbers. */
  didMountAnimationSetup(bar: CollapsingBar, running: RunningScroll) {
    this.addSubscriptions(listenToCollapsingBar(bar, running));
    this.defaultNavBarTranslate = this.getNavbarTranslate(bar);
  }

  getNavbarTranslate(bar: CollapsingBar) {
    return collapsingBarTranslate(bar);
  }
}

const OVERLAY = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
