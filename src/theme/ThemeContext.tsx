import { type ComponentType, createContext, createElement, memo, useContext } from 'react';
import { lightTheme, type ThemeRecord } from './KvTheme';

const ThemeContext = createContext<ThemeRecord>(lightTheme);

export const ThemeProvider = ThemeContext.Provider;

export const useKvTheme = () => useContext(ThemeContext);

export interface ThemedProps {
  readonly theme: ThemeRecord;
}

/** Keeps alternatives apart, which `Omit` alone would merge. */
type Unthemed<Props> = Props extends unknown ? Omit<Props, 'theme'> : never;

/**
 * Injects the active theme as the `theme` prop and re-renders only when the theme or a prop changes. Static
 * members are preserved.
 */
export function withKvTheme<Props extends ThemedProps, Inner extends ComponentType<Props>>(
  inner: Inner & ComponentType<Props>,
): ComponentType<Unthemed<Props>> & Omit<Inner, keyof ComponentType> {
  const component: ComponentType<Props> = inner;
  function Themed(props: Omit<Props, 'theme'>) {
    const theme = useKvTheme();
    return createElement(component, { ...props, theme } as Props);
  }
  return Object.assign(memo(Themed), { ...inner, displayName: inner.displayName ?? inner.name });
}
