/*
 * Fetches a referral link per channel from the host app and offers buttons that share it. Opening
 * the screen reports where the learner came from, asks for the links and checks that credits are
 * enabled, going back if they are not. Links arrive through callbacks into state, and the first
 * usable one is enough to replace the loader. A press builds the message from the user's name,
 * then hands it with that channel's link to Messenger through the host or to the share helper.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchIsCreditsEnabled, selectIsCreditsEnabled } from '@kovani/app/store/slices/creditStreak';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { ShareHelper } from '@kovani/platform/device/share';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/**
 * These strings are sent to the host, key the links in state and choose the way of sharing, so
 * renaming one affects all three uses.
 */
const CHANNELS = ['WhatsApp', 'Messenger', 'General'] as const;
type Channel = (typeof CHANNELS)[number];

const SHARE_DELAY = 300;
/**
 * How long the screen waits for a first link before it shows the failure view.
 */
const LINK_TIME_LIMIT = 10_000;

const readParams = paramsReader('InviteScreen', { source: readText });
const actions = { fetchIsCreditsEnabled };
const mapState = (state: RootState) => ({
  user: selectUser(state),
  isEnabled: selectIsCreditsEnabled(state),
});

interface State extends BaseScreenState {
  readonly links: Readonly<Partial<Record<Channel, string>>>;
  readonly areLinksLate?: boolean;
}

/** Lets the learner share a referral link, which earns both sides credits. */
class InviteScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { links: {} };
  #cancelShare?: () => void;

  protected override onScreenMount() {
    // Underscores become spaces for the report, so 'Get_Credits' is sent as 'Get Credits'; an
    // empty source counts as 'Profile'.
    const source = readParams(this.props.navigation).source.replaceAll('_', ' ') || 'Profile';
    analyticsSender.send({ name: 'Invite Friends: Open', source });
    this.#load();
  }

  readonly #load = () => {
    this.setState({ areLinksLate: false });
    this.after(LINK_TIME_LIMIT, () => this.setState({ areLinksLate: true }));
    for (const channel of CHANNELS) {
      // Each callback merges its link into the latest state rather than into a copy taken earlier;
      // otherwise two answers close together could lose one. A host without this method gives no
      // links, and the time limit ends the wait.
      activity.getUserReferralLink?.(channel, 'Sharing', 'New user', (link) =>
        this.setState(({ links }) => ({ links: { ...links, [channel]: readText(link) } })),
      );
    }
    this.load(
      () => this.props.fetchIsCreditsEnabled(),
      ({ data: isEnabled }) => {
        if (!isEnabled) this.goBack();
      },
    );
  };

  /**
   * Does nothing until this channel's own link is there, as the buttons appear once any channel
   * has one. WhatsApp and the general sheet open after a short delay, and a further press on
   * either cancels the pending one, so quick presses lead to a single share.
   */
  #share(channel: Channel) {
    const url = this.state.links[channel];
    if (!url) return;
    const message = `${inserted(this.props.user?.name.trim() ?? '')} has invited you to learn on Kovani. Register now & get 50 credits, which you can use to download slides and message educators.`;
    const content = { title: 'New learning experience', message, url, subject: 'Refer & Earn' };
    analyticsSender.send({
      name: 'Invite Friends: Invited',
      type: channel === 'General' ? 'Share Link' : channel,
    });
    if (channel === 'Messenger') {
      openInHost('shareOnMessenger', `${message} ${url}`);
      return;
    }
    this.#cancelShare?.();
    this.#cancelShare = this.after(SHARE_DELAY, () =>
      channel === 'WhatsApp'
        ? ShareHelper.shareSingle({ ...content, social: 'whatsapp' })
        : ShareHelper.open(content),
    );
  }

  protected override renderScreen() {
    const { isEnabled, theme } = this.props;
    const hasLink = Object.values(this.state.links).some(Boolean);
    // Must come before the loader check, which also matches a missing link and would otherwise
    // hide the late failure behind a spinner. A failed check of the flag is tolerated while the
    // store still holds it as enabled.
    if ((this.status === 'failed' && !isEnabled) || (this.state.areLinksLate && !hasLink)) {
      return this.getFailureView(this.#load);
    }
    if (this.status === 'loading' || !isEnabled || !hasLink) return this.getLoader();
    // Without a colour, as for the general link, the button is passed as inactive and gets no text
    // colour of its own.
    const row = (channel: Channel, label: string, color?: string) => (
      <ButtonRow>
        <Button
          size="fullWidth"
          label={label}
          active={color !== undefined}
          themeColor={color}
          textStyle={color ? { color: theme.colors.whitePure } : undefined}
          onPress={() => this.#share(channel)}
        />
      </ButtonRow>
    );
    return (
      <ScreenWrapper>
        <KvScrollView showsVerticalScrollIndicator={false}>
          <KvView style={[styles.banner, { backgroundColor: theme.colors.creamVariant }]}>
            <Picture name="gift" size={scaledSize(140)} />
          </KvView>
          <KvView style={styles.body}>
            <H1 text="Give 50, Get 50" />
            <P text="Invite your friends to learn on the Kovani app. You get 50 credits for every friend who signs up using your referral link. Your friend gets 50 credits too." />
            {row('WhatsApp', 'Invite via WhatsApp', T.WHATSAPP_COLOR)}
            {row('Messenger', 'Invite via Messenger', T.FB_COLOR)}
            {row('General', 'Share my invite link')}
          </KvView>
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const styles = {
  banner: { height: scaledSize(170), alignItems: 'center', justifyContent: 'center' },
  body: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
} as const;

export default connectScreen('InviteScreen', mapState, actions, InviteScreen);
