/** Browsers keep the keys out of what is inert. */
export { Pressable } from 'react-native';
