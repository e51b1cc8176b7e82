import { startVitest } from 'vitest/node';

process.env.NODE_ENV = 'production';
process.stdout.write('How long each hot path takes, as a multiple of its plain baseline:\n\n');

for (const measured of [
  { include: ['bench/places/*.bench.ts'], testTimeout: 60_000, config: 'bench/vite.config.ts' },
  {
    include: ['bench/running/*.bench.ts'],
    testTimeout: 600_000,
    config: 'journeys/vite.config.ts',
    provide: { isOneScript: true },
  },
]) {
  const vitest = await startVitest('test', process.argv.slice(2), {
    ...measured,
    watch: false,
    passWithNoTests: true,
    fileParallelism: false,
    disableConsoleIntercept: true,
    reporters: ['minimal'],
  });
  await vitest.close();
}
