/*
 * Writes the frames of a short loop as SVG files and has ffmpeg turn them, with generated noise
 * and notes, into videos and sound files. The steps depend on their order: the frames have to
 * exist before the first video, and the work folder that holds them and the half-finished results
 * is removed last.
 */
import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import { drawEducator } from './drawEducator';

/*
 * Makes the sample's videos and the player's sounds. Needs ffmpeg with librsvg, x264, vpx, opus and lame:
 *   node scripts/run.mjs media/build
 */

const VIDEOS = resolve('sample/service/classroom/media/files');
const SOUNDS = resolve('class-player/assets/sounds');
const FRAME_RATE = 15;
const LOOP_SECONDS = 4;
/**
 * 15 frames a second for 4 seconds make 60.
 */
const FRAMES = FRAME_RATE * LOOP_SECONDS;

const work = mkdtempSync(join(tmpdir(), 'kovani-media-'));

/**
 * Bare file names are read and written in the work folder, while absolute outputs go where they
 * point. The options are split at every space, so no single option may contain one. There is no
 * shell, so quotes reach ffmpeg as they are. A failing ffmpeg throws and stops the script.
 */
function ffmpeg(options: string, output: string) {
  execFileSync('ffmpeg', ['-y', '-v', 'error', ...options.split(' '), '-bitexact', output], { cwd: work });
}

// The phase ends at 59/60, since a frame at 1 would repeat the first one.
for (let frame = 0; frame < FRAMES; frame++) {
  writeFileSync(join(work, `study${frame}.svg`), drawEducator(frame / FRAMES, false));
  writeFileSync(join(work, `green${frame}.svg`), drawEducator(frame / FRAMES, true));
}

const frames = (name: string) => `-framerate ${FRAME_RATE} -i ${name}%d.svg`;
/** Barely audible, so that the loop doesn't tire anyone. */
const ROOM_TONE = `-f lavfi -i anoisesrc=d=${LOOP_SECONDS}:c=brown:a=0.002:r=48000:seed=1`;
/**
 * A key frame every 30 frames is one every 2 seconds, which lets the HLS segments of 2 seconds
 * start on one. The 4 seconds thus split into `loop0` and `loop1`.
 */
const H264 = '-pix_fmt yuv420p -c:v libx264 -profile:v baseline -g 30 -sc_threshold 0 -crf 28';

ffmpeg(
  `${frames('study')} ${ROOM_TONE} ${H264} -c:a aac -b:a 12k -f hls -hls_time 2 -hls_segment_type fmp4`,
  'loop.m3u8',
);
for (const name of ['init.mp4', 'loop0.m4s', 'loop1.m4s']) copyFileSync(join(work, name), join(VIDEOS, name));

ffmpeg(
  `${frames('study')} -pix_fmt yuv420p -c:v libvpx -g ${FRAME_RATE} -auto-alt-ref 0 -crf 24 -b:v 120k`,
  join(VIDEOS, 'loop.ivf'),
);
ffmpeg(`${ROOM_TONE} -c:a libopus -b:a 12k -frame_duration 20`, join(VIDEOS, 'loop.ogg'));

/** A recording repeats the loop's bytes, so it compresses to little more than one loop. */
function record(name: string, backdrop: string, seconds: number) {
  ffmpeg(`${frames(backdrop)} ${H264}`, 'once.mp4');
  // `-stream_loop` counts the repeats after the first pass: 600 / 4 - 1 = 149. So `seconds` has to
  // be a multiple of 4.
  ffmpeg(`-stream_loop ${seconds / LOOP_SECONDS - 1} -i once.mp4 -c copy -movflags +faststart`, name);
  const params = { [constants.BROTLI_PARAM_QUALITY]: 9 };
  writeFileSync(join(VIDEOS, `${name}.br`), brotliCompressSync(readFileSync(join(work, name)), { params }));
}
record('lesson.mp4', 'study', 600);
record('green.mp4', 'green', 600);
record('clip.mp4', 'study', 60);

/** A struck note that starts `at` seconds in. */
const note = (hertz: number, at: number) =>
  `gte(t,${at})*0.3*sin(2*PI*${hertz}*(t-${at}))*exp(-7*abs(t-${at}))`;
/**
 * Noise between -0.5 and 0.5 that dies away fast: 0.05 seconds in, about 1% is left.
 */
const click = (at: number) => `gte(t,${at})*0.5*(2*random(0)-1)*exp(-90*abs(t-${at}))`;

const sounds: Readonly<Record<string, readonly [seconds: number, ...parts: string[]]>> = {
  'call-invite': [2, note(587, 0), note(784, 0.18), note(698, 0.36), note(932, 0.54)],
  'call-picked': [0.7, note(587, 0), note(880, 0.12)],
  'call-dropped': [0.7, note(587, 0), note(392, 0.14)],
  screenshot: [0.25, click(0), click(0.09)],
};
for (const [name, [seconds, ...parts]] of Object.entries(sounds)) {
  ffmpeg(
    `-f lavfi -i aevalsrc='${parts.join('+')}':d=${seconds}:s=22050 -b:a 32k`,
    join(SOUNDS, `${name}.mp3`),
  );
}

rmSync(work, { recursive: true });
