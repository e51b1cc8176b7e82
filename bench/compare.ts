import { it } from 'vitest';

interface Contest {
  /** The hot path: the app's own code on a realistic amount of data. */
  readonly run: () => unknown;
  /** The plainest code that does the same kind of work on the same amount. */
  readonly baseline: () => unknown;
}

const ROUNDS = 41;
const ROUND_MS = 4;

/** Prints how many times as long as its baseline a hot path takes; call it at the top of a `.bench.ts` file. */
export function compare(name: string, { run, baseline }: Contest): void {
  it(name, () => {
    const runTimes = timesPerRound(run);
    const baselineTimes = timesPerRound(baseline);
    // Alternate the two, so that other load on the machine slows both alike.
    const rounds = Array.from({ length: ROUNDS }, () => ({
      run: measure(run, runTimes),
      baseline: measure(baseline, baselineTimes),
    }));
    printRatio(name, rounds);
  });
}

interface Round {
  readonly run: number;
  readonly baseline: number;
}

/** Prints the median of the rounds, as a multiple of its baseline and in its own unit. */
export function printRatio(name: string, rounds: readonly Round[], unit = 'ms'): void {
  const ratio = median(rounds.map(({ run, baseline }) => run / baseline));
  const measured = median(rounds.map(({ run }) => run));
  process.stdout.write(
    `${ratio.toFixed(2).padStart(8)} ×  ${measured.toFixed(3).padStart(9)} ${unit.padEnd(3)}  ${name}\n`,
  );
}

function timesPerRound(work: () => unknown): number {
  let times = 1;
  while (measure(work, times) * times < ROUND_MS) times *= 2;
  return times;
}

/** Milliseconds for one call. */
function measure(work: () => unknown, times: number): number {
  const started = performance.now();
  for (let count = 0; count < times; count++) work();
  return (performance.now() - started) / times;
}

function median(values: readonly number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;
}
