import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import {
  fetchPreferences,
  type NotificationChannel,
  type NotificationPreferenceRecord,
  selectPreferences,
} from '@kovani/app/store/slices/notificationPreference';
import { customConnect } from '@kovani/app/store/storeHelpers';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';

interface Props extends BaseScreenProps {
  readonly preferences: readonly NotificationPreferenceRecord[];
  readonly isFetching: boolean;
  readonly fetchPreferences: () => Promise<unknown>;
}

interface State extends BaseScreenState {
  readonly hasFailed: boolean;
}

/** The kinds of notifications, each with the channels on which it can come. */
class NotificationPreferenceList extends BaseScreen<Props, State> {
  override state: State = { hasFailed: false };

  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () => {
    this.setState({ hasFailed: false });
    this.whenResolved(this.props.fetchPreferences(), (answer) => this.setState({ hasFailed: !answer }));
  };

  override render() {
    const { preferences, isFetching } = this.props;
    if (this.state.isOffline) return this.getOfflineView(this.props.navigation, { hideDownloads: true });
    if (this.state.hasFailed && preferences.length === 0) return this.getFailureView(this.#load);
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={STYLES.content}>
          {isFetching && <ScreenLoader />}
          {preferences.map(this.#renderKind)}
        </KvScrollView>
      </ScreenWrapper>
    );
  }

  readonly #renderKind = ({ meta }: NotificationPreferenceRecord, index: number) => (
    <KvTouchable
      key={`${meta.key} ${index}`}
      onPress={() => navigationHelper.goToNotificationPreferences(this.props.navigation, meta.name, index)}
      style={STYLES.row}
    >
      <KvView style={STYLES.icon}>
        <Icon {...meta.icon} size="small" color="heading" />
      </KvView>
      <KvView style={STYLES.texts}>
        <P color="primary" text={meta.name} />
        <Span text={channelSummary(meta.channels)} />
      </KvView>
    </KvTouchable>
  );
}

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

export default customConnect(
  selectPreferences,
  (dispatch) => ({ fetchPreferences: () => dispatch(fetchPreferences()) }),
  'NotificationPreferenceList',
)(withKvTheme(NotificationPreferenceList));
