/*
 * Checks that a component drawn before the system's answer is drawn again when it arrives.
 */
import { act, renderHook } from '@testing-library/react';
import { AccessibilityInfo } from 'react-native';
import { expect, it, vi } from 'vitest';

it('draws again once Android has said that a screen reader runs', async () => {
  let respond = (_isOn: boolean) => {};
  // The module asks as soon as it loads, so this must be in place before the import below.
  vi.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockReturnValue(
    new Promise((resolve) => {
      // Kept so that the answer comes only after the first render.
      respond = resolve;
    }),
  );
  // The extension picks the phone's version.
  const { useScreenReader } = await import('./screenReader.ts');
  const { result } = renderHook(useScreenReader);
  expect(result.current).toBe(false);
  await act(async () => respond(true));
  expect(result.current).toBe(true);
});
