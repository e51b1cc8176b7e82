/**
 * `react-native` for the browser build: react-native-web, plus stubs for the few native-only exports that
 * libraries import.
 */
export * from 'react-native-web';

export const TurboModuleRegistry = {
  get: () => null,
  getEnforcing: () => ({}),
};

export const codegenNativeComponent = () => () => null;

export const codegenNativeCommands = () => ({});

/** Animated uses `global` to stop animations, and browsers don't define it. */
Object.assign(globalThis, { global: globalThis });

export { Modal } from './ui/Modal.web';
export { Text } from './ui/Text.web';
