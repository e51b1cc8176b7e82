import type { ScreenProps } from '@kovani/app/navigation/types';
import { lightTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import type { ComponentType } from 'react';

/** The help pages stay light in dark mode: the support desk's articles and images are made for white. */
export const inLightTheme = (Screen: ComponentType<ScreenProps>) => (props: ScreenProps) => (
  <ThemeProvider value={lightTheme}>
    <Screen {...props} />
  </ThemeProvider>
);
