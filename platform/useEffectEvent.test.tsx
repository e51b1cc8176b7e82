/*
 * Checks that effects in a memoised component reach the newest handler through `useEffectEvent`,
 * even from a cleanup that was created by the first render.
 */
import { render } from '@testing-library/react';
import { memo, useEffect } from 'react';
import { expect, it, vi } from 'vitest';
import { useEffectEvent } from './useEffectEvent';

it("calls the latest render's handler in a memoised component, also from an effect of that render", () => {
  const seen = vi.fn();
  const Subject = memo(({ value }: { readonly value: number }) => {
    const report = useEffectEvent((when: string) => seen(when, value));
    // This closure is from the render with 1, so reporting 2 on unmounting shows that `report`
    // looks up the handler when called.
    useEffect(() => () => report('unmounted'), []);
    useEffect(() => report(`shown ${value}`), [value]);
    return null;
  });
  const { rerender, unmount } = render(<Subject value={1} />);
  rerender(<Subject value={2} />);
  unmount();
  expect(seen.mock.calls).toEqual([
    ['shown 1', 1],
    ['shown 2', 2],
    ['unmounted', 2],
  ]);
});
