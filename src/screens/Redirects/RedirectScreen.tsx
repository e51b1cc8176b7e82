import { leaveRedirect } from '@kovani/app/navigation/leaveRedirect';
import { showPageUnavailable } from '@kovani/app/navigation/operations/opens';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import { clearError } from '@kovani/app/store/slices/error';
import { withReason } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { showToast } from '@kovani/platform/ui/toast';
import { ReactReduxContext, type ReactReduxContextValue } from 'react-redux';

/**
 * Shows a spinner while it resolves a deep link or host request, then replaces itself with the target. If there
 * is nothing to open, it returns to where the learner came from.
 */
export abstract class RedirectScreen<Props extends BaseScreenProps = BaseScreenProps> extends BaseScreen<
  Props,
  BaseScreenState
> {
  static override contextType = ReactReduxContext;

  protected override readonly offlineView = false;

  /** Resolves to true if another screen replaced this one, and to undefined if the learner can try again. */
  protected abstract redirect(): Promise<boolean | undefined>;

  protected override onScreenMount() {
    this.#open();
  }

  readonly #open = () => {
    const redirect = () =>
      this.redirect().catch((error) => {
        reportProblem(error);
        return this.giveUp();
      });
    this.load(redirect, (isOpen) => {
      // Going back now would also close a screen that a later link opened on top, so wait for focus.
      const { navigation } = this.props;
      if (!isOpen) this.whenFocused(() => leaveRedirect(navigation));
    });
  };

  /** Call before starting anything on the server: without a screen to open, the attempt would be wasted. */
  protected checkCanOpen(routeName: RouteName): boolean {
    const canOpen = this.props.navigation.canOpen(routeName);
    if (!canOpen) showPageUnavailable();
    return canOpen;
  }

  #getReason = (): string | undefined => undefined;
  #mayTryAgain = () => false;

  /** Never resolves once the learner has left, which prevents late navigation. `giveUpRequest` says why it failed. */
  protected whileMounted<Answer>(send: () => Promise<Answer>): Promise<Answer> {
    const sent = this.loadPart(() => {
      const [promise, getReason, mayTryAgain] = withReason(send);
      this.#getReason = getReason;
      this.#mayTryAgain = mayTryAgain;
      return promise;
    });
    return new Promise((resolve) => this.whenResolved(sent, resolve));
  }

  /** Shows why nothing opens, and returns false. */
  protected giveUp(text = 'This could not be opened.'): false {
    showToast(text, { duration: 'long', gravity: 'bottom' });
    return false;
  }

  /**
   * For a failed request of `whileMounted`. Unless it was refused, the screen stays and says why, but not over a
   * running class or test. The host's toast replaces the global message, as the app may close with this screen.
   */
  protected giveUpRequest(text = this.#getReason()): false | undefined {
    if (this.#mayTryAgain() && !this.props.navigation.isAppBusy()) return undefined;
    // React doesn't type a class's context.
    const { store } = this.context as ReactReduxContextValue;
    store.dispatch(clearError());
    return this.giveUp(text);
  }

  protected override renderScreen() {
    // Most links still open by themselves, through `retryLoad`, but only while this screen is in front.
    if (this.status === 'failed')
      return <HeaderlessFailure retriesOnlyOnTap onRetry={this.#open} onBack={this._goBack} />;
    return this.renderSpinner();
  }

  protected renderSpinner() {
    return (
      <ScreenWrapper
        hideToolbar
        style={{
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: this.props.theme.colors.white,
        }}
      >
        <Spinner size={scaledSize(32)} />
      </ScreenWrapper>
    );
  }
}
