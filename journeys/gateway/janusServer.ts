/*
 * Starts a real Janus process for a test, with its configuration and library links written to a
 * temporary folder. `startJanus` returns `start` and `stop`, which share one process variable, so
 * a test can stop the gateway and start it again on the same folder and ports. When the test ends,
 * the process and the folder are removed.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { onTestFinished, vi } from 'vitest';
import { ROOM } from '../../sample/service/classroom/gateway/mediaData';

/** The tests have a network of their own, so fixed ports are free. */
export const PORTS = { http: 8088, socket: 8188, audio: 5002, video: 5004, data: 5006 } as const;

const LIBRARIES = { plugins: ['streaming', 'videoroom', 'audiobridge'], transports: ['http', 'websockets'] };

/**
 * Each key becomes a file name, as `janus` gives `janus.jcfg`. The ports come from `PORTS`, so
 * that senders and gateway agree.
 */
const configuration = (folder: string) => ({
  janus: `general: { plugins_folder = "${folder}/plugins"; transports_folder = "${folder}/transports" }
    nat: { ice_enforce_list = "127.0.0.1"; ignore_mdns = true }`,
  'janus.transport.http': `general: { http = true; port = ${PORTS.http}; ip = "127.0.0.1"; base_path = "/janus" }`,
  'janus.transport.websockets': `general: { ws = true; ws_port = ${PORTS.socket}; ws_ip = "127.0.0.1" }`,
  'janus.plugin.streaming': `class: { type = "rtp"; id = 12
    audio = true; audioport = ${PORTS.audio}; audioiface = "lo"; audiopt = 111; audiocodec = "opus"
    video = true; videoport = ${PORTS.video}; videoiface = "lo"; videopt = 96; videocodec = "vp8"
    data = true; dataport = ${PORTS.data}; dataiface = "lo" }`,
  'janus.plugin.videoroom': `room-${ROOM}: { publishers = 6 }`,
  // The levels are set for Chromium's fake microphone, which only beeps.
  'janus.plugin.audiobridge': `room-${ROOM}: { sampling_rate = 48000; audiolevel_event = true
    audio_active_packets = 50; audio_level_average = 125 }`,
});

function findLibraries(): string {
  const folders = [
    '/usr/local/lib',
    '/usr/lib',
    ...readdirSync('/usr/lib').map((name) => `/usr/lib/${name}`),
  ];
  // The first folder with plugins wins, so a build in /usr/local/lib goes before a system package.
  const found = folders
    .map((folder) => join(folder, 'janus'))
    .find((folder) => existsSync(join(folder, 'plugins')));
  if (!found) throw new Error("The gateway's plugins were not found");
  return found;
}

/** Runs the real gateway until the test ends. */
export async function startJanus() {
  const folder = mkdtempSync(join(tmpdir(), 'kovani-gateway-'));
  for (const [kind, names] of Object.entries(LIBRARIES)) {
    mkdirSync(join(folder, kind));
    // Only the listed libraries are linked, for instance plugins/libjanus_streaming.so, so the
    // gateway loads no others.
    for (const file of names.map((name) => join(kind, `libjanus_${name}.so`))) {
      symlinkSync(join(findLibraries(), file), join(folder, file));
    }
  }
  for (const [name, text] of Object.entries(configuration(folder)))
    writeFileSync(join(folder, `${name}.jcfg`), `${text}\n`);

  let server: ChildProcess | undefined;
  async function start() {
    const options = ['-F', folder, '-C', join(folder, 'janus.jcfg'), '-i', '127.0.0.1', '-o'];
    server = spawn('janus', options, { stdio: process.env.GATEWAY_LOG ? 'inherit' : 'ignore' });
    for (const port of [PORTS.http, PORTS.socket]) {
      // `fetch` rejects until something listens, and any HTTP status counts as ready. Each port
      // gets up to 10 seconds.
      await vi.waitFor(() => fetch(`http://127.0.0.1:${port}/janus/info`), 10_000);
    }
  }
  async function stop() {
    // Waiting for the exit frees the ports before another start. Without a running process `kill`
    // isn't true, and no exit is awaited, as none would come.
    if (server?.kill('SIGKILL')) await once(server, 'exit');
    server = undefined;
  }
  // Registered before the first start, so a start that fails is tidied up too.
  onTestFinished(async () => {
    await stop();
    rmSync(folder, { recursive: true });
  });
  await start();
  return { start, stop };
}
