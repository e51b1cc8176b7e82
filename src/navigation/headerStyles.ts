/*
 * Maps a header type and a theme to the styles of a screen's bar and title. `LOOKS` holds one
 * function per type, which takes its colours from the given theme or from fixed values, and
 * `getHeaderStyles` turns the result into React Native styles and decides on the shadow. The title
 * helpers hold typography that several looks share.
 */
import { darkTheme, lightTheme, type ThemeRecord } from '@kovani/app/theme/KvTheme';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import type { TextStyle, ViewStyle } from 'react-native';

/** Each weight is a font family of its own: Android has no other weight of it, though a browser would make one up. */
type TitleStyle = Omit<TextStyle, 'fontWeight'> & { readonly color?: string };

interface HeaderLook {
  readonly background: string;
  readonly title?: TitleStyle;
  /** Never has a shadow, even if `elevated` is set. */
  readonly isFlat?: boolean;
}

/**
 * The colour is a parameter because the two looks that use this differ in the theme it comes from.
 */
const appBar = (color: string): TitleStyle => ({
  color,
  fontSize: T.HEADING_APPBAR_SIZE,
  fontFamily: T.HEADING_APPBAR_FONT,
  lineHeight: T.HEADING_APPBAR_LINE_HEIGHT,
});

const quizTitle: TitleStyle = {
  color: T.COLOR_WHITE,
  fontSize: T.HEADER_TITLE_SIZE,
  fontFamily: T.AVERTA_FONT_SEMI_BOLD,
  marginLeft: T.SPACING_MINIMUM,
};

const plainTitle = (color: string): TitleStyle => ({
  color,
  fontSize: T.H2_SIZE,
  fontFamily: T.AVERTA_FONT_SEMI_BOLD,
});

const LOOKS = {
  light: ({ colors }) => ({ background: colors.bg, title: appBar(colors.heading) }),
  // Ignores the theme passed in, so this header stays light in dark mode.
  themeless_light: () => ({ background: lightTheme.colors.bg, title: appBar(lightTheme.colors.heading) }),
  faq: () => ({
    background: T.COLOR_VERIFIED,
    title: { color: T.COLOR_WHITE },
    isFlat: true,
  }),
  // The background follows the given theme, but the title switches between two fixed colours by
  // `dark`.
  grey: ({ dark, colors }) => ({
    background: colors.bgV1,
    title: { color: dark ? darkTheme.colors.heading : T.COLOR_HEADING_BLACK },
    isFlat: true,
  }),
  search: ({ colors }) => ({
    background: colors.bg,
    title: {
      color: colors.black,
      fontSize: T.TITLE_SIZE,
      fontFamily: T.AVERTA_FONT_NORMAL,
      marginLeft: T.SPACING_MINIMUM,
    },
  }),
  quiz: () => ({ background: '#2975E0', title: quizTitle }),
  blue: () => ({ background: T.COLOR_BLUE_BTN, title: quizTitle }),
  contestBlue: ({ colors }) => ({
    background: colors.contestPurple,
    title: plainTitle(T.COLOR_WHITE),
    isFlat: true,
  }),
  // Has no title style; `getHeaderStyles` puts an empty object in its place.
  newIntro: () => ({ background: lightTheme.colors.testIntroYellowLight2, isFlat: true }),
  bookClass: () => ({
    background: T.COLOR_BOOK_CLASS_HEADER,
    title: plainTitle(T.COLOR_HEADING),
    isFlat: true,
  }),
  // Differs from `plainTitle(colors.heading)` in its explicit zero margin.
  practiceFeedback: ({ colors }) => ({
    background: colors.bg,
    title: {
      color: colors.heading,
      fontSize: T.H2_SIZE,
      fontFamily: T.AVERTA_FONT_SEMI_BOLD,
      marginLeft: 0,
    },
  }),
  // In dark mode the ordinary background will do; otherwise the bar needs `darkBg`. The title
  // colour is `whitePure` in both cases.
  dark: ({ dark, colors }) => ({
    background: dark ? colors.bg : colors.darkBg,
    title: { color: colors.whitePure },
  }),
} as const satisfies Record<string, (theme: ThemeRecord) => HeaderLook>;

/**
 * Follows the table, so a new look is a valid header type at once. This works because `satisfies`
 * checks the entries without widening the keys to `string`.
 */
export type HeaderType = keyof typeof LOOKS;

export interface HeaderStyles {
  readonly headerStyle: ViewStyle;
  readonly headerTitleStyle: TitleStyle;
}

/** The bar and title styles of a header type. */
export function getHeaderStyles(theme: ThemeRecord, type: HeaderType, elevated = false): HeaderStyles {
  // The annotation is needed: `title` and `isFlat` are missing from some looks and couldn't be
  // destructured from their bare union.
  const { background, title = {}, isFlat }: HeaderLook = LOOKS[type](theme);
  // With `elevated` set, 'search' gets the shadow, while 'faq' stays at 0 because it is flat.
  return {
    headerStyle: {
      backgroundColor: background,
      elevation: elevated && !isFlat ? T.SHADOW_ELEVATION : 0,
    },
    headerTitleStyle: title,
  };
}
