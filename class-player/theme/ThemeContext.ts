import { type ComponentType, createContext, createElement, useContext } from 'react';
import { LightMode, type PlayerTheme } from './themes';

const ThemeContext = createContext<PlayerTheme>(LightMode);

/** Gives the player's theme to everything below it. */
export const PlayerThemeProvider = ThemeContext.Provider;

export const usePlayerTheme = () => useContext(ThemeContext);

interface ThemedProps {
  readonly theme: PlayerTheme;
}

/** Gives a class component the theme as its property `theme`. */
export function withPlayerTheme<Props extends ThemedProps>(Inner: ComponentType<Props>) {
  return function Themed(props: Omit<Props, 'theme'>) {
    return createElement(Inner, { ...props, theme: usePlayerTheme() } as Props);
  };
}
