import { AccessibilityInfo, type HostInstance } from 'react-native';
import { isScreenReaderOn } from '../device/screenReader';

/** What has the focus of a hardware keyboard. A finger focuses only text fields. */
let focused: unknown;
/** Has been asked to take the focus. */
let asked: HostInstance | undefined;

function settle() {
  // Or it would take the focus again at each later update.
  asked?.setNativeProps({ hasTVPreferredFocus: false });
  asked = undefined;
}

export function noteFocus(view: unknown) {
  focused = view;
  if (asked && asked === view) settle();
}

export function noteBlur(view: unknown) {
  if (focused === view) focused = undefined;
}

/**
 * Moves the screen reader and the focus of a hardware keyboard. Phones know the property, too: React Native's `focus()`
 * does nothing unless the host app switches it on.
 */
export function moveFocus(view: HostInstance) {
  settle();
  if (isScreenReaderOn()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
  asked = view;
  view.setNativeProps({ hasTVPreferredFocus: true });
}

/** Does nothing for a learner who only touches: a field would lose its keyboard. */
export function leadFocus(view: HostInstance, _yields: boolean) {
  if (isScreenReaderOn() || focused !== undefined) moveFocus(view);
}
