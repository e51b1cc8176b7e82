import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

const extensions = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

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
    include: ['{src,platform,class-player,sample,scripts}/**/*.test.{ts,tsx}'],
    server: { deps: { inline: [/react-native/, /@react-native/] } },
    restoreMocks: true,
    // The first test of a file may wait for its screens to load.
    testTimeout: 20_000,
  },
});
