import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { tellMissing } from '@kovani/app/navigation/operations/opens';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { showToast } from '@kovani/platform/ui/toast';

/**
 * Shows a spinner while it gets ready what a link or the host app wants to open, and then makes way for it.
 * When nothing opens, the learner is back where the link was.
 */
export abstract class RedirectScreen<Props extends BaseScreenProps = BaseScreenProps> extends BaseScreen<
  Props,
  BaseScreenState
> {
  /** Answers whether something has opened in this screen's place. */
  protected abstract redirect(): Promise<boolean>;

  protected override onScreenMount() {
    const { navigation } = this.props;
    const leave = () => navigationHelper.handleBackListeners({ navigation });
    this.whenResolved(this.redirect(), (isOpen) => {
      // Leaving would also close a page that a later link has opened above this one.
      if (!isOpen) this.addSubscriptions(navigation.addListener('focus', leave));
    });
  }

  /** Asked before anything is begun on the servers: an attempt that has no screen would be used up unseen. */
  protected checkCanOpen(routeName: RouteName): boolean {
    const canOpen = this.props.navigation.canOpen(routeName);
    if (!canOpen) tellMissing();
    return canOpen;
  }

  /** The promise's answer, which never comes once the learner has left: then nothing may open any more. */
  protected awaited<Answer>(promise: Promise<Answer>): Promise<Answer> {
    return new Promise((resolve) => this.whenResolved(promise, resolve));
  }

  /** Says that there is nothing to open. */
  protected giveUp(text = 'This could not be opened.'): false {
    showToast(text, { duration: 'long', gravity: 'bottom' });
    return false;
  }

  override render() {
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
