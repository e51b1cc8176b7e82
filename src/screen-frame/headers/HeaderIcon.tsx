import { Icon, type IconProps } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvTouchable,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  /** A glyph of the app's own font. */
  readonly iconName: KvGlyph;
  readonly iconSize?: IconProps['size'];
  /** Applies to light headers only. */
  readonly iconColor?: IconProps['color'];
  /** The type of the surrounding header. */
  readonly theme?: 'light' | 'dark' | 'themeless_light';
  /** The label for screen readers; derived from the icon name by default. */
  readonly label?: string;
  /** A dot marks it, which the caller draws. */
  readonly hasNews?: boolean;
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly testId?: string;
}

/** An icon button for headers. */
export class HeaderIcon extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    const { iconName } = this.props;
    this.analyticsData = { key: 'header_icon', 'Component Name': 'HeaderIcon', 'Action Name': iconName };
  }

  override render() {
    const {
      iconName,
      iconSize,
      label = labelOf(iconName),
      hasNews,
      onPress,
      style,
      testId = '',
    } = this.props;
    return (
      <KvTouchable
        accessibilityLabel={hasNews ? `${label}, new` : label}
        onPress={onPress}
        style={[TOUCH_AREA, style]}
        testId={testId}
      >
        <Icon kvIcon name={iconName} size={iconSize} color={this.getColor()} />
      </KvTouchable>
    );
  }

  private getColor() {
    const { theme = 'light', iconColor = 'primary' } = this.props;
    if (theme === 'light') return iconColor;
    return theme === 'themeless_light' ? T.COLOR_BLACK : 'white_pure';
  }
}

/** "arrow-back" is "Back", "filter-list" is "Filter", "search" is "Search". */
function labelOf(iconName: KvGlyph): string {
  const words = iconName.replace(/^arrow-|-(?:outline|list|circle)$/g, '').replaceAll('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}

const TOUCH_AREA = {
  minWidth: T.SPACING_XXLARGE,
  minHeight: T.SPACING_XXLARGE,
  paddingHorizontal: T.SPACING_SMALL,
  alignItems: 'center',
  justifyContent: 'center',
} as const;
