import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Centre } from '@kovani/app/store/slices/priceHike';
import { entryOf } from '@kovani/app/store/sliceTools';
import { darkTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { settings } from '@kovani/platform/settings';
import { DARK, ON_WHITE } from '../../common/darkColors';
import type { LayoutProps } from '../layoutProps';
import { CheckRows, Chevron, WHITE_ROW } from './CheckRows';

interface Props extends Pick<LayoutProps, 'screen' | 'events'> {
  /** Set after the page has failed to load. */
  readonly onRetry: (() => void) | undefined;
}

export function CentrePage({ screen: { centrePlanData: page, goalUid }, events, onRetry }: Props) {
  if (!page) {
    return (
      <ThemeProvider value={darkTheme}>
        {onRetry ? <FailureView onRetry={onRetry} /> : <Spinner />}
      </ThemeProvider>
    );
  }
  const names = entryOf(page.goal_centres_mapping, goalUid) ?? [];
  const open = (event: string, url: string, city?: string) => {
    events.centres(event, city);
    navigationHelper.openWebView(url || settings.centresPage);
  };
  const renderCentre = ({ name, is_enabled, deep_link }: Centre) => (
    <KvTouchable
      key={name}
      onPress={() => open(NAMES.CHECKOUT_CITY_SELECTED, deep_link, name)}
      style={WHITE_ROW}
    >
      <H2 text={name} style={{ flex: 1, color: is_enabled ? ON_WHITE.darkBg : ON_WHITE.inactive }} />
      {is_enabled ? <Chevron /> : <Span bold text="SOON" style={styles.soon} />}
    </KvTouchable>
  );
  return (
    <KvView style={styles.page}>
      <KvImage source={{ uri: page.banner_image }} style={styles.banner} />
      <KvView>
        <H1 text="Kovani Centres" style={{ color: DARK.text }} />
        <P text="Learn from top educators in your own city" style={{ color: DARK.faint }} />
      </KvView>
      <CheckRows rows={page.checklist_items.map((name) => ({ name, isCrossed: false }))} />
      <Entrance rise={T.SPACING_XLARGE} duration={700} style={styles.centres}>
        {page.centres_list.filter(({ name }) => names.includes(name)).map(renderCentre)}
        <KvTouchable
          onPress={() => open(NAMES.OFFLINE_CENTRES_KNOW_MORE, page.more_deeplink)}
          style={styles.more}
        >
          <Span bold text="KNOW MORE" style={{ color: DARK.text }} />
          <Icon kvIcon name="chevron-right" size="mid" color={DARK.text} />
        </KvTouchable>
      </Entrance>
    </KvView>
  );
}

const styles = {
  page: { gap: T.SPACING_SMALL },
  banner: { width: '100%', aspectRatio: 8 / 3, borderRadius: T.BORDER_RADIUS_BIG },
  centres: { gap: T.SPACING_XSMALL },
  soon: {
    marginRight: T.SPACING_TINY,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: T.BORDER_RADIUS,
    color: ON_WHITE.textSecondary,
    backgroundColor: ON_WHITE.borderColorV7,
  },
  more: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', padding: T.SPACING_XSMALL },
} as const;
