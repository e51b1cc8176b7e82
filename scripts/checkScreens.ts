import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { findScreenFaults } from './screenRules';

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((path) => /\.tsx?$/.test(path) && !path.includes('node_modules'))
  .map((path) => join('src', path));

const faults = findScreenFaults(new Map(files.map((file) => [file, readFileSync(file, 'utf8')])));
process.stdout.write([...faults, `${files.length} files, ${faults.length} faults`, ''].join('\n'));
process.exitCode = faults.length > 0 ? 1 : 0;
