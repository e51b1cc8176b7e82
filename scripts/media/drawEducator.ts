/**
 * Draws one moment of a looping scene, an educator in front of a backdrop, as SVG text. Small
 * helpers each return one element, and groups nest these so that the head and the forearm move
 * with the body. All movement is worked out from the phase alone, so the same phase gives the same
 * picture. Coordinates refer to a space of 320 x 180, which is shown at 480 x 270.
 */
const SKIN = '#d9a074';
const SHADE = '#c0855a';
const HAIR = '#2a2024';
const KURTA = '#1f7a8c';
const SLEEVE = '#1b6b7b';
const SCARF = '#f2b134';

const shape = (color: string, d: string) => `<path fill="${color}" d="${d}"/>`;
const line = (color: string, width: number, d: string) =>
  `<path fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" d="${d}"/>`;
/**
 * Without `ry` it is a circle.
 */
const oval = (color: string, x: number, y: number, rx: number, ry = rx) =>
  `<ellipse fill="${color}" cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`;
const box = (color: string, x: number, y: number, width: number, height: number, radius = 1) =>
  `<rect fill="${color}" x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}"/>`;
/**
 * Transforms of nested groups add up, so a part moves with its own group and with those around it.
 */
const group = (transform: string, ...parts: string[]) => `<g transform="${transform}">${parts.join('')}</g>`;

/**
 * Nothing here depends on the phase, so it is built once. Later shapes cover earlier ones, which
 * is why the boxes of full width come first.
 */
const STUDY = [
  box('#f4e9da', 0, 0, 320, 180, 0),
  box('#e9d9c3', 0, 142, 320, 38, 0),
  // A board with a dividing cell.
  box('#b98a5e', 12, 20, 96, 72, 4),
  box('#2f5249', 16, 24, 88, 64, 2),
  line('#dfeee6', 1.4, 'M60 46a19 19 0 1 0 0 20 19 19 0 1 0 0-20'),
  line('#f7d774', 0.7, 'M31 56l17-9M31 56h17M31 56l17 9M89 56l-17-9M89 56H72M89 56l-17 9'),
  line('#ff9f87', 1.8, 'M52 44l-4 3 4 3m0 3-4 3 4 3m0 3-4 3 4 3M68 44l4 3-4 3m0 3 4 3-4 3m0 3 4 3-4 3'),
  // A shelf with books and a plant.
  box('#b98a5e', 226, 72, 84, 4),
  box('#c8553d', 232, 44, 8, 28),
  box('#37507a', 241, 38, 9, 34),
  box('#e0a63a', 251, 47, 7, 25),
  group('rotate(-14 266 72)', box('#588157', 265, 43, 8, 29)),
  shape('#4f9363', 'M293 58c-12-5-13-16-11-22 8 4 11 12 11 22zm0 0c0-12 5-21 13-24 1 10-3 19-13 24z'),
  shape('#cf7b53', 'M284 57h18l-3 15h-12z'),
].join('');

const GREEN_SCREEN = box('#00c840', 0, 0, 320, 180, 0);

