import type { FocusEvent } from 'react-native';

/** Whether a key moved the focus. A finger doesn't focus a button on a phone. */
export const isKeyFocus = (_event: FocusEvent): boolean => true;
