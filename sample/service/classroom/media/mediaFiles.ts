/*
 * Reads media files from the folder beside this module and keeps them in memory, unpacked, for
 * later requests.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';

type FileName =
  'init.mp4' | `loop${number}.m4s` | 'loop.ivf' | 'loop.ogg' | `${'lesson' | 'green' | 'clip'}.mp4.br`;

const files = new Map<FileName, Buffer>();

/** A file made by `scripts/media/build.ts`, unpacked if it is stored compressed. */
export function mediaFile(name: FileName): Buffer {
  let content = files.get(name);
  if (!content) {
    const stored = readFileSync(join(import.meta.dirname, 'files', name));
    content = name.endsWith('.br') ? brotliDecompressSync(stored) : stored;
    // Stored only after reading and unpacking succeed, so a failure is tried again next time.
    // Callers share this buffer and must not write to it.
    files.set(name, content);
  }
  return content;
}
