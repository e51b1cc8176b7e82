import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_DRAWER_MENU_TAPPED,
  EVENT_BUS_OFFLINE_ONLINE_SWITCH,
  EVENT_BUS_QMV_BS_TIMEOUT,
  EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT,
  eventBus,
} from '@kovani/app/services/eventBus';
import { storage } from '@kovani/app/services/storage';
import { ScreenKey } from '@kovani/app/store/ScreenKey';
import { sendQuietly } from '@kovani/app/store/storeHelpers';
import type { ThemedProps } from '@kovani/app/theme/ThemeContext';
import { QmvBS } from '@kovani/app/ui-components/composite/salesSheets/QmvBS';
import { TalkToKovaniBS } from '@kovani/app/ui-components/composite/salesSheets/TalkToKovaniBS';
import { PortalHost } from '@kovani/app/ui-components/layout/Portal';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { type FailureTexts, FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { LoadFailure } from '@kovani/app/ui-components/status/useFailureReason';
import { LateAnswers } from '@kovani/app/ui-components/status/useLateAnswers';
import { QMV_DEFAULT_TIMEOUT } from '@kovani/app/utils/constants';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { pushBackHandler } from '@kovani/platform/device/backKey';
import { lockToPortrait } from '@kovani/platform/device/orientation';
import { activity } from '@kovani/platform/host';
import { isConnected } from '@kovani/platform/network/connectivity';
import type { ReactNode } from 'react';
import {
  type CollapsingBar,
  collapsingBarTranslate,
  createCollapsingBar,
  listenToCollapsingBar,
  type RunningScroll,
} from './collapsingBar';
import { FloatingButton, type FloatingButtonProps } from './FloatingButton';
import { ItemActionsProvider } from './ItemActionsProvider';
import { LoginModal } from './LoginModal';
import { OfflineView, type OfflineViewOptions } from './OfflineView';
import { PageUpdater } from './PageUpdater';
import { type PaymentMethod, PaymentNudge } from './PaymentNudge';
import { ReportOptions } from './ReportOptions';
import { type LoadState, type Request, type ResponseOf, ScreenLifecycle } from './ScreenLifecycle';
import type { Unanswered } from './Unanswered';
import { UpdateBar } from './UpdateBar';
import { VerifyNudge } from './VerifyNudge';

/** Storage key, set once the drawer has been opened; hides the dot on the menu button. */
const DRAWER_MENU_TAPPED = 'drawerMenuTapped';

/** Milliseconds for a sheet to close before the next screen opens. */
const SHEET_CLOSE_TIME = 100;

export interface BaseScreenProps extends ScreenProps, ThemedProps {
  /** Set by `connectScreen`. */
  readonly screenKey?: string;
  /** Set by `connectScreen`. */
  readonly unanswered?: Unanswered;
  readonly user?: User | null;
  readonly refreshStreak?: (isOpening: boolean) => void;
}

export interface BaseScreenState extends LoadState {
  readonly isOffline?: boolean;
  readonly showLoginModal?: boolean;
  readonly showReportOptions?: boolean;
  /** What is still unverified: the phone number (true), the e-mail address (false) or nothing. */
  readonly verifyMobile?: boolean;
  readonly isTalkSheetShown?: boolean;
  readonly isQmvSheetShown?: boolean;
  readonly qmvGoalUid?: string;
  readonly qmvGoalName?: string;
  readonly qmvTimeout?: number;
}

/**
 * The base class of every screen. It sends the open and close events, handles back, and renders the offline
 * view, the login modal and the sales sheets around the content.
 *
 * A screen implements `renderScreen`, `onScreenMount` and `onScreenUnmount`. `npm run check` rejects
 * overrides of `render`, `componentDidMount` and `componentWillUnmount`, which would drop all of the above.
 */
export abstract class BaseScreen<
  Props extends BaseScreenProps = BaseScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends ScreenLifecycle<Props, State> {
  /** Extra properties of the screen-open analytics event. */
  protected screenData: Readonly<Record<string, unknown>> = {};
  protected defaultNavBarTranslate?: ReturnType<typeof collapsingBarTranslate>;

  /** Options of the view that replaces the content in offline mode; `false` keeps the content. */
  protected readonly offlineView: OfflineViewOptions | false = {};

  /** Tells the login page where a guest came from. */
  protected readonly loginSource: string = '';

  /** For a header that the page draws itself. The app's headers belong to its routes, so it stays empty. */
  protected headerProps: object = {};
  /** Fills `headerProps` where pages draw their own headers. */
  protected initializeHeader?(): void;

  /** The screen's content. */
  protected abstract renderScreen(): ReactNode;

  override render() {
    const { isOffline, showLoginModal } = this.state ?? {};
    if (isOffline && this.offlineView)
      return (
        <ScreenKey value={this.props.screenKey}>
          {this.getOfflineView(this.props.navigation, this.offlineView)}
        </ScreenKey>
      );
    return (
      <ScreenKey value={this.props.screenKey}>
        <ItemActionsProvider offerLogin={this.#offerLogin}>
          <LateAnswers value={this.props.unanswered}>
            <LoadFailure value={this.state?.loadFailure}>
              <PortalHost>{this.renderScreen()}</PortalHost>
            </LoadFailure>
          </LateAnswers>
        </ItemActionsProvider>
        {showLoginModal && this._renderLoginModal()}
        {this.renderTalkToKovaniBS()}
        {this.renderQmvBs()}
      </ScreenKey>
    );
  }

  protected startScreen() {
    const { navigation, unanswered } = this.props;
    const { previousRoute } = navigation;
    const routeName = navigationHelper.getThisRouteName(navigation);
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_OFFLINE_ONLINE_SWITCH, (isOffline) =>
        this.updateStateToOffline(isOffline),
      ),
      eventBus.subscribe(EVENT_BUS_DRAWER_MENU_TAPPED, () => {
        if (navigation.state.params.showPulsatingDot) navigation.setParams({ showPulsatingDot: false });
      }),
      eventBus.subscribe(EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, ({ route }) => {
        if (route === routeName && navigation.isFocused()) this.showTalkToKovaniBS(true);
      }),
      eventBus.subscribe(EVENT_BUS_QMV_BS_TIMEOUT, ({ route, goalUid, goalName, timeout }) => {
        if (route === routeName && navigation.isFocused()) this.showQmvBs(true, goalUid, goalName, timeout);
      }),
      // A sheet would otherwise stay above a class or a test that a link opens.
      navigation.addListener('blur', () => {
        const { isTalkSheetShown, isQmvSheetShown } = this.state ?? {};
        if (isTalkSheetShown || isQmvSheetShown)
          this.#change({ isTalkSheetShown: false, isQmvSheetShown: false });
      }),
    );
    if (unanswered) this.addSubscriptions(...unanswered.start(navigation));
    this.onLateAnswer(this.retryLoad);
    // What opened in the place of a busy screen is busy until here.
    if (navigation.state.isBusy) navigation.setBusy(false);
    if (this.goBack !== BaseScreen.prototype.goBack) this.handleBackKey();
    lockToPortrait();
    navigation.setParams({ goBack: this._goBack });
    analyticsSender.sendScreenOpen(navigation, {
      ...this.screenData,
      ...(previousRoute && { lastScreen: previousRoute }),
    });
  }

  #change(changes: BaseScreenState) {
    this.setStateIfMounted(changes);
  }

  // Going back

  readonly _goBack = () => this.goBack();

  /** The header's arrow and the back key. */
  protected goBack() {
    const { navigation } = this.props;
    analyticsSender.sendScreenClose(navigation);
    navigationHelper.handleBackListeners({ navigation });
  }

  /**
   * Sends the back key to `goBack`, as for every screen that overrides it. The navigator handles the others' back key,
   * since a drawer closes first.
   */
  protected handleBackKey() {
    this.addSubscriptions(
      pushBackHandler(this.props.navigation, () => {
        this.goBack();
        return true;
      }),
    );
  }

  /** Runs once: now, or when the learner returns to this screen. Use it before a timer or a response leads elsewhere. */
  protected whenFocused(run: () => void) {
    const { navigation } = this.props;
    if (navigation.isFocused()) {
      run();
      return;
    }
    const subscription = navigation.addListener('focus', () => {
      subscription.remove();
      run();
    });
    this.addSubscriptions(subscription);
  }

  /** Calls back when something has arrived that the page had asked for in vain. */
  protected onLateAnswer(run: () => void) {
    const subscription = this.props.unanswered?.onAnswer(run);
    if (subscription) this.addSubscriptions(subscription);
    return subscription;
  }

  /** For a response that the page keeps itself: calls back after each failure, too, until it has come. */
  protected whenAnswered<Response>(
    send: () => Promise<Response | undefined>,
    callback: (response: Response | undefined) => void,
  ) {
    this.whenResolved(send(), (response) => {
      callback(response);
      if (response !== undefined) return;
      const subscription = this.onLateAnswer(() => {
        subscription?.remove();
        this.whenAnswered(send, callback);
      });
    });
  }

  // Staying current

  #updater?: PageUpdater;

  /**
   * For a page that shows something live, timed, counted or enrolled in: sends its request now, and again when the
   * learner returns to it and the last response is old, or has enrolled or unenrolled elsewhere. What the page holds
   * stays on the screen meanwhile. A repetition that fails isn't announced, if it is sent before any `await`.
   */
  protected loadAndKeepCurrent(request: () => Promise<unknown> | null) {
    const sent = this.loadPart(request);
    this.keepCurrent(request);
    this.#updater?.follow(sent);
  }

  /**
   * Like `loadAndKeepCurrent`, for a page that has just opened with another request. `whileOpen` also repeats it every
   * few minutes while the page is in front.
   */
  protected keepCurrent(request: () => Promise<unknown> | null, { whileOpen = false } = {}) {
    const updater = new PageUpdater(this.props.navigation, () => sendQuietly(request));
    this.#updater = updater;
    this.onLateAnswer(updater.updateIfOld);
    if (whileOpen) this.addSubscriptions(updater.watch());
    this.addSubscriptions(
      ...updater.start(),
      eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, () => this.updatePage()),
    );
  }

  /** Repeats the request of `keepCurrent`: now, or when the learner returns. */
  protected updatePage() {
    this.#updater?.update();
  }

  /** Repeats it when the learner returns, for a page that opens a class or a test. */
  protected updateOnReturn() {
    this.#updater?.updateOnReturn();
  }

  /** A page that the learner has pulled is current, too. */
  protected override refresh<Sent extends Request>(
    send: () => Sent,
    onLoaded?: (response: ResponseOf<Sent>) => void,
  ) {
    const follow = () => {
      const request = send();
      if (request) this.#updater?.follow(request);
      return request;
    };
    super.refresh(follow, onLoaded);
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

  // Loading and error views

  /** `isFullScreen` is for screens without a header. */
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

  getFailureView(onRetry: () => void, texts?: FailureTexts): ReactNode {
    return (
      <ScreenWrapper>
        <FailureView onRetry={onRetry} {...texts} />
      </ScreenWrapper>
    );
  }

  // The floating button

  /** Implement this to give `renderFAB` a button. */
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

  // Login

  /** Returns whether the learner is signed in, and shows the login modal if not. Needs the `user` prop. */
  protected checkSignedIn(): boolean {
    const { user } = this.props;
    const isSignedIn = Boolean(user) && !user?.isAnonymous;
    if (!isSignedIn) this.#offerLogin();
    return isSignedIn;
  }

  readonly #offerLogin = () => this.#change({ showLoginModal: true });

  readonly closeLoginModal = () => this.#change({ showLoginModal: false });

  readonly onSignupPress = () => {
    this.closeLoginModal();
    navigationHelper.gotoLogin(this.props.navigation, this.loginSource);
  };

  _renderLoginModal(): ReactNode {
    return <LoginModal onClose={this.closeLoginModal} onSignupPress={this.onSignupPress} />;
  }

  // Reporting a problem

  readonly closeUserReportOptions = () => this.#change({ showReportOptions: false });

  getUserReportOptions(onReport: () => void, onChat: () => void): ReactNode {
    return <ReportOptions onClose={this.closeUserReportOptions} onReport={onReport} onChat={onChat} />;
  }

  // Verification, payment and update prompts

  /** Updates `state.verifyMobile` from the `user` prop. */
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

  // The header of the home tabs

  readonly handleAvatarOnPress = () => {
    const { navigation, user } = this.props;
    if (user?.username) navigationHelper.gotoProfile(navigation, user.username, true);
  };

  setDrawerMenuPressed() {
    storage.set(DRAWER_MENU_TAPPED, true);
    eventBus.publish(EVENT_BUS_DRAWER_MENU_TAPPED);
  }

  /** Makes the header's menu button open the drawer. */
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

  /** Shows a dot on the menu button until the drawer has been opened once. */
  checkMenuButtonTapped() {
    this.whenResolved(storage.get(DRAWER_MENU_TAPPED), (tapped) => {
      if (!tapped) this.props.navigation.setParams({ showPulsatingDot: true });
    });
  }

  /** Loads an old streak now and on return to the app, and any whenever this screen returns to the front. Call it on mount. */
  protected checkRouteAndLoadStreak() {
    const { navigation } = this.props;
    let isOpening = true;
    this.addSubscriptions(
      navigation.addListener('focus', () => this.props.refreshStreak?.(isOpening)),
      onAppStateChange((state) => {
        if (state === 'active' && navigation.isFocused()) this.props.refreshStreak?.(true);
      }),
    );
    isOpening = false;
  }

  /** True when going back returns to the host app's native screens. */
  isOnlyScriptLayerScreen(): boolean {
    return !this.props.navigation.canGoBack();
  }

  // A bar that collapses on scroll

  getAnimatedInitialState(): CollapsingBar {
    return createCollapsingBar();
  }

  /** `running` receives the current scroll values; it is usually the screen itself. */
  didMountAnimationSetup(bar: CollapsingBar, running: RunningScroll) {
    this.addSubscriptions(listenToCollapsingBar(bar, running));
    this.defaultNavBarTranslate = this.getNavbarTranslate(bar);
  }

  getNavbarTranslate(bar: CollapsingBar) {
    return collapsingBarTranslate(bar);
  }
}

const OVERLAY = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
