import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { darkTheme, lightTheme, type ThemeColors, type ThemeRecord } from './KvTheme';

/** The dark sheet for a dark theme, the light one otherwise. */
export function getStyles<Sheet>(theme: ThemeRecord | undefined, light: Sheet, dark: Sheet): Sheet {
  return theme?.dark ? dark : light;
}

export const themeStyleChooser = { getStyles } as const;

type AnySheet = Readonly<Record<string, ViewStyle | TextStyle | ImageStyle>>;

/**
 * A component's styles for both themes, written once over the theme's colours. Each sheet is built when
 * it is first drawn with and kept for the run: `const styles = sheets(theme)`.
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
