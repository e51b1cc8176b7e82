/*
 * Shows a learner's photo as one pressable badge, optionally ringed by a border with an edition's
 * name on its lower edge. The Avatar gets no press handler of its own, so the surrounding
 * touchable handles the press for the whole badge. The theme is injected by withKvTheme.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { StatSubText } from '../labels/StatSubText';
import { circle } from '../primitives/circle';
import {
  AnalyticsComponent,
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { Avatar } from './Avatar';

interface Props extends ThemedProps {
  readonly avatarUrl?: string;
  /** The photo's diameter, excluding the border. */
  readonly avatarSize: number;
  /** Shows that the learner has a subscription. */
  readonly showBorder?: boolean;
  /**
   * Picks the tag's name and colours; it shows nothing unless showBorder is set.
   */
  readonly hasSorvexSubscription?: boolean;
  /**
   * Without a handler the badge is disabled and isn't an accessibility element.
   */
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

class ProfileBadgeView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'profile_badge', 'Component Name': 'Profile Badge' };
  }

  override render() {
    const { avatarUrl, avatarSize, showBorder, hasSorvexSubscription, onPress, style } = this.props;
    const { colors } = this.props.theme;
    // The border's space is reserved even when no border is shown, so the layout doesn't shift
    // when one appears. A photo of 48 gives a badge of 48 + 2 * 6 = 60.
    const size = avatarSize + 2 * BORDER_SPACE;
    const edition = hasSorvexSubscription
      ? { name: 'SORVEX', color: T.COLOR_HIGHLIGHT, textColor: T.COLOR_BLACK }
      : { name: 'ZELRA', color: colors.success, textColor: colors.onAccent };
    return (
      <KvTouchable
        accessible={onPress !== undefined}
        accessibilityLabel="Profile"
        disabled={!onPress}
        onPress={onPress}
        style={[STYLES.centred, { width: size, height: size }, style]}
      >
        <Avatar uri={avatarUrl} size="large" style={circle(avatarSize)} />
        {showBorder && (
          <KvView
            style={[KvStyleSheet.absoluteFill, STYLES.border, circle(size), { borderColor: edition.color }]}
          >
            <KvView
              style={[STYLES.centred, STYLES.tag, { backgroundColor: edition.color, borderColor: colors.bg }]}
            >
              <StatSubText text={edition.name} style={[STYLES.name, { color: edition.textColor }]} />
            </KvView>
          </KvView>
        )}
      </KvTouchable>
    );
  }
}

const BORDER_SPACE = 6;

/**
 * The tag's bottom offset is measured from the inner edge of the border. Subtracting the border's
 * width, SPACING_DWARF, reaches the outer edge, and the further 2 lets the tag hang out below the
 * ring.
 */
const STYLES = {
  centred: { alignItems: 'center', justifyContent: 'center' },
  border: { alignItems: 'center', borderWidth: T.SPACING_DWARF },
  tag: {
    position: 'absolute',
    bottom: -2 - T.SPACING_DWARF,
    minWidth: T.SPACING_XLARGE,
    minHeight: T.SPACING_SMALL + T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    borderWidth: T.BORDER_WIDTH_MID,
  },
  name: { fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.DOT_FONT_SIZE },
} as const;

/** A learner's photo, with a border and a tag if the learner has a subscription. */
export const ProfileBadge = withKvTheme(ProfileBadgeView);
