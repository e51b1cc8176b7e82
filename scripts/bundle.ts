/*
 * Builds the Android bundle into build/: Metro writes one JavaScript file to the cache, hermesc
 * compiles that to bytecode, and the source maps of both steps are combined. In between come
 * checks for browser or sample files, missing licence texts and async functions; the first that
 * fails ends the script before there is any bytecode. The steps run at the top level and in this
 * order because later ones read what earlier ones wrote.
 */
import { execFile } from 'node:child_process';
import { copyFile, mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { dirname, join, relative } from 'node:path';
import { promisify } from 'node:util';
import { unstable_buildBundleWithConfig as buildBundle } from '@react-native/community-cli-plugin';
import { getDefaultConfig, mergeConfig } from '@react-native/metro-config';
import { collectNotices } from './notices';

const run = promisify(execFile);
/**
 * An ES module has no `require` of its own; this one locates files inside installed packages.
 */
const require = createRequire(import.meta.url);
const root = join(import.meta.dirname, '..');
const build = join(root, 'build');
const cache = join(root, 'node_modules/.cache/bundle');

const script = join(cache, 'index.android.js');
const htmlParser = join(root, 'node_modules/htmlparser2/dist/Parser.js');
const bytecode = join(build, 'index.android.bundle');

// Only the output is emptied. The cache lies in node_modules, so Metro can reuse its transformed
// modules in the next build.
await rm(build, { recursive: true, force: true });
await mkdir(build);

// Everything named "unstable" here is to be checked with each update of React Native.
await buildBundle(
  {
    platform: 'android',
    dev: false,
    // Minifying doesn't make Hermes bytecode smaller.
    minify: false,
    entryFile: 'index.ts',
    bundleOutput: script,
    unstableTransformProfile: 'hermes-stable',
    sourcemapOutput: `${script}.map`,
    assetsDest: join(build, 'res'),
  },
  mergeConfig(getDefaultConfig(root), {
    cacheStores: ({ FileStore }) => [new FileStore({ root: join(cache, 'modules') })],
    fileMapCacheDirectory: cache,
    resolver: {
      // Metro can't parse the syntax of htmlparser2's index, so only its parser is bundled.
      resolveRequest: (context, name, platform) =>
        context.resolveRequest(context, name === 'htmlparser2' ? htmlParser : name, platform),
    },
    transformer: {
      babelTransformerPath: join(import.meta.dirname, 'hermesTransformer.cjs'),
      getTransformOptions: async () => ({
        transform: { inlineRequires: true, unstable_memoizeInlineRequires: true },
      }),
    },
    reporter: { update() {} },
  }),
);

const sources: string[] = JSON.parse(await readFile(`${script}.map`, 'utf8')).sources;
/**
 * Paths are taken relative to the root, so that sample/host.ts is found wherever the project lies.
 * A file such as Card.web.tsx is caught by its name in any folder.
 */
const misplaced = sources.filter(
  (file) => /\.web\.\w+$/.test(file) || relative(root, file).startsWith('sample'),
);
if (misplaced.length > 0) fail('The Android bundle contains browser or sample files', misplaced);

const notices = await collectNotices(sources, root);
if (notices.missing.length > 0) fail('These bundled packages have no licence text', notices.missing);
await writeFile(join(build, 'third-party-notices.txt'), notices.text);

// Hermes V1 runs some async functions wrongly; see hermesTransformer.cjs.
const ASYNC_FUNCTION = /^(?!\s*(?:\*|\/\/)).*\basync\b\s*(?:function\b|\(|\*|[\w$#]+\s*(?:=>|\()).*$/gm;
/**
 * The pattern takes whole lines, so that the message shows the code, and passes over lines that
 * start with `*` or `//`. Without a match the result is null, not an empty array.
 */
const asyncFunctions = (await readFile(script, 'utf8')).match(ASYNC_FUNCTION);
if (asyncFunctions)
  fail('The Android bundle contains async functions that were not rewritten', asyncFunctions);

const compiler = join(dirname(require.resolve('hermes-compiler/package.json')), 'hermesc', hermesFolder());
await run(compiler, ['-emit-binary', '-O', '-w', '-output-source-map', '-out', bytecode, script]);
// hermesc has put its own map, from bytecode to JavaScript, beside the bytecode. This replaces it
// with one that leads on to the source files, so it can't run before the compiler.
await run(process.execPath, [
  require.resolve('react-native/scripts/compose-source-maps.js'),
  `${script}.map`,
  `${bytecode}.map`,
  '-o',
  `${bytecode}.map`,
]);

const fonts = join(root, 'assets/fonts');
await mkdir(join(build, 'fonts'));
for (const file of await readdir(fonts)) {
  // The folder also holds Kovani-Glyphs.json, which isn't copied.
  if (file.endsWith('.ttf')) await copyFile(join(fonts, file), join(build, 'fonts', file));
}

for (const entry of await readdir(build, { recursive: true })) {
  const { size } = await stat(join(build, entry));
  // Sizes are rounded up: 1025 bytes show as 2 KiB. Folders get a line too.
  process.stdout.write(`${String(Math.ceil(size / 1024)).padStart(7)} KiB  build/${entry}\n`);
}

/**
 * As a function declaration it is hoisted, so the steps above can call it.
 */
function fail(reason: string, places: readonly string[]): never {
  process.stderr.write(`${reason}:\n${places.join('\n')}\n`);
  process.exit(1);
}

/**
 * Any system but Windows and macOS gets the Linux compiler.
 */
function hermesFolder(): string {
  if (process.platform === 'win32') return 'win64-bin/hermesc.exe';
  return process.platform === 'darwin' ? 'osx-bin/hermesc' : 'linux64-bin/hermesc';
}
