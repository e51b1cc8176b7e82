import { KvTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { render } from '@testing-library/react';
import { createElement, type ReactElement } from 'react';
import { expect } from 'vitest';

/** Switches a card from light to dark. It must then render the same as one that was opened in dark. */
export function expectThemeSwitch(card: ReactElement): void {
  const { lightTheme, darkTheme } = KvTheme;
  const cardIn = (value: typeof darkTheme) => createElement(ThemeProvider, { value }, card);
  const shown = render(cardIn(lightTheme));
  shown.rerender(cardIn(darkTheme));
  expect(shown.container.innerHTML).toBe(render(cardIn(darkTheme)).container.innerHTML);
}