/** One frame of an educator who talks and gestures. `phase` runs from 0 to 1 and the loop is seamless. */
export function drawEducator(phase: number, isGreenScreen: boolean): string {
  // `turns` has to be a whole number, or the value at phase 1 would differ from that at 0 and the
  // loop would jump. `offset` is a part of a turn. With 2 turns and no offset, the peaks are at
  // 0.125 and 0.625.
  const wave = (turns: number, offset = 0) => Math.sin(2 * Math.PI * (turns * phase + offset));
  const isPausing = phase > 0.78 && phase < 0.95;
  // The two amplitudes add up to 2.6, so the opening stays between 0 and 5.2. The curve of the
  // lower lip gets 7 + 2 * `mouth`, which is 7 when closed and 17.4 at most.
  const mouth = isPausing ? 0 : 2.6 + 1.7 * wave(13) + 0.9 * wave(5);
  // Two blinks in each loop, the second of them during the pause in speech.
  const eye = Math.abs(phase - 0.42) < 0.02 || Math.abs(phase - 0.87) < 0.02 ? 0.5 : 2.7;
  const gaze = 0.8 * wave(1, 0.5);
  // Tilts by up to 3 degrees either way about a point in the neck. The order is the depth: the
  // first ovals of hair lie behind the face, the fringe in front of it.
  const head = group(
    `rotate(${3 * wave(1)} 160 104) translate(0 ${0.9 * wave(4)})`,
    oval(HAIR, 160, 29, 14, 12),
    oval(HAIR, 160, 64, 32, 33),
    oval(SHADE, 132, 74, 4.5, 6),
    oval(SHADE, 188, 74, 4.5, 6),
    oval(SCARF, 131.5, 83, 2.6),
    oval(SCARF, 188.5, 83, 2.6),
    oval(SKIN, 160, 72, 27, 31),
    shape(HAIR, 'M131 70c-1-24 13-33 29-33s30 9 29 33c-4-11-13-15-21-23-7 10-28 11-37 23z'),
    group(`translate(0 ${-0.8 * wave(2)})`, line(HAIR, 1.9, 'M143 62q6-4 11-1m12 0q5-3 11 1')),
    oval('#231d1b', 149 + gaze, 72, 2.5, eye),
    oval('#231d1b', 171 + gaze, 72, 2.5, eye),
    line('#6b3a4a', 1.4, 'M141 72a8 7 0 1 0 16 0 8 7 0 1 0-16 0m22 0a8 7 0 1 0 16 0 8 7 0 1 0-16 0m-6-1h6'),
    oval('#dd8f70', 143, 84, 4.5, 2.8),
    oval('#dd8f70', 177, 84, 4.5, 2.8),
    line(SHADE, 1.5, 'M157 82q3 2.5 6 0'),
    shape('#8a3538', `M151 88q9 2 18 0q-9 ${7 + 2 * mouth} -18 0z`),
    shape('#fff', 'M153 88.6q7 1.6 14 0q-7 4.6-14 0z'),
  );
  // Swings twice in each loop, between -27 and -1 degrees, about a point close to where the upper
  // arm ends at (104, 172).
  const forearm = group(
    `rotate(${-14 + 13 * wave(2, 0.1)} 102 174)`,
    line(SKIN, 12, 'M102 170v-36'),
    line(SLEEVE, 18, 'M102 174v-20'),
    oval(SKIN, 102, 127, 8.5, 9.5),
    line(SKIN, 4.2, 'M96 123l-2-11m6 9-.5-13m4.5 13 1-13m3 15 2.5-11m-2 18 8-6'),
    line(SCARF, 2.2, 'M96 139h12'),
  );
  // The head and the forearm come last, so they lie in front of the clothes, and they share the
  // sway of the whole body.
  const body = group(
    `translate(${1.5 * wave(1, 0.1)} 0)`,
    line(SLEEVE, 21, 'M126 128l-22 44M194 128l16 56'),
    shape(KURTA, 'M119 184l2-54c2-13 20-18 39-18s37 5 39 18l2 54z'),
    shape(SHADE, 'M150 96h20v17c0 8-5 13-10 13s-10-5-10-13z'),
    shape(SCARF, 'M173 111c8 0 15 3 20 7l-1 66h-17c2-26 2-50-2-73z'),
    line('#d9822b', 1.3, 'M187 117l-1 66'),
    oval('#d6eef2', 160, 136, 1.5),
    oval('#d6eef2', 160, 146, 1.5),
    head,
    forearm,
  );
  // Only the backdrop differs, so both versions move alike, frame for frame.
  const backdrop = isGreenScreen ? GREEN_SCREEN : STUDY;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180" width="480" height="270">${backdrop}${body}</svg>`;
}
