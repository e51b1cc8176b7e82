import { startVitest } from 'vitest/node';

process.env.NODE_ENV = 'production';
process.stdout.write('How long each hot place takes, as a multiple of its plain baseline:\n\n');

const vitest = await startVitest('test', process.argv.slice(2), {
  watch: false,
  fileParallelism: false,
  disableConsoleIntercept: true,
  reporters: ['minimal'],
  projects: [
    {
      extends: 'vite.config.ts',
      test: {
        name: 'places',
        include: ['{src,platform,class-player}/**/*.bench.{ts,tsx}'],
        testTimeout: 60_000,
      },
    },
    {
      test: {
        name: 'running app',
        include: ['journeys/**/*.bench.ts'],
        globalSetup: 'journeys/startOnce.ts',
        testTimeout: 120_000,
      },
    },
  ],
});
await vitest.close();
