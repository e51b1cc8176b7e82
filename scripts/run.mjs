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

/** Runs npm; resolves with its exit code and its complaints. */
function npm(args, { stdout, timeout } = {}) {
  const child = spawn('npm', [...args, '--loglevel=error'], {
    cwd: root,
    stdio: ['ignore', stdout, 'pipe'],
    shell: process.platform === 'win32',
    timeout,
  });
  let stderr = '';
  child.stderr.on('data', (text) => {
    stderr += text;
  });
  return new Promise((resolve) => {
    child.on('error', () => giveUp('npm was not found. It comes with Node.js: https://nodejs.org'));
    child.on('close', (code) => resolve({ code, stderr }));
  });
}

/** Without a network, npm would try every package again and again, and take minutes to give up. */
async function isRegistryReachable() {
  const { code, stderr } = await npm(['ping', '--fetch-retries=0'], { stdout: 'ignore', timeout: 15_000 });
  return code !== null && !/E(NOTFOUND|AI_AGAIN|CONN|TIMEDOUT|NETUNREACH|HOSTUNREACH)/.test(stderr);
}

async function install() {
  const fresh = !existsSync(join(root, 'node_modules'));
  process.stdout.write(`Installing packages${fresh ? ' (the first time takes a minute or two)' : ''} …\n`);
  const isOnline = await isRegistryReachable();
  // Offline, npm's cache may still have all of them.
  const { code, stderr } = await npm(
    [fresh ? 'ci' : 'install', '--no-audit', '--no-fund', ...(isOnline ? [] : ['--offline'])],
    { stdout: 'inherit' },
  );
  if (code === 0) return;
  giveUp(
    isOnline
      ? `${stderr}\nThe packages could not be installed; see npm's output above.`
      : 'The packages could not be fetched: npm\'s registry is unreachable.\nCheck the network, and the URL that "npm config get registry" prints, then try again.',
  );
}

checkNode();
if (!packagesAreCurrent()) await install();

const [script, ...rest] = process.argv.slice(2);
process.argv = [process.argv[0], join(root, 'scripts', `${script}.ts`), ...rest];
process.chdir(root);
const { runnerImport } = await import('vite');
await runnerImport(process.argv[1], { logLevel: 'error' });
