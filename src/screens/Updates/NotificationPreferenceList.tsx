/*
 * Lists the notification categories, each as a touchable row with its icon, its name and a summary
 * of its channels. Mounting starts a fetch through the inherited load method, and the rows are
 * drawn from whatever the store already holds, with a loader above them while fetching. Pressing a
 * row opens the detail screen with the row's index, which that screen uses to find the same record
 * in the store.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchPreferences,
  type NotificationChannel,
  type NotificationPreferenceRecord,
  selectPreferences,
} from '@kovani/app/store/slices/notificationPreference';
import type { RootState } from '@kovani/app/store/store';
import { Icon, isGlyph } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';

const actions = { fetchPreferences };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The notification categories and their channels. */
class NotificationPreferenceList extends BaseScreen<Props> {
  protected override readonly offlineView = { hideDownloads: true };

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * An arrow function in a field keeps its this when handed to the failure view as the retry
   * action, so mounting and retrying share one path.
   */
  readonly #load = () => {
    this.load(() => this.props.fetchPreferences());
  };

  protected override renderScreen() {
    const { preferences, isFetching } = this.props;
    // An empty list counts as a failure only once neither the screen's own status nor the store
    // reports loading. Otherwise the failure view would flash up before the first response.
    if (this.status !== 'loading' && !isFetching && preferences.length === 0)
      return this.getFailureView(this.#load);
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={STYLES.content}>
          {isFetching && <ScreenLoader />}
          {preferences.map(this.#renderKind)}
        </KvScrollView>
      </ScreenWrapper>
    );
  }

  /**
   * The index is part of the key, so two categories with the same meta key still get distinct
   * React keys.
   */
  readonly #renderKind = ({ meta }: NotificationPreferenceRecord, index: number) => (
    <KvTouchable
      key={`${meta.key} ${index}`}
      onPress={() => navigationHelper.goToNotificationPreferences(this.props.navigation, meta.name, index)}
      style={STYLES.row}
    >
      <KvView style={STYLES.icon}>
        {isGlyph(meta.icon) && <Icon {...meta.icon} size="small" color="heading" />}
      </KvView>
      <KvView style={STYLES.texts}>
        <P color="primary" text={meta.name} />
        <Span text={channelSummary(meta.channels)} />
      </KvView>
    </KvTouchable>
  );
}

/**
 * Channels without a name are dropped before counting. Email alone gives "Email only", Email and
 * SMS give "Email, SMS", and no names at all give an empty string.
 */
function channelSummary(channels: readonly NotificationChannel[]): string {
  const names = channels.map(({ name }) => name).filter(Boolean);
  return names.length === 1 ? `${names[0]} only` : names.join(', ');
}

const STYLES = {
  content: { flexGrow: 1, paddingVertical: T.SPACING_TINY },
  row: { flexDirection: 'row', paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  icon: { width: T.PROFILE_PHOTO_SIZE_MEDIUM },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;

const mapState = (state: RootState) => selectPreferences(state);

export default connectScreen('NotificationPreferenceList', mapState, actions, NotificationPreferenceList);
