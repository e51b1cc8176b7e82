import { AccessibilityInfo, type HostInstance, TextInput } from 'react-native';

/** What has the focus: of a hardware keyboard, or a text field that was touched. */
let focused: unknown;
/** Has been asked to take the focus. */
let asked: HostInstance | undefined;

const MAX_PLACES = 10;

/** What the reader has pressed, or was led to, the latest at the end. Screen readers don't tell where they are. */
let places: readonly HostInstance[] = [];

export const notePlace = (view: HostInstance) => {
  places = [...places.filter((place) => place !== view && place.isConnected), view].slice(-MAX_PLACES);
};

export const focusedPlaces = () => places;

/** Whether what had the focus is gone. */
export const isFocusFree = (): boolean => places.at(-1)?.isConnected === false;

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

/** Asks Android each time: this module loads with the first focus that is led, when nothing is known yet. */
function tellScreenReader(view: HostInstance) {
  AccessibilityInfo.isScreenReaderEnabled().then(
    (isOn) => isOn && view.isConnected && AccessibilityInfo.sendAccessibilityEvent(view, 'focus'),
    () => {},
  );
}

/** Phones know this property, too. React Native's `focus()` does nothing unless the host app switches it on. */
function askToFocus(view: HostInstance) {
  settle();
  asked = view;
  view.setNativeProps({ hasTVPreferredFocus: true });
}

/** Returns the focus to what a key or a screen reader has used last. */
export function returnFocus(view: HostInstance) {
  notePlace(view);
  tellScreenReader(view);
  askToFocus(view);
}

/** Leads screen readers and the focus of a hardware keyboard on. A field in use keeps its on-screen keyboard. */
export function leadFocus(view: HostInstance, yields: boolean) {
  const isTyping = Boolean(TextInput.State.currentlyFocusedInput());
  if (isTyping && yields) return;
  notePlace(view);
  tellScreenReader(view);
  if (focused !== undefined && !isTyping) askToFocus(view);
}
