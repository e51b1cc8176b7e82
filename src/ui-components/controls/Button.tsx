/*
 * Draws a button as a touchable area around a box that holds a label, an icon or a spinner. Its
 * look is a list of styles in which later entries win: the colours of the type, overlays for
 * flags, the fixed layout, the size and then the caller's styles. Colours depend on the theme,
 * which the class reads from its props, so it is exported through `withKvTheme`. Presses and
 * analytics props are handed to the touchable.
 */
import { lightTheme, type ThemeColors } from '@kovani/app/theme/KvTheme';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { ActivityIndicator, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { type GlyphNames, Icon, type IconProps, isGlyph } from '../icons/Icon';
import {
  AnalyticsComponent,
  type EventProps,
  KvStyleSheet,
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../primitives/KvPrimitives';

/**
 * Each name is a key of both `boxLooks` and `labelLooks`, so a new type needs an entry in each.
 */
export type ButtonType = 'hollow' | 'fill' | 'fill_new' | 'disabled' | 'disabledVariant' | 'transparent';

type ButtonSize = 'default' | 'fullWidth' | 'mini' | 'large' | 'small' | 'wrapText';

interface ButtonProps extends ThemedProps, EventProps {
  /**
   * Also read out for a button that shows only an icon. If it is omitted, "Follow" is displayed
   * and read out, while the analytics data gets undefined.
   */
  readonly label?: string;
  readonly subLabel?: string;
  readonly type?: ButtonType;
  readonly size?: ButtonSize;
  /**
   * False lays the inactive colours over those of the type. It doesn't block presses.
   */
  readonly active?: boolean;
  /**
   * Recolours whatever type is chosen and gives it a white label. The type "transparent" instead
   * keeps the success colour for border and label.
   */
  readonly transparent?: boolean;
  /** Blocks presses; the types "disabled" and "disabledVariant" only change the style. */
  readonly disabled?: boolean;
  readonly onPress?: () => void;
  /** Pressing doesn't blur the focused text input. */
  readonly keepsFocus?: boolean;
  /** As on `KvTouchable`. */
  readonly actsOn?: unknown;
  readonly noBorder?: boolean;
  /**
   * Colours border and label of a hollow button. On other types it fills the box and leaves the
   * label's colour alone.
   */
  readonly themeColor?: string;
  readonly iconSize?: IconProps['size'];
  readonly iconColor?: IconProps['color'];
  readonly bookmark?: boolean;
  /**
   * Puts a spinner in place of the label or icon and hides the side icons. Presses still get
   * through unless `disabled` is set too.
   */
  readonly showLoader?: boolean;
  /** Defaults to the label's colour. */
  readonly loaderColor?: string;
  /**
   * Applied before `themeColor`, which can therefore override its colours; `styleObj` comes after
   * and has the last word.
   */
  readonly style?: StyleProp<ViewStyle>;
  readonly styleObj?: StyleProp<ViewStyle>;
  /**
   * Applies to label and sublabel alike, whereas `textStyleObj` reaches only the label and
   * overrides this.
   */
  readonly textStyle?: StyleProp<TextStyle>;
  readonly textStyleObj?: StyleProp<TextStyle>;
  /**
   * Styles the touchable around the box, so it suits outer margins and placement; colours and
   * borders belong to the box.
   */
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly subLabelStyle?: StyleProp<ViewStyle>;
  readonly subLabelTextStyle?: StyleProp<TextStyle>;
  readonly testId?: string;
}

type Props = ButtonProps & GlyphNames<'icon' | 'leftIcon' | 'rightIcon'>;

class ButtonView extends AnalyticsComponent<Props> {
  /**
   * The spelling has to match the base class, which `override` makes the compiler check.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'button', 'Component Name': 'Button', 'Action Name': this.props.label };
  }

  override render() {
    const { size = 'default', containerStyle, onPress, disabled, testId = '', showLoader } = this.props;
    const { label = 'Follow', subLabel, uiKey, eventData, eventRedirection, eventExtraData } = this.props;
    // Without a `uiKey` the other event props are dropped, so passing only `eventData` has no
    // effect.
    const events = uiKey ? { uiKey, eventData, eventRedirection, eventExtraData } : undefined;
    return (
      <KvTouchable
        {...events}
        accessibilityLabel={label}
        accessibilityState={{ disabled: disabled ?? false, busy: showLoader ?? false }}
        disabled={disabled}
        hitSlop={HIT_SLOP}
        keepsFocus={this.props.keepsFocus}
        actsOn={this.props.actsOn}
        onPress={onPress}
        style={[size === 'fullWidth' && LAYOUT.fullWidthArea, containerStyle]}
        testId={testId}
      >
        <KvView style={this.getBoxStyle()}>
          {this.props.bookmark && (
            <Icon name="turned-in-not" size="mid" color="success" style={LAYOUT.bookmark} />
          )}
          {!showLoader && this.renderIcon(this.props.leftIcon, LAYOUT.leftIcon)}
          {this.renderContent(label)}
          {!showLoader && this.renderIcon(this.props.rightIcon, LAYOUT.rightIcon)}
          {subLabel ? (
            <KvView style={[LAYOUT.subLabel, this.props.subLabelStyle]}>
              <KvText style={this.getLabelStyle(this.props.subLabelTextStyle)}>{subLabel}</KvText>
            </KvView>
          ) : null}
        </KvView>
      </KvTouchable>
    );
  }

  /**
   * The spinner comes before the icon, and the icon before the label.
   */
  private renderContent(label: string) {
    const { showLoader, icon, textStyleObj } = this.props;
    const labelStyle = this.getLabelStyle(textStyleObj);
    if (showLoader) {
      // Flattening the list yields the colour that finally wins. A hollow button with a
      // `themeColor` therefore gets a spinner in that colour and not in the success colour.
      const { loaderColor = KvStyleSheet.flatten(labelStyle)?.color } = this.props;
      return <ActivityIndicator size="large" color={loaderColor} style={LAYOUT.loader} />;
    }
    // There is no fallback to the label: if `isGlyph` rejects the name, the middle of the button
    // stays empty.
    if (icon) return this.renderIcon(icon);
    return <KvText style={labelStyle}>{label}</KvText>;
  }

  /**
   * One `kvIcon`, `iconSize` and `iconColor` serve the middle, left and right icons, so these
   * can't differ within a button.
   */
  private renderIcon(name: string | undefined, style?: TextStyle) {
    const { kvIcon, iconSize = 'small', iconColor = 'primary' } = this.props;
    const icon = { kvIcon, name };
    return isGlyph(icon) ? <Icon {...icon} size={iconSize} color={iconColor} style={style} /> : null;
  }

  /**
   * The order is the rule here. A "fill" button of size "mini" starts with the type's width of 100
   * scaled units and ends with 37, because the size comes later. In the same way `noBorder` sets
   * the width to auto, but size "large" sets it back to 150.
   */
  private getBoxStyle(): StyleProp<ViewStyle> {
    const { type = 'fill', size = 'default', active = true, transparent, noBorder, themeColor } = this.props;
    const looks = boxLooks(this.props.theme);
    const own = themeColor && {
      borderColor: themeColor,
      ...(type !== 'hollow' && { backgroundColor: themeColor }),
    };
    return [
      looks[type],
      !active && looks.inactive,
      transparent && looks.seeThrough,
      LAYOUT.box,
      type === 'fill_new' && LAYOUT.bigCorners,
      noBorder && LAYOUT.noBorder,
      SIZES[size],
      this.props.style,
      own || undefined,
      this.props.styleObj,
    ];
  }

  /**
   * `last` is the caller's final style, which differs between label and sublabel; everything
   * before it is shared by both.
   */
  private getLabelStyle(last: StyleProp<TextStyle>): StyleProp<TextStyle> {
    const { type = 'fill', active = true, transparent, themeColor, textStyle } = this.props;
    const looks = labelLooks(this.props.theme);
    return [
      looks[type],
      !active && looks.inactive,
      transparent && looks.seeThrough,
      LAYOUT.label,
      textStyle,
      type === 'hollow' && themeColor ? { color: themeColor } : undefined,
      last,
    ];
  }
}

/**
 * Widens the area that reacts to a press, which matters most for the mini size.
 */
const HIT_SLOP = { top: 9, bottom: 9, left: 9, right: 9 };

/**
 * The border takes the fill's colour instead of being left out, so filled and hollow buttons keep
 * the same measurements.
 */
const filled = (color: string): ViewStyle => ({ backgroundColor: color, borderColor: color });

/**
 * Compares the objects themselves, so anything but the light theme's own `colors` object counts as
 * dark, even a copy with equal values.
 */
const isDark = (colors: ThemeColors) => colors !== lightTheme.colors;

/**
 * `inactive` and `seeThrough` are overlays and not types. They set only colours, so the width and
 * opacity of the type below them remain.
 */
const boxLooks = themedSheets((colors) => {
  const hollow = {
    borderColor: colors.success,
    backgroundColor: isDark(colors) ? 'transparent' : colors.cardBg,
  };
  const standard = { width: scaledSize(100) };
  // The two disabled types are wider, so switching from "fill" to "disabled" takes a default
  // button from 100 to 120 scaled units. A size with its own width avoids the jump.
  const wide = { width: scaledSize(120) };
  return {
    fill: { ...standard, ...filled(colors.success) },
    fill_new: { ...standard, ...filled(isDark(colors) ? colors.whitePure : colors.heading) },
    hollow: { ...standard, ...hollow },
    transparent: { ...standard, ...hollow, backgroundColor: 'transparent' },
    disabled: { ...wide, ...filled(colors.success), opacity: 0.5 },
    disabledVariant: { ...wide, ...filled(colors.halfGrey), opacity: 1 },
    inactive: { borderColor: colors.borderColorV4, backgroundColor: colors.cardBg },
    seeThrough: {
      backgroundColor: 'transparent',
      borderColor: isDark(colors) ? colors.dividerLight : colors.whitePure,
    },
  };
});

/**
 * Must be kept in step with `boxLooks`: "fill_new" has a white box in the dark theme and so needs
 * a black label there, and the reverse holds in the light theme.
 */
const labelLooks = themedSheets((colors) => ({
  fill: { color: colors.onAccent },
  fill_new: { color: isDark(colors) ? lightTheme.colors.blackPure : colors.whitePure },
  hollow: { color: colors.success },
  transparent: { color: colors.success },
  disabled: { color: colors.onAccent },
  disabledVariant: { color: colors.heading },
  inactive: { color: colors.heading },
  seeThrough: { color: colors.whitePure },
}));

/**
 * `bigCorners` and `noBorder` override values of `box`, so they have to come after it in the list.
 * The loader's negative margin equals the box's padding and cancels it vertically.
 */
const LAYOUT = {
  box: {
    padding: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
  },
  bigCorners: { borderRadius: T.BORDER_RADIUS_BIG },
  noBorder: { borderWidth: 0, paddingHorizontal: 0, width: 'auto' },
  label: {
    flexShrink: 1,
    fontSize: T.BUTTON_FONT_SIZE,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    textAlign: 'center',
  },
  leftIcon: { marginRight: T.SPACING_MINIMUM },
  rightIcon: { marginLeft: T.SPACING_MINIMUM },
  subLabel: { opacity: 0.7, marginLeft: T.SPACING_TINY },
  bookmark: { marginRight: T.SPACING_TINY, marginTop: T.SPACING_DWARF },
  fullWidthArea: { flex: 1, alignSelf: 'stretch' },
  /** The large spinner must not make the button taller than its label does. */
  loader: { marginVertical: -T.SPACING_TINY, transform: [{ scale: 0.6 }] },
} as const;

/**
 * Laid over the type's look, so `default` keeps the width given there. `fullWidth` works together
 * with `fullWidthArea` on the touchable; without that, the box could only fill an area that hadn't
 * been stretched.
 */
const SIZES: Record<ButtonSize, ViewStyle | undefined> = {
  default: undefined,
  fullWidth: { flexGrow: 1, flexShrink: 1, alignItems: 'center', width: 'auto' },
  mini: { width: scaledSize(37), height: scaledSize(37), paddingVertical: 0, alignItems: 'center' },
  large: { width: scaledSize(150), paddingVertical: T.SPACING_MID },
  small: {
    width: 'auto',
    minWidth: scaledSize(84),
    alignSelf: 'flex-start',
    paddingVertical: T.SPACING_MINIMUM,
  },
  wrapText: { width: 'auto' },
};

export const Button = withKvTheme(ButtonView);
