import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import {
  AnalyticsComponent,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H4, P } from '../primitives/texts';

interface Props extends ThemedProps {
  readonly label?: string;
  readonly type?: 'normal' | 'dropdown';
  readonly onPress?: () => void;
  readonly clickable?: boolean;
  readonly showBackground?: boolean;
  /** A green chip whose label isn't upper-cased. */
  readonly showGreenBackground?: boolean;
  readonly showWhiteText?: boolean;
  readonly pillBackgroundColor?: string;
  readonly pillTextColor?: string;
  readonly borderRadius?: number;
  readonly borderWidth?: number;
  readonly borderColor?: string;
  readonly style?: StyleProp<ViewStyle>;
}

class PillsView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'pills_tab',
      'Component Name': 'Pills',
      'Action Name': this.props.label ?? '',
    };
  }

  override render() {
    const { label = '', type = 'normal', onPress, clickable = true, showGreenBackground, style } = this.props;
    return (
      <KvTouchable disabled={!clickable} hitSlop={T.SPACING_TINY} onPress={onPress} style={style}>
        <KvView style={[STYLES.chip, this.getChipLook()]}>
          {type === 'dropdown' ? (
            <>
              <P color="primary" text={label} numberOfLines={1} ellipsizeMode="tail" style={STYLES.label} />
              <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" style={STYLES.arrow} />
            </>
          ) : (
            <H4
              text={showGreenBackground ? label : label.toUpperCase()}
              numberOfLines={1}
              ellipsizeMode="tail"
              style={[STYLES.label, this.getTextLook()]}
            />
          )}
        </KvView>
      </KvTouchable>
    );
  }

  private getChipLook(): ViewStyle {
    const { theme, showBackground = true, borderWidth = 0 } = this.props;
    const { borderRadius = T.BORDER_RADIUS_MAX, borderColor = theme.colors.borderColorV4 } = this.props;
    const border = { borderWidth, borderColor };
    return showBackground ? { ...border, borderRadius, backgroundColor: this.getBackgroundColor() } : border;
  }

  private getBackgroundColor(): string {
    const { theme, type, showWhiteText, pillBackgroundColor, showGreenBackground } = this.props;
    if (showWhiteText) return theme.colors.darkBg;
    if (pillBackgroundColor) return pillBackgroundColor;
    if (type === 'dropdown') return theme.colors.cardBgV1;
    return showGreenBackground ? theme.colors.success : theme.colors.halfGrey;
  }

  private getTextLook(): TextStyle | undefined {
    const { theme, showGreenBackground, showWhiteText, pillTextColor } = this.props;
    if (showWhiteText) return { color: theme.colors.whitePure };
    if (showGreenBackground) return { color: theme.colors.onAccent };
    return pillTextColor ? { color: pillTextColor } : undefined;
  }
}

const STYLES = {
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
  },
  label: { flexShrink: 1 },
  arrow: { marginLeft: T.SPACING_MINIMUM },
} as const;

/** A rounded chip: a filter, a dropdown trigger or a coloured label. */
export const Pills = withKvTheme(PillsView);
