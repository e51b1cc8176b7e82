/*
 * Runs `collectNotices` on paths into this repository's own `node_modules`, so the packages named
 * here have to be installed.
 */
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { collectNotices } from './notices';

it('collects the licence of every bundled package once, also of nested and unlicensed ones', async () => {
  const root = join(import.meta.dirname, '..');
  const files = [
    'src/utils/DateTimeUtils.ts',
    'node_modules/redux/dist/redux.mjs',
    'node_modules/redux/dist/other.mjs',
    'node_modules/@react-native/normalize-colors/index.js',
    'node_modules/react-native-webrtc/node_modules/debug/src/browser.js',
    // Has no licence file.
    'node_modules/@kovani/platform/read.ts',
  ];
  const { text, missing } = await collectNotices(
    files.map((file) => join(root, file)),
    root,
  );
  // The pattern matches lines that hold just a name and a version, which leaves out the fonts. The
  // two files of `redux` have to give a single entry.
  expect(text.match(/^\S+ [\d.]+$/gm)?.map((name) => name.split(' ')[0])).toEqual([
    '@kovani/platform',
    '@react-native/normalize-colors',
    'debug',
    'redux',
  ]);
  for (const owner of ['Meta Platforms', 'Josh Junon', 'Dan Abramov', 'Figtree'])
    expect(text).toContain(owner);
  // Exactly one entry; it also holds the version, so only a part is compared.
  expect(missing).toEqual([expect.stringContaining('@kovani/platform')]);
});
