/*
 * Renders a short text in a small rounded box, either on a flat or fixed gradient background or on
 * a gradient chosen by the caller. Both components build their box from the shared BOX styles,
 * where a later entry overrides an earlier one, and take their font from textSize. The caller's
 * own styles come last.
 */
import { lightTheme } from '@kovani/app/theme/KvTheme';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { KvText, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

interface TagProps {
  readonly text?: string;
  readonly size?: 'small' | 'large';
  /** Outlined variant of the small tag. */
  readonly courseExp?: boolean;
  /** Uses the font size of the small language tag. */
  readonly zelraTag?: boolean;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

interface CourseTagProps extends TagProps {
  readonly gradientEnabled?: boolean;
  /**
   * Gives the box rounder corners, though the small outlined variant's own radius wins over them.
   */
  readonly isExp?: boolean;
  /** Keeps the light colours in both themes. */
  readonly disableDarkMode?: boolean;
}

/** A short word beside a title, such as a course's language. */
export function CourseTag(props: CourseTagProps) {
  const { text, size = 'large', courseExp, gradientEnabled, isExp, disableDarkMode, textStyle } = props;
  const { dark, colors } = useKvTheme();
  // Flat colours for the box and the text. With a gradient neither is used: the text is white.
  const [background, ink] = disableDarkMode
    ? [T.COLOR_APP_BACK, T.COLOR_HEADING]
    : [colors.cardBgV1, colors.textSecondaryV1];
  // The order matters: the outline sets a border width, which the last entry resets to 0 in the
  // dark theme. With disableDarkMode the outline stays. The large size ignores courseExp.
  const boxStyle = [
    BOX.base,
    isExp && BOX.round,
    size === 'large' ? BOX.large : BOX.small,
    size === 'small' && courseExp && [BOX.outlined, { borderColor: colors.halfGrey }],
    size === 'small' && courseExp && dark && !disableDarkMode && BOX.borderless,
  ];
  const label = (
    <KvText style={[textSize(props, 16.5), { color: gradientEnabled ? T.COLOR_WHITE : ink }, textStyle]}>
      {text}
    </KvText>
  );
  // The gradient's colours come from the light theme, so this variant looks the same in both
  // themes.
  return gradientEnabled ? (
    <KvView>
      <LinearGradientView colors={GREEN_TO_BLUE} angle={166.26} style={[boxStyle, props.style]}>
        {label}
      </LinearGradientView>
    </KvView>
  ) : (
    <KvView style={[boxStyle, { backgroundColor: background }, props.style]}>{label}</KvView>
  );
}

/**
 * Leaves out the props that GradientCourseTag sets itself; the others, such as the angle, can be
 * passed through.
 */
type GradientProps = Omit<ComponentProps<typeof LinearGradientView>, 'colors' | 'style' | 'children'>;

interface GradientCourseTagProps extends TagProps, GradientProps {
  /** Makes the corners rounder. */
  readonly borderRadius?: boolean;
  /**
   * Without these, the tag gets a flat background and the localization text colour instead of
   * white.
   */
  readonly gradientColors?: readonly string[];
}

/** A tag on a custom gradient, which must be dark enough for white text. */
export function GradientCourseTag(props: GradientCourseTagProps) {
  // Takes the tag's own props out so that the rest holds only props for the gradient view. That is
  // why zelraTag is listed here, although textSize reads it from props.
  const {
    text,
    size = 'large',
    courseExp,
    zelraTag,
    style,
    textStyle,
    borderRadius,
    gradientColors,
    ...gradient
  } = props;
  return (
    <LinearGradientView
      {...gradient}
      colors={gradientColors ?? PLAIN_BACKGROUND}
      style={[
        BOX.base,
        borderRadius && BOX.round,
        size === 'large' ? BOX.large : BOX.smallGradient,
        size === 'small' && courseExp && [BOX.small, BOX.outlined, { borderColor: T.half_grey }],
        style,
      ]}
    >
      <KvText
        style={[
          textSize(props, 13.4),
          { color: gradientColors ? T.COLOR_WHITE : T.COLOR_TAG_LOCALIZATION_TEXT },
          textStyle,
        ]}
      >
        {text}
      </KvText>
    </LinearGradientView>
  );
}

/**
 * The large size comes first and ignores both flags; for a small tag, zelraTag wins over
 * courseExp. The line height argument applies only to the small zelraTag case, where CourseTag
 * passes 16.5 and GradientCourseTag 13.4.
 */
function textSize({ size = 'large', zelraTag, courseExp }: TagProps, languageLineHeight: number): TextStyle {
  const fontFamily = T.AVERTA_FONT_SEMI_BOLD;
  if (size === 'large') return { fontFamily, fontSize: T.P_SIZE };
  if (zelraTag) {
    return { fontFamily, fontSize: T.FONT_SIZE_FOR_ZELRA_LANGUAGE_TAG, lineHeight: languageLineHeight };
  }
  return courseExp
    ? { fontFamily, fontSize: T.fontSize10, lineHeight: 12.4 }
    : { fontFamily, fontSize: T.SPAN_SIZE };
}

/** Dark enough for white text. */
export const GREEN_TO_BLUE = [lightTheme.colors.green, lightTheme.colors.blue];
/**
 * Two equal stops make a flat colour, so the tag can use the gradient view in either case.
 */
const PLAIN_BACKGROUND = [T.COLOR_TAG_LOCALIZATION_BACKGROUND, T.COLOR_TAG_LOCALIZATION_BACKGROUND];

/**
 * In GradientCourseTag an outlined small tag applies small after smallGradient, so it gets the
 * padding of small.
 */
const BOX = {
  base: { flexDirection: 'row', justifyContent: 'center', borderRadius: T.BORDER_RADIUS_MINIMUM },
  round: { borderRadius: T.BORDER_RADIUS },
  large: { paddingVertical: T.SPACING_MINIMUM, paddingHorizontal: T.SPACING_TINY },
  small: { paddingVertical: T.SPACING_DWARF, paddingHorizontal: T.SPACING_MINIMUM },
  smallGradient: { paddingVertical: scaledSize(3), paddingHorizontal: scaledSize(5) },
  outlined: { borderRadius: T.SPACING_DWARF, borderWidth: T.BORDER_WIDTH },
  borderless: { borderWidth: 0 },
} as const;
