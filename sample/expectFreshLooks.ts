import { render } from '@testing-library/react';
import type { ReactElement } from 'react';
import { expect } from 'vitest';

/** Changes a card's record step by step. Each time, the card must render the same as a new one. */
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
