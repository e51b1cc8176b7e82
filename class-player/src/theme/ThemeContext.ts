import { createContext, useContext } from 'react';
import { LightMode, type PlayerTheme } from './themes';

const ThemeContext = createContext<PlayerTheme>(LightMode);

/** Gives the player's theme to everything below it. */
export const PlayerThemeProvider = ThemeContext.Provider;

export const usePlayerTheme = () => useContext(ThemeContext);
