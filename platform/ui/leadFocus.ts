export { focusedPlaces, isFocusFree, leadFocus } from './nativeFocus';
