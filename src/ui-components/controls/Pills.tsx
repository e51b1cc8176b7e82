/*
 * Draws a rounded, pressable chip in one of two forms. The normal form is a heading-style label,
 * upper-cased unless the chip is green; the dropdown and filter forms use body text, and the
 * dropdown adds an arrow. Several props can ask for a colour at once, so the private methods
 * settle which one wins. The class takes its theme as a prop, which `withKvTheme` supplies to the
 * exported component.
 */
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import {
  AnalyticsComponent,
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H4, P } from '../primitives/texts';

interface Props extends ThemedProps, EventProps {
  readonly label?: string;
  /** A filter looks like a dropdown without its arrow. */
  readonly type?: 'normal' | 'dropdown' | 'filter';
  /** The icon of a dropdown. */
  readonly arrow?: KvGlyph;
  readonly bold?: boolean;
  readonly isSelected?: boolean;
  readonly accessibilityLabel?: string;
  readonly testId?: string;
  readonly onPress?: () => void;
  /**
   * When false, the chip is not only disabled but also no longer an accessible or focusable
   * element of its own, as suits a mere label.
   */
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
    // Only `type` has its default applied here. `getBackgroundColor` reads the raw prop, where
    // undefined and 'normal' lead to the same result.
    const { label = '', type = 'normal', clickable = true, showGreenBackground } = this.props;
    const { arrow = 'arrow-drop-down', bold, pillTextColor } = this.props;
    return (
      <KvTouchable
        accessible={clickable}
        focusable={clickable}
        accessibilityLabel={this.props.accessibilityLabel}
        aria-selected={this.props.isSelected}
        testId={this.props.testId}
        uiKey={this.props.uiKey}
        eventData={this.props.eventData}
        eventRedirection={this.props.eventRedirection}
        disabled={!clickable}
        hitSlop={T.SPACING_TINY}
        onPress={this.props.onPress}
        style={this.props.style}
      >
        <KvView style={[STYLES.chip, this.getChipLook()]}>
          {type !== 'normal' ? (
            <>
              <P
                bold={bold}
                color="primary"
                text={label}
                numberOfLines={1}
                ellipsizeMode="tail"
                style={[STYLES.label, pillTextColor ? { color: pillTextColor } : undefined]}
              />
              {type === 'dropdown' && (
                <Icon
                  kvIcon
                  name={arrow}
                  size="mid"
                  color={pillTextColor ?? 'heading'}
                  style={STYLES.arrow}
                />
              )}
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

  /**
   * The border is there with or without a background, but has no width unless the caller gives
   * one. Without a background the corner radius is dropped too, so such a border has square
   * corners.
   */
  private getChipLook(): ViewStyle {
    const { theme, showBackground = true, borderWidth = 0 } = this.props;
    const { borderRadius = T.BORDER_RADIUS_MAX, borderColor = theme.colors.borderColorV4 } = this.props;
    const border = { borderWidth, borderColor };
    return showBackground ? { ...border, borderRadius, backgroundColor: this.getBackgroundColor() } : border;
  }

  /**
   * The first match wins: white text forces the dark background, then comes the caller's colour,
   * then the default for the type. A dropdown given `pillBackgroundColor` uses that and not
   * `cardBgV1`; a filter given no colours ends at `halfGrey`.
   */
  private getBackgroundColor(): string {
    const { theme, type, showWhiteText, pillBackgroundColor, showGreenBackground } = this.props;
    if (showWhiteText) return theme.colors.darkBg;
    if (pillBackgroundColor) return pillBackgroundColor;
    if (type === 'dropdown') return theme.colors.cardBgV1;
    return showGreenBackground ? theme.colors.success : theme.colors.halfGrey;
  }

  /**
   * Applies to the normal form only; dropdowns and filters look at `pillTextColor` alone. The
   * order keeps text and background paired: `showWhiteText` comes first in both methods, so a chip
   * that is also green gets white text on the dark background. Undefined leaves the colour to
   * `H4`.
   */
  private getTextLook(): TextStyle | undefined {
    const { theme, showGreenBackground, showWhiteText, pillTextColor } = this.props;
    if (showWhiteText) return { color: theme.colors.whitePure };
    if (showGreenBackground) return { color: theme.colors.onAccent };
    return pillTextColor ? { color: pillTextColor } : undefined;
  }
}

/**
 * `flexShrink` lets a long label give way and end in an ellipsis, so that the arrow keeps its
 * place inside the chip.
 */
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
