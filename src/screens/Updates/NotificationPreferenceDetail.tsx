/*
 * Shows one notification category, with a switch for each of its channels and its example
 * notifications below them. The route parameter holds the category's position in the stored list,
 * and mapState uses it to pick the record from the store. Flipping a switch sends the category,
 * the channel and the wanted value to updatePreferences. The component keeps no copy of the switch
 * values, so what is drawn follows the stored record, including when an update is undone.
 */
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchPreferences,
  isChannelOn,
  selectPreferences,
  updatePreferences,
} from '@kovani/app/store/slices/notificationPreference';
import type { RootState } from '@kovani/app/store/store';
import { Switch } from '@kovani/app/ui-components/controls/Switch';
import { Icon, isGlyph } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readNumber } from '@kovani/platform/read';
import { NotificationItem } from './NotificationItem';

/**
 * The parameter is a position in the preferences list and not an identifier, so it fits only the
 * order in which the store currently holds the categories.
 */
const readParams = paramsReader('NotificationPreferenceDetail', { preferenceIndex: required(readNumber) });

const actions = { fetchPreferences, updatePreferences };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** One notification category: its channel switches and example notifications. */
class NotificationPreferenceDetail extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  protected override renderScreen() {
    const { preference } = this.props;
    // There is no record while the list is still empty or when the index is past its end. The
    // failure view receives fetchPreferences as its action; once a fetch fills the store, mapState
    // finds the record and the switches are drawn.
    if (!preference) return this.getFailureView(this.props.fetchPreferences);
    // The category's key is renamed because updatePreferences expects it as type, and because the
    // channel loop below takes a key of its own from each channel.
    const { key: type, description, channels, examples } = preference.meta;
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={STYLES.content}>
          <Span text={description} style={[STYLES.text, STYLES.description]} />
          {channels.map(({ key: channel, name, icon }) => (
            <KvView key={channel} style={STYLES.channel}>
              {isGlyph(icon) && <Icon {...icon} size="small" color="heading" />}
              <P color="primary" text={name} style={STYLES.name} />
              <Switch
                accessibilityLabel={name}
                value={isChannelOn(preference, channel)}
                onValueChange={(is_enabled) => this.props.updatePreferences({ type, channel, is_enabled })}
              />
            </KvView>
          ))}
          <Divider style={STYLES.divider} />
          {examples.map(({ title, notification }) => (
            <KvView key={title} style={STYLES.example}>
              <Span text={title} style={STYLES.text} />
              <NotificationItem item={notification} index={0} />
            </KvView>
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  content: { paddingVertical: T.SPACING_SMALL },
  text: { marginHorizontal: T.SPACING_SMALL },
  description: { marginBottom: T.SPACING_TINY },
  channel: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: T.SPACING_SMALL,
  },
  name: { flex: 1, marginHorizontal: T.SPACING_SMALL },
  divider: { marginTop: T.SPACING_TINY },
  example: { marginTop: T.SPACING_SMALL },
} as const;

/**
 * An index without an entry gives undefined here, which renderScreen has to handle before it reads
 * meta.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  preference: selectPreferences(state).preferences[readParams(navigation).preferenceIndex],
});

export default connectScreen('NotificationPreferenceDetail', mapState, actions, NotificationPreferenceDetail);
