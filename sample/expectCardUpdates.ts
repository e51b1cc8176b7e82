import { KvTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { render } from '@testing-library/react';
import { createElement, type ReactElement } from 'react';
import { expect } from 'vitest';

/** Changes a card's record step by step. Each time, the card must render the same as a new one. */
export function expectCardUpdates(draw: (changes: object) => ReactElement, changes: readonly object[]): void {
  const shown = render(draw({}));
  for (const change of changes) {
    const before = shown.container.innerHTML;
    shown.rerender(draw(change));
    const fresh = render(draw(change));
    expect(shown.container.innerHTML, JSON.stringify(change)).toBe(fresh.container.innerHTML);
    expect(shown.container.innerHTML, JSON.stringify(change)).not.toBe(before);
    fresh.unmount();
  }
}

/** Switches a card from light to dark. It must then render the same as one that was opened in dark. */
export function expectThemeSwitch(draw: (changes: object) => ReactElement): void {
  const { lightTheme, darkTheme } = KvTheme;
  const drawIn = (value: typeof darkTheme) => createElement(ThemeProvider, { value }, draw({}));
  const shown = render(drawIn(lightTheme));
  shown.rerender(drawIn(darkTheme));
  expect(shown.container.innerHTML).toBe(render(drawIn(darkTheme)).container.innerHTML);
}
