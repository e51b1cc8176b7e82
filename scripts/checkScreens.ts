/*
 * Looks for faults in the sources of the app and the player. The screen rules get all files at
 * once, the label rules one file at a time.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { findLabelFaults } from './labelRules';
import { findScreenFaults } from './screenRules';

const files = ['src', 'class-player']
  .flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((path) => join(folder, path)),
  )
  .filter((path) => /\.tsx?$/.test(path) && !path.includes('node_modules'));

const sources = new Map(files.map((file) => [file, readFileSync(file, 'utf8')]));
const faults = [
  ...findScreenFaults(sources),
  ...[...sources].flatMap(([file, source]) => findLabelFaults(file, source)),
];
process.stdout.write([...faults, `${files.length} files, ${faults.length} faults`, ''].join('\n'));
// Setting the code, rather than calling process.exit, lets a long output be written to its end.
process.exitCode = faults.length > 0 ? 1 : 0;
