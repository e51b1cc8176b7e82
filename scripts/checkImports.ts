/*
 * Checks the TypeScript files of the listed folders against the import rules, prints the faults
 * with a total, and sets exit code 1 if there are any.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { posix, sep } from 'node:path';
import { findImportFaults } from './importRules';

const folders = ['src', 'platform', 'class-player', 'sample', 'journeys', 'bench', 'scripts'];
const files = folders.flatMap((folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.tsx?$/.test(path) && !path.includes('node_modules'))
    .map((path) => posix.join(folder, path.replaceAll(sep, '/'))),
);

const faults = findImportFaults(new Map(files.map((file) => [file, readFileSync(file, 'utf8')])));
process.stdout.write([...faults, `${files.length} files, ${faults.length} faults`, ''].join('\n'));
process.exitCode = faults.length > 0 ? 1 : 0;
