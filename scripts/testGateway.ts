import { spawnSync } from 'node:child_process';
import { browserOptions } from '../journeys/browser';

/** The gateway skips loopback interfaces, so the tests get a network with 127.0.0.1 on a second interface. */
const NETWORK = `set -e
ip link set lo up
ip link add g0 type veth peer name g1
ip addr add 127.0.0.1/32 dev g0
for name in g0 g1; do ip link set $name addrgenmode none up; done
exec "$@"`;

const env = { ...process.env, PATH: `${process.env.PATH}:/usr/sbin:/sbin`, NODE_ENV: undefined };

const inOwnNetwork = (command: readonly string[], stdio: 'ignore' | 'inherit') =>
  spawnSync('unshare', ['-rn', 'sh', '-c', NETWORK, 'sh', ...command], { env, stdio }).status;

function findObstacle(): string | undefined {
  if (spawnSync('janus', ['--version'], { env }).error) {
    return 'These tests need the Janus gateway. On Debian, install it with "apt-get install janus".';
  }
  if (inOwnNetwork(['true'], 'ignore') !== 0) {
    return 'These tests need Linux with "unshare", "ip" and the right to create a network namespace.';
  }
  return undefined;
}

const obstacle = findObstacle();
if (obstacle) {
  process.stderr.write(`\n${obstacle}\n`);
  process.exit(1);
}
// The browser can't be unpacked inside, where the owners of its files don't exist.
await browserOptions();
const vitest = ['node_modules/.bin/vitest', 'run', '--config', 'journeys/gateway/vite.config.ts'];
process.exitCode = inOwnNetwork([...vitest, ...process.argv.slice(2)], 'inherit') ?? 1;
