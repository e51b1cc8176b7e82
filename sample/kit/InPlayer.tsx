/*
 * Wraps its children in the player's own theme provider, choosing the dark or light player theme
 * to match the app's current theme, and paints that theme's main background behind them.
 */
import { useKvTheme } from '@kovani/app/theme/ThemeContext';
import { PlayerThemeProvider } from '@kovani/class-player/theme/ThemeContext';
import { DarkMode, LightMode } from '@kovani/class-player/theme/themes';
import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Renders examples in the class player's theme, on its background. */
export function InPlayer({ children }: { readonly children: ReactNode }) {
  const theme = useKvTheme().dark ? DarkMode : LightMode;
  return (
    <PlayerThemeProvider value={theme}>
      <View style={{ backgroundColor: theme.BG_MAIN }}>{children}</View>
    </PlayerThemeProvider>
  );
}
