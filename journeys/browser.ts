import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { LaunchOptions } from 'playwright-core';

const cache = join(import.meta.dirname, '../node_modules/.cache/chromium');

/**
 * Launch options for the browser at $CHROMIUM, or else the packaged Chromium. That one runs on x64 Linux
 * only; elsewhere an installed Chrome is used.
 */
export async function browserOptions(): Promise<LaunchOptions> {
  const isPackaged = process.platform === 'linux' && process.arch === 'x64';
  const executablePath = process.env.CHROMIUM || (isPackaged ? await unpackChromium() : undefined);
  return {
    ...(executablePath ? { executablePath } : { channel: 'chrome' }),
    chromiumSandbox: process.getuid?.() !== 0,
    args: [
      '--disable-gpu',
      '--disable-quic',
      '--no-first-run',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--font-render-hinting=none',
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      // With loopback as the only network, WebRTC needs this and the microphone permission to connect.
      '--allow-loopback-in-peer-connection',
    ],
  };
}

/** Several runs may unpack at once, so each does it in a folder of its own. */
async function unpackChromium(): Promise<string> {
  const program = join(cache, 'chromium');
  if (existsSync(program)) return program;
  await mkdir(join(cache, '..'), { recursive: true });
  const folder = await mkdtemp(`${cache}-`);
  const temporary = process.env.TMPDIR;
  process.env.TMPDIR = folder;
  try {
    const { default: packaged } = await import('@sparticuz/chromium');
    await packaged.executablePath();
  } finally {
    if (temporary === undefined) delete process.env.TMPDIR;
    else process.env.TMPDIR = temporary;
  }
  await rename(folder, cache).catch(() => rm(folder, { recursive: true, force: true }));
  return program;
}
