import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_BOT_SCREEN_OPEN, eventBus } from '@kovani/app/services/eventBus';
import { signInToSite } from '@kovani/app/services/siteSession';
import { selectLaunchProperties } from '@kovani/app/store/slices/user';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvKeyboardAvoidingView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { inLightTheme } from './inLightTheme';
import { followLink, SUPPORT_PAGE } from './web/linkFilter';
import { WebPage } from './web/WebPage';

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  learnerUid: selectLearnerUid(state),
  goalUid: selectPageGoal(state, navigation)?.uid || selectLaunchProperties(state).user_default_goal_id,
});

const SOURCE = { uri: SUPPORT_PAGE };

const announceLoad = () => eventBus.publish(EVENT_BUS_BOT_SCREEN_OPEN, true);

/** The support chat, a page of the web site. */
class SupportWebViewScreen extends BaseScreen<ConnectedProps<typeof mapState>> {
  /** Going offline must not discard the open chat. */
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    // A message may be half written: the page doesn't tell.
    this.props.navigation.setBusy(true);
    this.#signIn();
  }

  /** The screen stays open across a login, to which its own page links. */
  override componentDidUpdate({ learnerUid }: ReturnType<typeof mapState>) {
    if (learnerUid !== this.props.learnerUid) this.#signIn();
  }

  /** The page reloads afterwards. */
  #signIn() {
    this.load(() => signInToSite(this.props).then(() => true));
  }

  readonly #followLink = (url: string) => followLink(this.props.navigation, url, SUPPORT_PAGE);

  protected override renderScreen() {
    if (this.status === 'loading') return this.getLoader();
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView>
          <WebPage title="Support chat" source={SOURCE} onLink={this.#followLink} onLoadEnd={announceLoad} />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

export default inLightTheme(connectScreen('SupportWebViewScreen', mapState, null, SupportWebViewScreen));
