/*
 * Sends small modules through Metro's transform worker, with the project's Babel transformer and
 * inline requires, and runs the result. The cases check that an import still loads if its first
 * use in a function was never evaluated.
 */
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { getDefaultConfig } from '@react-native/metro-config';
import { expect, it } from 'vitest';

const root = join(import.meta.dirname, '..');
const require = createRequire(import.meta.url);

/** Runs a module as the bundle does, and returns its exports. */
async function load(code: string, dependency: unknown) {
  const { transform } = require('metro-transform-worker');
  const { output } = await transform(
    {
      ...getDefaultConfig(root).transformer,
      babelTransformerPath: join(import.meta.dirname, 'hermesTransformer.cjs'),
    },
    root,
    'sample.ts',
    Buffer.from(code),
    {
      dev: false,
      minify: false,
      platform: 'android',
      type: 'module',
      inlineRequires: true,
      unstable_memoizeInlineRequires: true,
      unstable_transformProfile: 'hermes-stable',
    },
  );
  const exports: Record<string, (given: unknown) => unknown> = {};
  // The transformed code passes its module function to `__d`. This runs it at once, with a
  // `require` that returns `dependency` for any id. The two import helpers can be undefined
  // because the samples use only named imports.
  const define = (run: (...parts: unknown[]) => void) =>
    run(globalThis, () => dependency, undefined, undefined, { exports }, exports, []);
  new Function('__d', output[0].data.code)(define);
  return exports;
}

// In the first case `a` is given, so T.a is skipped and T.b is the first use that runs. In the
// second `call` is undefined, so its argument T.a is never evaluated.
it.each([
  ['a default value', 'export const read = ({ a = T.a, b = T.b }) => [a, b];', { a: 1 }, [1, 'b']],
  ['an optional call', 'export const read = ({ call }) => { call?.(T.a); return T.b; };', {}, 'b'],
])('loads an import whose first use, in %s, was left out', async (_place, code, given, expected) => {
  const module = await load(`import { T } from './T';\n${code}`, { T: { a: 'a', b: 'b' } });
  expect(module.read?.(given)).toEqual(expected);
});
