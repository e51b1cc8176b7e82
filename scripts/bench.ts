import { startVitest } from 'vitest/node';

process.env.NODE_ENV = 'production';
process.stdout.write('How long each hot place takes, as a multiple of its plain baseline:\n\n');

const vitest = await startVitest('test', process.argv.slice(2), {
  include: ['{src,platform,class-player}/**/*.bench.{ts,tsx}'],
  watch: false,
  fileParallelism: false,
  disableConsoleIntercept: true,
  testTimeout: 60_000,
  reporters: ['minimal'],
});
await vitest.close();
