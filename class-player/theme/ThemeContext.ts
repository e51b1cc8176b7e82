import { type ComponentType, createContext, createElement, useContext } from 'react';
import { LightMode, type PlayerTheme } from './themes';

const ThemeContext = createContext<PlayerTheme>(LightMode);

export const PlayerThemeProvider = ThemeContext.Provider;

export const usePlayerTheme = () => useContext(ThemeContext);

interface ThemedProps {
  readonly theme: PlayerTheme;
}

/** Passes the theme to a class component as the `theme` prop. */
export function withPlayerTheme<Props extends ThemedProps>(Inner: ComponentType<Props>) {
  return function Themed(props: Omit<Props, 'theme'>) {
    return createElement(Inner, { ...props, theme: usePlayerTheme() } as Props);
  };
}
