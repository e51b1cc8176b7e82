/*
 * Tests findImportFaults on small sets of files held in memory, as paths with their source text.
 * The table checks one import at a time against the layers; the tests after it check the form of a
 * message and the search for cycles. An imported file needn't be in the set for a layer fault to
 * be found.
 */
import { expect, it } from 'vitest';
import { findImportFaults } from './importRules';

const faultsOf = (files: Record<string, string>) => findImportFaults(new Map(Object.entries(files)));

// Each row has a title, the importing file, its text and a part of the expected message, or
// undefined for no fault. Imports of types, re-exports and lazy imports count like plain ones
// here.
it.each([
  ['down', 'src/store/store.ts', "import { a } from '../utils/a'", undefined],
  [
    'up',
    'src/utils/a.ts',
    "\nimport { store } from '../store/store'",
    'utils may not import src/store/store',
  ],
  ['up for a type', 'src/utils/a.ts', "import type { Store } from '../store/store'", 'utils may not'],
  ['up by exporting', 'src/utils/a.ts', "export { a as b, c } from '../store/store'", 'utils may not'],
  ['up lazily', 'src/utils/a.ts', "const load = () => import('../screens/Home/Home')", 'utils may not'],
  ['to its own feature', 'src/screens/Home/Home.tsx', "import './Card'", undefined],
  ['to another feature', 'src/screens/Home/Home.tsx', "import '../Goal/Card'", 'the feature Home may not'],
  ['from the platform to the app', 'platform/a.ts', "import '../src/utils/a'", 'platform may not'],
  ['from the player to the platform', 'class-player/utils/a.ts', "import '@kovani/platform/host'", undefined],
  [
    'from the player to the app',
    'class-player/utils/a.ts',
    "import '@kovani/app/utils/a'",
    'class-player may not',
  ],
  ['down in the player', 'class-player/store/a.ts', "import '../requests/b'", undefined],
  ['up in the player', 'class-player/kit/a.ts', "import '../sidebar/b'", 'kit may not import'],
  ['from the app to the sample', 'src/app/a.ts', "import '../../sample/host'", 'src may not'],
  ['from a test to the sample', 'src/app/a.test.ts', "import '../../sample/host'", undefined],
  ['into an unknown layer', 'src/helpers/a.ts', "import '../utils/a'", 'src/helpers is not a known layer'],
])('checks an import %s', (_, file, text, fault) => {
  const found = faultsOf({ [file]: text });
  // The whole array is compared, so an additional fault fails the case too.
  expect(found).toEqual(fault ? [expect.stringContaining(fault)] : []);
});

it('names the file and the line', () => {
  expect(faultsOf({ 'src/utils/a.ts': "\n\nimport '../app/b'" })).toEqual([
    'src/utils/a.ts:3  utils may not import src/app/b',
  ]);
});

it('finds cycles, also through .web files, but allows lazy imports in them', () => {
  // The import of './b' stands for b.web.ts as well. As b.ts is empty, the circle closes only
  // through the .web file, and it is reported once although three files lie on it.
  expect(
    faultsOf({
      'platform/a.ts': "import './b'",
      'platform/b.ts': '',
      'platform/b.web.ts': "import './c'",
      'platform/c.ts': "import './a'",
    }),
  ).toEqual(['platform/a.ts → platform/b.web.ts → platform/c.ts → platform/a.ts  is an import cycle']);
  // Loading b.ts doesn't wait for a lazy import, so neither file has to be loaded before itself.
  expect(faultsOf({ 'platform/a.ts': "import './b'", 'platform/b.ts': "import('./a')" })).toEqual([]);
});
