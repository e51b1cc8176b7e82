import { EVENT_BUS_HIDE_OFFLINE_SNACKBAR, eventBus } from '@kovani/app/services/eventBus';
import { darkTheme } from '@kovani/app/theme/KvTheme';
import { KvText, KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import type { Subscription } from '@kovani/platform/types';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Component } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

const notices = {
  disconnected: { text: 'Internet disconnected', button: 'VIEW DOWNLOADS' },
  switched: { text: 'Switched to offline mode', button: 'UNDO' },
  connected: { text: 'Internet connected', button: 'GO ONLINE' },
} as const;

const SHOWN_FOR = 3000;

interface OfflineNoticeProps {
  /** Whether the current route allows the notice. */
  readonly showSnackBar: boolean;
  /** The screen in front says by itself that there is no connection. */
  readonly hasOfflineCard: boolean;
  readonly goOnline: () => void;
  readonly goOffLine: () => void;
  readonly undoOfflineMode: () => void;
  readonly sendToDownloads: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

interface OfflineNoticeState {
  readonly isConnected: boolean;
  readonly internetState?: keyof typeof notices;
  readonly closeNotice: boolean;
  /** The learner chose to continue offline with downloads. */
  readonly userWentOffline: boolean;
}

/** A snackbar on the home that reports connection changes and toggles offline mode. */
export class OfflineNotice extends Component<OfflineNoticeProps, OfflineNoticeState> {
  override state: OfflineNoticeState = { isConnected: true, closeNotice: false, userWentOffline: false };

  #subscriptions: readonly Subscription[] = [];
  #closing?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    this.#subscriptions = [
      onConnectivityChange(this.#followConnection),
      eventBus.subscribe(EVENT_BUS_HIDE_OFFLINE_SNACKBAR, () => this.#close({ userWentOffline: false })),
    ];
  }

  override componentWillUnmount() {
    clearTimeout(this.#closing);
    for (const subscription of this.#subscriptions) subscription.remove();
  }

  #show(
    state: Pick<OfflineNoticeState, 'internetState'> & Partial<OfflineNoticeState>,
    closesItself: boolean,
  ) {
    clearTimeout(this.#closing);
    this.setState((current) => ({ ...current, ...state, closeNotice: false }));
    if (closesItself) this.#closing = setTimeout(() => this.#close(), SHOWN_FOR);
  }

  #close(state: Partial<OfflineNoticeState> = {}) {
    clearTimeout(this.#closing);
    this.setState((current) => ({ ...current, ...state, closeNotice: true }));
  }

  readonly #followConnection = (isConnected: boolean) => {
    if (isConnected === this.state.isConnected) return;
    const internetState = isConnected ? 'connected' : 'disconnected';
    const goesOnlineByItself = isConnected && !this.state.userWentOffline;
    this.#show({ isConnected, internetState }, goesOnlineByItself);
    // Otherwise a screen opened while offline would keep showing its offline view.
    if (goesOnlineByItself) this.props.goOnline();
  };

  readonly #handlePress = () => {
    const { goOnline, goOffLine, undoOfflineMode, sendToDownloads } = this.props;
    switch (this.state.internetState) {
      case 'disconnected':
        sendToDownloads();
        goOffLine();
        this.#show({ internetState: 'switched', userWentOffline: true }, true);
        break;
      case 'switched':
        undoOfflineMode();
        this.#close({ userWentOffline: false });
        break;
      case 'connected':
        goOnline();
        this.#close({ userWentOffline: false });
        break;
    }
  };

  override render() {
    const { internetState, closeNotice, userWentOffline } = this.state;
    if (!internetState || closeNotice || !this.props.showSnackBar) return null;
    if (internetState === 'disconnected' && this.props.hasOfflineCard) return null;
    const { text, button } = notices[internetState];
    const hasButton = internetState !== 'connected' || userWentOffline;
    return (
      <LiveRegion style={[styles.bar, this.props.style]}>
        <Title text={text} style={styles.text} />
        {hasButton && (
          <KvTouchable style={styles.button} onPress={this.#handlePress}>
            <KvText style={styles.label}>{button}</KvText>
          </KvTouchable>
        )}
      </LiveRegion>
    );
  }
}

const styles = {
  bar: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    minHeight: T.SPACING_XXLARGE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: '#3C4852',
  },
  text: { flexShrink: 1, color: T.COLOR_WHITE, paddingLeft: T.SPACING_SMALL },
  button: {
    minHeight: 44,
    justifyContent: 'center',
    padding: T.SPACING_TINY,
    marginRight: T.SPACING_SMALL - T.SPACING_TINY,
  },
  // Bright enough for the dark bar in both themes.
  label: { color: darkTheme.colors.success, fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.TITLE_SIZE },
} as const;
