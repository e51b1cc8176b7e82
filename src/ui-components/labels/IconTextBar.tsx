import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { KvText, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

interface Props {
  readonly iconName?: KvGlyph;
  /** What the icon button does, for screen readers. */
  readonly iconLabel?: string;
  readonly theme?: 'light' | 'dark';
  readonly onPress?: () => void;
  readonly text?: string;
  /** A badge after the title. */
  readonly subtext?: string;
  /** Applied to both the icon button and the title. */
  readonly style?: StyleProp<ViewStyle>;
}

/** A blue bar with an icon button and a title. */
export function IconTextBar({ iconName, iconLabel = 'Back', theme, onPress, text, subtext, style }: Props) {
  return (
    <KvView style={STYLES.bar}>
      <KvTouchable accessibilityLabel={iconLabel} onPress={onPress} style={[STYLES.button, style]}>
        <Icon kvIcon name={iconName} size="small" color={theme === 'light' ? 'primary' : 'white_pure'} />
      </KvTouchable>
      <KvText numberOfLines={1} style={[STYLES.title, style]}>
        {text}
      </KvText>
      {subtext ? <P bold text={subtext} style={STYLES.badge} /> : null}
    </KvView>
  );
}

const STYLES = {
  bar: {
    width: '100%',
    height: T.SPACING_XXLARGE,
    paddingRight: T.SPACING_SMALL,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: T.COLOR_BLUE_BTN,
  },
  button: { height: '100%', justifyContent: 'center', paddingHorizontal: T.SPACING_SMALL_ORIGINAL },
  title: {
    flexShrink: 1,
    color: T.COLOR_WHITE,
    fontSize: T.fontSize16,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    lineHeight: T.HEADING_APPBAR_LINE_HEIGHT,
  },
  badge: {
    marginLeft: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
    color: T.COLOR_BLUE_BTN,
    backgroundColor: T.COLOR_WHITE,
  },
} as const;
