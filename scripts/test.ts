/*
 * Runs the project's checks and tests as child processes and ends with a summary table. The first
 * argument selects a group, and the remaining ones are appended to the command of each part that
 * runs. The next stage starts when all wanted parts of the current one have closed, even if some
 * failed.
 */
import { spawn } from 'node:child_process';
import { join } from 'node:path';

interface Part {
  readonly name: string;
  /**
   * What the first argument selects. A group can span stages, as phone does.
   */
  readonly group: string;
  readonly command: readonly string[];
}

/**
 * The path is relative, so the working directory must be the project's root.
 */
const bin = (name: string, ...rest: string[]) => [join('node_modules/.bin', name), ...rest];
const script = (name: string) => [process.execPath, 'scripts/run.mjs', name];

/** A stage's parts run in parallel. Timing-sensitive tests have a stage of their own. */
const stages: readonly (readonly Part[])[] = [
  [
    { name: 'types, browser', group: 'check', command: bin('tsc', '-p', 'tsconfig.json') },
    { name: 'types, phone', group: 'check', command: bin('tsc', '-p', 'tsconfig.phone.json') },
    { name: 'lint', group: 'check', command: bin('biome', 'ci', '--colors=off') },
    { name: 'imports', group: 'check', command: script('checkImports') },
    {
      name: 'exports without a caller',
      group: 'check',
      command: bin('knip', '--production', '--include', 'files,exports', '--no-progress'),
    },
    {
      name: 'packages not listed',
      group: 'check',
      command: bin('knip', '--include', 'unlisted', '--no-progress'),
    },
    { name: 'screens', group: 'check', command: script('checkScreens') },
    { name: 'bundle for the host', group: 'phone', command: script('bundle') },
  ],
  [{ name: 'unit and screen tests', group: 'unit', command: bin('vitest', 'run') }],
  [
    {
      name: 'journeys',
      group: 'journeys',
      command: bin('vitest', 'run', '--config', 'journeys/vite.config.ts'),
    },
    {
      name: 'Android bundle',
      group: 'phone',
      command: bin('vitest', 'run', '--config', 'journeys/phone/vite.config.ts'),
    },
  ],
];

interface Outcome {
  readonly name: string;
  readonly passed: boolean;
  readonly seconds: string;
  readonly tests: string;
}

/**
 * A failing exit code resolves with passed false instead of rejecting, so Promise.all still waits
 * for the other parts of the stage.
 */
function run({ name, command: [program = '', ...given] }: Part, rest: readonly string[]): Promise<Outcome> {
  const started = Date.now();
  const part = spawn(program, [...given, ...rest], {
    stdio: ['ignore', 'pipe', 'pipe'],
    // Each tool sets NODE_ENV itself.
    env: { ...process.env, NO_COLOR: '1', NODE_ENV: undefined },
    shell: process.platform === 'win32',
  });
  // Collected rather than streamed, so that parallel parts don't mix their lines. It is printed
  // only if the part fails.
  let output = '';
  const keep = (text: Buffer) => {
    output += text;
  };
  part.stdout.on('data', keep);
  part.stderr.on('data', keep);
  return new Promise((resolve) => {
    // Unlike exit, close comes after both pipes have ended, so the output is complete here. A part
    // ended by a signal has the code null and counts as failed.
    part.on('close', (code) => {
      const passed = code === 0;
      const seconds = ((Date.now() - started) / 1000).toFixed(1);
      print(passed ? `✓ ${name}` : `\n✗ ${name}\n${output.trim()}\n`);
      // A line such as "Tests  12 passed (12)" gives "12 passed (12)"; without such a line the
      // column stays empty.
      resolve({ name, passed, seconds, tests: /^\s*Tests:?\s+(.+)$/m.exec(output)?.[1] ?? '' });
    });
  });
}

function print(text: string) {
  process.stdout.write(`${text}\n`);
}

const [group, ...rest] = process.argv.slice(2);
const outcomes: Outcome[] = [];
for (const stage of stages) {
  const wanted = stage.filter((part) => group === undefined || part.group === group);
  // Promise.all keeps the order of the stage, so the summary follows the table although the parts
  // finish in another order.
  outcomes.push(...(await Promise.all(wanted.map((part) => run(part, rest)))));
}

const failed = outcomes.filter(({ passed }) => !passed).length;
print('');
for (const { name, passed, seconds, tests } of outcomes) {
  // The longest name, "exports without a caller", has exactly 24 characters.
  print(`${passed ? '✓' : '✗'} ${name.padEnd(24)}${seconds.padStart(6)} s  ${tests}`);
}
print(`\n${outcomes.length - failed} passed, ${failed} failed`);
// An unknown group selects no parts, which counts as a failure rather than an empty success.
process.exitCode = failed > 0 || outcomes.length === 0 ? 1 : 0;
