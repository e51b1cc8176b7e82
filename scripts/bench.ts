/*
 * Runs the benchmarks in two Vitest runs, one after the other, each with its own configuration and
 * time limit. Arguments narrow both runs to matching files, and the script fails if neither run
 * finds one.
 */
import { createVitest } from 'vitest/node';

// Must come before createVitest: Vitest sets NODE_ENV to 'test' only where it is unset.
process.env.NODE_ENV = 'production';
process.stdout.write('How long each hot path takes, as a multiple of its plain baseline:\n\n');

const filters = process.argv.slice(2);
let hasRun = false;

for (const measured of [
  { include: ['bench/places/*.bench.ts'], testTimeout: 60_000, config: 'bench/vite.config.ts' },
  {
    include: ['bench/running/*.bench.ts'],
    testTimeout: 600_000,
    config: 'journeys/vite.config.ts',
    provide: { isOneScript: true },
  },
]) {
  const vitest = await createVitest('test', {
    ...measured,
    watch: false,
    fileParallelism: false,
    disableConsoleIntercept: true,
    reporters: ['minimal'],
  });
  try {
    // `continue` still passes through `finally`, so this instance is closed before the next one is
    // created.
    if ((await vitest.globTestSpecifications(filters)).length === 0) continue;
    hasRun = true;
    await vitest.start(filters);
  } finally {
    await vitest.close();
  }
}

if (!hasRun) {
  process.stderr.write(`No file in bench/ matches "${filters.join(' ')}".\n`);
  process.exitCode = 1;
}
