import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defaultExclude, defineConfig } from 'vitest/config';

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

const extensions = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

const folders = '{src,platform,class-player,sample,scripts}';
/** Files that mock modules, or depend on what a module does when it loads, get fresh modules. */
const isolatedTests = `${folders}/**/*.isolated.test.{ts,tsx}`;

export default defineConfig({
  plugins: [react()],
  resolve: {
    extensions,
    mainFields: ['browser', 'module', 'main'],
    alias: [{ find: /^react-native$/, replacement: at('./platform/reactNative.web.ts') }],
  },
  define: { __DEV__: 'true', 'process.env.EXPO_OS': 'undefined' },
  optimizeDeps: { rolldownOptions: { resolve: { extensions } } },
  test: {
    environment: 'happy-dom',
    // Frames would load their pages from the network.
    environmentOptions: { happyDOM: { settings: { disableIframePageLoading: true } } },
    server: { deps: { inline: [/react-native/, /@react-native/] } },
    setupFiles: ['sample/setup/everyTest.ts'],
    restoreMocks: true,
    unstubGlobals: true,
    unstubEnvs: true,
    // The first test of a file may wait for its screens to load.
    testTimeout: 20_000,
    projects: [
      {
        extends: true,
        test: {
          // Loading the app again for each file would take four fifths of the run.
          name: 'shared',
          isolate: false,
          include: [`${folders}/**/*.test.{ts,tsx}`],
          exclude: [...defaultExclude, isolatedTests],
          setupFiles: ['sample/setup/sharedModules.ts'],
        },
      },
      { extends: true, test: { name: 'isolated', include: [isolatedTests] } },
    ],
  },
});
