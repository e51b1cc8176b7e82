import { PlayerThemeProvider } from '@kovani/class-player/src/theme/ThemeContext';
import { DarkMode, LightMode } from '@kovani/class-player/src/theme/themes';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useKvTheme } from '../../src/theme/ThemeContext';

/** Gives the class player's own theme to its examples, on the ground that they stand on. */
export function InPlayer({ children }: { readonly children: ReactNode }) {
  const theme = useKvTheme().dark ? DarkMode : LightMode;
  return (
    <PlayerThemeProvider value={theme}>
      <View style={{ backgroundColor: theme.BG_MAIN }}>{children}</View>
    </PlayerThemeProvider>
  );
}
