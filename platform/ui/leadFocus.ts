export { leadFocus } from './nativeFocus';
