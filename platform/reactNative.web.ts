/**
 * What `react-native` means in the browser: react-native-web, and empty versions of the few names
 * that libraries import from the phone's kit and that no browser has.
 */
export * from 'react-native-web';

export const TurboModuleRegistry = {
  get: () => null,
  getEnforcing: () => ({}),
};

export const codegenNativeComponent = () => () => null;

export const codegenNativeCommands = () => ({});

/** Running animations are stopped through `global`, which only the phone has. */
Object.assign(globalThis, { global: globalThis });
