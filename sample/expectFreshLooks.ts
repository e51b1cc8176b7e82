import { render } from '@testing-library/react';
import type { ReactElement } from 'react';
import { expect } from 'vitest';

/** Draws a card after one change of its record after the other: each time it must look as if just opened. */
export function expectFreshLooks(draw: (changes: object) => ReactElement, changes: readonly object[]): void {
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
