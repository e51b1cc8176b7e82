/*
 * Renders the player's standard button. The type selects a set of theme colours and the size a set
 * of dimensions; a CUSTOM button may override the colours one by one. While loading, a spinner
 * covers the hidden text and presses are ignored. The colours are looked up on each render, so
 * they follow the theme, whereas the dimensions are scaled once when the module loads.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type PlayerTheme, THEME } from '@kovani/class-player/theme/themes';
import { byName } from '@kovani/class-player/utils/byName';
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { KvText } from './KvText';
import { PlayerLoader } from './PlayerLoader';

/**
 * The names serve as values at run time and, through `keyof typeof`, as the type of the `type`
 * prop.
 */
export const ButtonTypes = byName('PRIMARY', 'SECONDARY', 'PRE_SUB', 'DANGER', 'CUSTOM');

export const ButtonSizes = byName('NORMAL', 'PILL');

/**
 * The colours that a button type must define. A type without `border` gets a transparent one.
 */
interface Look {
  readonly bgColor: string;
  /** Background colour while pressed. */
  readonly underlayColor: string;
  readonly textColor: string;
  /** The border's colour. */
  readonly border?: string;
}

/** Overrides for the CUSTOM type; omitted values come from PRIMARY. */
interface CustomLook extends Partial<Look> {
  readonly borderRadius?: number;
  /** The theme of the background behind the spinner. If omitted, the spinner uses the text colour. */
  readonly loaderTheme?: PlayerTheme['TYPE'];
}

export interface PlayerButtonProps extends CustomLook {
  readonly type?: keyof typeof ButtonTypes;
  readonly size?: keyof typeof ButtonSizes;
  /**
   * Also the label for screen readers, so it is still needed while a spinner hides it.
   */
  readonly text: string;
  /** Replaces the text with a spinner and ignores presses. */
  readonly loading?: boolean;
  /**
   * False blocks presses and, unless `isFadedWhenDisabled` is false, fades the button.
   */
  readonly clickable?: boolean;
  /** False keeps the text readable on a button that reports a result. */
  readonly isFadedWhenDisabled?: boolean;
  /** Lets a long text take more lines instead of being cut. */
  readonly wraps?: boolean;
  readonly onPress?: () => void;
  readonly LeadingIcon?: ComponentType<{ readonly size: number; readonly color: string }>;
}

export function PlayerButton(props: PlayerButtonProps) {
  const { type = 'PRIMARY', size = 'NORMAL', text, loading = false, clickable = true, LeadingIcon } = props;
  const theme = usePlayerTheme();
  const look = buttonStyles(theme)[type];
  // Overrides count for CUSTOM alone: a `bgColor` passed to a PRIMARY button is ignored.
  const own: CustomLook = type === 'CUSTOM' ? props : {};
  const textColor = own.textColor ?? look.textColor;
  // Used only if a `loaderTheme` is given: white on DARK, black on any other.
  const loaderColor = own.loaderTheme === THEME.DARK ? theme.WHITE : theme.BLACK;
  const sizes = SIZES[size];
  // The text is made invisible rather than removed, so the button keeps its width while loading. A
  // wrapping button gets its height as a minimum and can grow. While pressed, a custom button
  // without an `underlayColor` keeps its own `bgColor`; falling straight back to PRIMARY's pressed
  // colour would make it flash in a foreign one.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text}
      accessibilityState={{ disabled: !clickable, busy: loading }}
      disabled={!clickable || loading}
      hitSlop={sizes.hitSlop}
      onPress={props.onPress}
      style={({ pressed }) => [
        STYLES.box,
        {
          [props.wraps ? 'minHeight' : 'height']: sizes.height,
          borderRadius: own.borderRadius ?? sizes.borderRadius,
          borderColor: own.border ?? look.border ?? theme.TRANSPARENT,
          backgroundColor: own.bgColor ?? look.bgColor,
        },
        pressed && { backgroundColor: own.underlayColor ?? own.bgColor ?? look.underlayColor },
        !clickable && props.isFadedWhenDisabled !== false && STYLES.faded,
      ]}
    >
      <View style={[STYLES.content, { gap: sizes.gap }, loading && STYLES.hidden]}>
        {LeadingIcon && <LeadingIcon size={sizes.icon} color={textColor} />}
        <KvText
          weight="semibold"
          numberOfLines={props.wraps ? undefined : 1}
          style={[sizes.text, props.wraps && STYLES.wrapped, { color: textColor }]}
        >
          {text}
        </KvText>
      </View>
      {loading && (
        <View style={STYLES.loader}>
          <PlayerLoader size={LOADER_SIZE} color={own.loaderTheme ? loaderColor : textColor} />
        </View>
      )}
    </Pressable>
  );
}

/**
 * PRIMARY and CUSTOM share one look, which is how the values omitted from a custom button come
 * from PRIMARY.
 */
function buttonStyles(theme: PlayerTheme): Readonly<Record<keyof typeof ButtonTypes, Look>> {
  const primary = {
    bgColor: theme.TEXT_PRIMARY,
    underlayColor: theme.PRIMARY_BTN_TAP,
    textColor: theme.BG_MAIN,
  };
  return {
    PRIMARY: primary,
    SECONDARY: {
      bgColor: theme.BASE_1,
      underlayColor: theme.BASE_0,
      textColor: theme.NEW_TEXT_PRIMARY,
      border: theme.NEW_DIVIDER,
    },
    PRE_SUB: { bgColor: theme.GREEN, underlayColor: theme.GREEN_BTN_TAP, textColor: theme.BG_MAIN },
    DANGER: { bgColor: theme.RED, underlayColor: theme.NEW_RED, textColor: theme.BG_MAIN },
    CUSTOM: primary,
  };
}

/**
 * Left unscaled because `PlayerLoader` scales its size itself; scaling here too would apply the
 * factor twice.
 */
const LOADER_SIZE = 20;

/**
 * Heights, texts and icons are scaled here, but `hitSlop` is not. At a scale of 1, a PILL of 32
 * with 8 added above and below can be pressed over 48, the height of a NORMAL button.
 */
const SIZES = {
  NORMAL: {
    height: moderateScale(48),
    borderRadius: moderateScale(8),
    icon: moderateScale(24),
    gap: moderateScale(8),
    text: { fontSize: moderateScale(14), lineHeight: moderateScale(20) },
    hitSlop: 0,
  },
  PILL: {
    height: moderateScale(32),
    borderRadius: moderateScale(8),
    icon: moderateScale(20),
    gap: moderateScale(4),
    text: { fontSize: moderateScale(12), lineHeight: moderateScale(16) },
    /** Large enough for a thumb. */
    hitSlop: 8,
  },
} as const;

/**
 * The border is 1 wide for all types, so a visible one doesn't change the layout. `loader` has no
 * offsets: being absolute, it takes no room, and the box's alignment centres it over the hidden
 * text.
 */
const STYLES = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: moderateScale(16),
    borderWidth: 1,
  },
  content: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  wrapped: { flexShrink: 1, paddingVertical: 4, textAlign: 'center' },
  hidden: { opacity: 0 },
  loader: { position: 'absolute' },
  faded: { opacity: 0.5 },
});
