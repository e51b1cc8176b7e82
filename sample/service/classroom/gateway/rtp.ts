import type { Stop } from '@kovani/class-player/utils/Listeners';
import { mediaFile } from '../media/mediaFiles';

export const TRACKS = {
  audio: { payloadType: 111, ssrc: 1111, clockRate: 48_000, frameMs: 20 },
  video: { payloadType: 96, ssrc: 2222, clockRate: 90_000, frameMs: 1000 / 15 },
} as const;

const MAX_PAYLOAD = 1100;

function readVp8Frames(): Buffer[] {
  const file = mediaFile('loop.ivf');
  const frames: Buffer[] = [];
  for (let at = 32; at < file.length; at += 12 + file.readUInt32LE(at)) {
    frames.push(file.subarray(at + 12, at + 12 + file.readUInt32LE(at)));
  }
  return frames;
}

function readOpusFrames(): Buffer[] {
  const file = mediaFile('loop.ogg');
  const packets: Buffer[] = [];
  let parts: Buffer[] = [];
  for (let at = 0; at < file.length; ) {
    const sizes = file.subarray(at + 27, at + 27 + file.readUInt8(at + 26));
    at += 27 + sizes.length;
    for (const size of sizes) {
      parts.push(file.subarray(at, at + size));
      at += size;
      if (size === 255) continue;
      packets.push(Buffer.concat(parts));
      parts = [];
    }
  }
  // The first two packets describe the stream.
  return packets.slice(2);
}

/** Each VP8 packet starts with a descriptor that marks the frame's first one. */
const vp8Payloads = (frame: Buffer) =>
  Array.from({ length: Math.ceil(frame.length / MAX_PAYLOAD) }, (_, index) =>
    Buffer.concat([
      Buffer.of(index === 0 ? 0x10 : 0),
      frame.subarray(index * MAX_PAYLOAD, (index + 1) * MAX_PAYLOAD),
    ]),
  );

/** Sends the educator's loop as RTP packets in real time. While `isOn` is false the clock runs, but nothing is sent. */
export function playLoop(kind: keyof typeof TRACKS, send: (packet: Buffer) => void, isOn = () => true): Stop {
  const { payloadType, ssrc, clockRate, frameMs } = TRACKS[kind];
  const frames =
    kind === 'video' ? readVp8Frames().map(vp8Payloads) : readOpusFrames().map((frame) => [frame]);
  const began = performance.now();
  let tick = 0;
  let next = 0;
  let sequence = 0;
  const timer = setInterval(() => {
    for (; tick * frameMs <= performance.now() - began; tick++) {
      // After a pause the picture must start with a key frame.
      if (!isOn()) next = 0;
      const payloads = isOn() ? (frames[next++ % frames.length] ?? []) : [];
      payloads.forEach((payload, index) => {
        const header = Buffer.alloc(12);
        const endsFrame = kind === 'video' && index === payloads.length - 1;
        header.writeUInt8(0x80, 0);
        header.writeUInt8(payloadType | (endsFrame ? 0x80 : 0), 1);
        header.writeUInt16BE(sequence++ & 0xffff, 2);
        header.writeUInt32BE(Math.round((tick * frameMs * clockRate) / 1000) >>> 0, 4);
        header.writeUInt32BE(ssrc, 8);
        send(Buffer.concat([header, payload]));
      });
    }
  }, frameMs);
  return () => clearInterval(timer);
}

/** Renumbers audio packets from changing sources, so that the receiver takes them for one stream. */
export function asOneStream(send: (packet: Buffer) => void): (packet: Uint8Array) => void {
  const { ssrc, clockRate } = TRACKS.audio;
  const began = performance.now();
  let source: number | undefined;
  let sequence = 0;
  let shift = 0;
  return (given) => {
    const packet = Buffer.from(given);
    if (packet.readUInt32BE(8) !== source) {
      source = packet.readUInt32BE(8);
      shift = Math.round(((performance.now() - began) * clockRate) / 1000) - packet.readUInt32BE(4);
    }
    packet.writeUInt16BE(sequence++ & 0xffff, 2);
    packet.writeUInt32BE((packet.readUInt32BE(4) + shift) >>> 0, 4);
    packet.writeUInt32BE(ssrc, 8);
    send(packet);
  };
}
