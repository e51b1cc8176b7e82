import { type ComponentType, createContext, createElement, memo, useContext } from 'react';
import { lightTheme, type ThemeRecord } from './KvTheme';

const ThemeContext = createContext<ThemeRecord>(lightTheme);

/** Gives the active theme to everything below it. */
export const ThemeProvider = ThemeContext.Provider;

export const useKvTheme = () => useContext(ThemeContext);

export interface ThemedProps {
  readonly theme: ThemeRecord;
}

type Unthemed<Props> = Omit<Props, 'theme'>;

/**
 * Draws the component with the active theme as `theme`, and again only when that or a property changes. Its
 * static members stay reachable.
 */
export function withKvTheme<Props extends ThemedProps, Inner extends ComponentType<Props>>(
  inner: Inner & ComponentType<Props>,
): ComponentType<Unthemed<Props>> & Omit<Inner, keyof ComponentType> {
  const component: ComponentType<Props> = inner;
  function Themed(props: Unthemed<Props>) {
    const theme = useKvTheme();
    return createElement(component, { ...props, theme } as Props);
  }
  return Object.assign(memo(Themed), { ...inner, displayName: inner.displayName ?? inner.name });
}
