import type { Navigation } from './types';

/**
 * Builds `addListener` for a screen or tab page. Listeners fire on each change, and immediately if the state
 * already matches. `onChange` must notify whenever `isFocused` may have changed.
 */
export function focusEvents(
  isFocused: () => boolean,
  onChange: (listener: () => void) => { remove(): void },
): Navigation['addListener'] {
  return (event, listener) => {
    let wasFocused = event === 'blur';
    const notify = () => {
      const isNow = isFocused();
      if (isNow === wasFocused) return;
      // First, because the listener may navigate.
      wasFocused = isNow;
      if (isNow === (event === 'focus')) listener();
    };
    const subscription = onChange(notify);
    notify();
    return subscription;
  };
}
