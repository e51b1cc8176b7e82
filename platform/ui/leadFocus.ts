export { focusedPlace, isFocusFree, leadFocus } from './nativeFocus';
