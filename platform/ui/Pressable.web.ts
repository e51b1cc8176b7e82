/** Browsers keep the keys out of what is inert. */
// biome-ignore lint/style/noRestrictedImports: nothing is missing here.
export { Pressable } from 'react-native';
