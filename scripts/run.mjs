// Starts a script of this folder on a machine that has nothing but Node.js:
//   node scripts/run.mjs <name> [arguments]
// This file runs before any package is installed, so it is plain JavaScript.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));

function giveUp(message) {
  process.stderr.write(`\n${message}\n`);
  process.exit(1);
}

function checkNode() {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
  if (major > 20 || (major === 20 && minor >= 19)) return;
  giveUp(
    `This needs Node.js 20.19 or later, but found ${process.version}.\nGet a current one from https://nodejs.org and try again.`,
  );
}

function packagesAreCurrent() {
  const installed = join(root, 'node_modules', '.package-lock.json');
  if (!existsSync(installed)) return false;
  const read = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const present = read(installed);
  return Object.entries(read(join(root, 'package-lock.json'))).every(
    ([path, { version, optional }]) =>
      !path.startsWith('node_modules/') || optional || (present[path] && present[path].version === version),
  );
}

function install() {
  const fresh = !existsSync(join(root, 'node_modules'));
  process.stdout.write(`Installing packages${fresh ? ' (the first time takes a minute)' : ''} …\n`);
  const npm = spawn('npm', [fresh ? 'ci' : 'install', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'pipe'],
    shell: process.platform === 'win32',
  });
  let stderr = '';
  npm.stderr.on('data', (text) => {
    stderr += text;
  });
  return new Promise((resolve) => {
    npm.on('error', () => giveUp('npm was not found. It comes with Node.js: https://nodejs.org'));
    npm.on('close', (code) => {
      if (code === 0) return resolve();
      const unreachable =
        /E(NOTFOUND|AI_AGAIN|CONNREFUSED|CONNRESET|TIMEDOUT|NETUNREACH|HOSTUNREACH)|network/i;
      giveUp(
        unreachable.test(stderr)
          ? `${stderr}\nThe packages could not be fetched: npm's registry is unreachable.\nCheck the network, and the URL that "npm config get registry" prints, then try again.`
          : `${stderr}\nThe packages could not be installed; see npm's output above.`,
      );
    });
  });
}

checkNode();
if (!packagesAreCurrent()) await install();

const [script, ...rest] = process.argv.slice(2);
process.argv = [process.argv[0], join(root, 'scripts', `${script}.ts`), ...rest];
process.chdir(root);
const { runnerImport } = await import('vite');
await runnerImport(process.argv[1], { logLevel: 'error' });
