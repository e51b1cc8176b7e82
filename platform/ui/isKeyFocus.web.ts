import type { FocusEvent } from 'react-native';

/** In a browser, clicking a button focuses it too. */
export const isKeyFocus = ({ target }: FocusEvent): boolean => {
  const element: unknown = target;
  return element instanceof Element && element.matches(':focus-visible');
};
