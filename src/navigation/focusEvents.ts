import type { Navigation } from './types';

/**
 * The `addListener` of something that is in front or not: tells of each change, and at once when it is in
 * front already. `onChange` calls its listener whenever the answer of `isFocused` may have changed.
 */
export function focusEvents(
  isFocused: () => boolean,
  onChange: (listener: () => void) => { remove(): void },
): Navigation['addListener'] {
  return (event, listener) => {
    let wasFocused = event === 'blur';
    const tell = () => {
      const isNow = isFocused();
      if (isNow !== wasFocused && isNow === (event === 'focus')) listener();
      wasFocused = isNow;
    };
    tell();
    return onChange(tell);
  };
}
