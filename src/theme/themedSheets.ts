import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { darkTheme, lightTheme, type ThemeColors, type ThemeRecord } from './KvTheme';

/** The dark sheet for a dark theme, the light one otherwise. */
export function getStyles<Sheet>(theme: ThemeRecord | undefined, light: Sheet, dark: Sheet): Sheet {
  return theme?.dark ? dark : light;
}

export const themeStyleChooser = { getStyles } as const;

type AnySheet = Readonly<Record<string, ViewStyle | TextStyle | ImageStyle>>;

/**
 * Defines a component's styles once for both themes. Each sheet is built on first use and cached: `const
 * styles = sheets(theme)`.
 */
export function themedSheets<const Sheet extends AnySheet>(
  build: (colors: ThemeColors) => Sheet,
): (theme: ThemeRecord | undefined) => Sheet {
  const sheets: { light?: Sheet; dark?: Sheet } = {};
  return (theme) => {
    const side = theme?.dark ? 'dark' : 'light';
    const sheet = sheets[side] ?? StyleSheet.create(build((theme?.dark ? darkTheme : lightTheme).colors));
    sheets[side] = sheet;
    return sheet;
  };
}
