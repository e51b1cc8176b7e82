import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import {
  EVENT_BUS_HIDE_OFFLINE_SNACKBAR,
  EVENT_BUS_OFFLINE_ONLINE_SWITCH,
  eventBus,
} from '@kovani/app/services/eventBus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4 } from '@kovani/app/ui-components/primitives/texts';
import { useFailureReason } from '@kovani/app/ui-components/status/useFailureReason';
import { isConnected } from '@kovani/platform/network/connectivity';
import { useBar } from './visibleBars';

interface NoInternetCardProps extends ThemedProps {
  readonly navigation: Navigation;
  readonly showZelraDownloads?: boolean;
  readonly showSpecialClassDownloads?: boolean;
  readonly hideDownloads?: boolean;
}

/** Ends offline mode, if there is a connection again. */
export async function goOnline() {
  if (!(await isConnected())) return;
  eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false);
  eventBus.publish(EVENT_BUS_HIDE_OFFLINE_SNACKBAR, true);
}

/** Keeps the global message and the offline notice away: the card already says the same. */
function MessageTakeover() {
  useBar('offlineCard', true);
  useFailureReason();
  return null;
}

class NoInternetCardView extends AnalyticsComponent<NoInternetCardProps> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'no_internet_card', 'Component Name': 'No Internet Card' };
  }

  private readonly tryAgain = () => goOnline();

  private readonly viewDownloads = () => {
    const { navigation, showZelraDownloads, showSpecialClassDownloads } = this.props;
    if (showZelraDownloads) navigationHelper.gotoZelraDownloadsScreen(navigation, T.DOWNLOADS);
    else if (showSpecialClassDownloads) {
      navigationHelper.gotoSpecialClassSeeAllScreen(navigation, 'My downloads');
    } else navigationHelper.gotoMyLibraryContentScreen(navigation, T.DOWNLOADS, true);
  };

  override render() {
    const style = styles(this.props.theme);
    return (
      <KvView style={style.card}>
        <MessageTakeover />
        <KvView style={style.iconHolder}>
          <Icon kvIcon name="connection-bad" color="inactive" size="large" />
        </KvView>
        <H2 text="No Internet Connection" style={style.heading} />
        <H4 text="Go online and try again" style={style.text} />
        <Button type="hollow" size="large" label="Try Again" style={style.first} onPress={this.tryAgain} />
        {this.props.hideDownloads ? null : (
          <Button
            type="hollow"
            size="large"
            label="View Downloads"
            style={style.second}
            onPress={this.viewDownloads}
          />
        )}
      </KvView>
    );
  }
}

const styles = themedSheets((colors) => ({
  card: { alignItems: 'center' },
  iconHolder: {
    width: T.THUMBNAIL_WIDTH,
    height: T.THUMBNAIL_WIDTH,
    borderRadius: T.SPACING_SMALL,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBgV1,
  },
  heading: { marginTop: T.SPACING_MEDIUM },
  text: { marginTop: T.SPACING_TINY },
  first: { marginTop: T.SPACING_MEDIUM },
  second: { marginTop: T.SPACING_MID },
}));

/** Reports that there is no connection and links to what works offline. */
export const NoInternetCard = withKvTheme(NoInternetCardView);
