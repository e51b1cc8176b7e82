/*
 * Gathers the licences of everything in a bundle into one long text. The paths of the source files
 * are first reduced to package folders; each folder then gives a name, a version and its licence
 * files. The fonts come from a fixed list and follow the packages. A package without any text
 * still gets its entry, and its name is also returned separately.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { parseJson, readRecord, readText } from '@kovani/platform/read';

interface Notice {
  readonly name: string;
  readonly texts: readonly string[];
}

/** Published without a licence file, under React Native's licence and copyright. */
const LIKE_REACT_NATIVE = /^(@react-native\/.+|metro-runtime)$/;

const FONTS = {
  'Averta (font)': 'assets/fonts/licences/Averta.txt',
  'Kovani-Icons (font)': 'assets/icons/LICENSE',
  'MaterialIcons (font)': 'assets/fonts/licences/MaterialIcons.txt',
};

const textOf = (file: string) => readFile(file, 'utf8');

/** The installed packages that these source files belong to. */
function packageFolders(sources: readonly string[]): readonly string[] {
  // The greedy start finds the last `node_modules` in a path, so a nested package counts instead
  // of the one around it: `node_modules/a/node_modules/b/x.js` gives the folder of `b`. Files
  // outside `node_modules` drop out.
  const folders = sources.flatMap(
    (file) => /^.*[\\/]node_modules[\\/](?:@[^\\/]+[\\/])?[^\\/]+/.exec(file)?.[0] ?? [],
  );
  return [...new Set(folders)];
}

async function licenceTexts(folder: string): Promise<string[]> {
  // Only the start of the name counts, in upper or lower case, so `LICENSE-MIT` and `licence.txt`
  // both match.
  const files = (await readdir(folder)).filter((file) => /^(licen[cs]e|notice|copying)/i.test(file));
  return Promise.all(files.sort().map((file) => textOf(join(folder, file))));
}

async function packageNotice(folder: string, root: string): Promise<Notice> {
  const { name, version } = readRecord(parseJson(await textOf(join(folder, 'package.json'))));
  const own = await licenceTexts(folder);
  // A package's own files come first; only one that has none may borrow the texts of React Native.
  const isLikeReactNative = own.length === 0 && LIKE_REACT_NATIVE.test(readText(name));
  return {
    name: `${name} ${version}`,
    texts: isLikeReactNative ? await licenceTexts(join(root, 'node_modules/react-native')) : own,
  };
}

/**
 * The licences of the packages that the bundled files come from, and of the fonts beside the bundle. `missing` names
 * the packages without a licence text.
 */
export async function collectNotices(sources: readonly string[], root: string) {
  const packages = await Promise.all(packageFolders(sources).map((folder) => packageNotice(folder, root)));
  const fonts = await Promise.all(
    Object.entries(FONTS).map(async ([name, file]) => ({ name, texts: [await textOf(join(root, file))] })),
  );
  // The name includes the version, so two versions of a package each get an entry. Names with `@`
  // sort before letters.
  const notices = [...packages.sort((a, b) => (a.name < b.name ? -1 : 1)), ...fonts];
  const line = '-'.repeat(80);
  return {
    text: notices
      .map(
        ({ name, texts }) =>
          `${line}\n${name}\n${line}\n\n${texts.map((text) => text.trim()).join('\n\n')}\n`,
      )
      .join('\n'),
    missing: packages.filter(({ texts }) => texts.length === 0).map(({ name }) => name),
  };
}
