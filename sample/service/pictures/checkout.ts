/*
 * Builds its pictures as SVG text once, when the module loads, and offers them by image path.
 * Seals, discs and single drawings share a field of 100 by 100, shown at 200 by 200 pixels; the
 * house has a wide field of its own. The paths end in .png, yet the values are SVG.
 */
import { drawEmblem } from './emblems';

const drawing = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200">${content}</svg>`;

/**
 * The emblem starts at 24 and is 52 wide, so its middle is 24 + 26 = 50, that of the circle.
 * Another size needs another corner.
 */
const disc = (color: string, emblem: string) =>
  drawing(
    `<circle cx="50" cy="50" r="48" fill="${color}"/>${drawEmblem(emblem, { x: 24, y: 24, size: 52 })}`,
  );

const PERCENT =
  '<g fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"><path d="M63 35L37 65"/>' +
  '<circle cx="38" cy="38" r="5"/><circle cx="62" cy="62" r="5"/></g>';

/**
 * A square looks the same after a quarter turn, so turns of 0, 30 and 60 degrees spread twelve
 * corners evenly. The percent sign comes last because SVG paints later shapes on top.
 */
const seal = (color: string) =>
  drawing(
    [0, 30, 60]
      .map(
        (turn) =>
          `<rect x="13" y="13" width="74" height="74" rx="10" fill="${color}" transform="rotate(${turn} 50 50)"/>`,
      )
      .join('') + PERCENT,
  );

/**
 * Hides the browser's global of the same name within this module. Columns from 140 to 322 leave 20
 * on either side of the wall, which spans 120 to 360.
 */
const window = (x: number, y: number) =>
  `<rect x="${x}" y="${y}" width="18" height="22" rx="3" fill="#fdf0cf"/>`;

/** A house of many classrooms, in the evening. */
const CENTRE = [
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 180" width="960" height="360">',
  '<rect width="480" height="180" fill="#37507a"/><circle cx="392" cy="48" r="20" fill="#fdf0cf"/>',
  '<path d="M0 180v-30q120-26 240-8t240-6v44z" fill="#2b4064"/>',
  '<rect x="120" y="62" width="240" height="100" rx="4" fill="#c8553d"/><path d="M108 64l132-42 132 42z" fill="#a8432e"/>',
  ...[140, 172, 204, 258, 290, 322].flatMap((x) => [window(x, 78), window(x, 114)]),
  '<rect x="229" y="116" width="22" height="46" rx="3" fill="#5a2418"/><path d="M60 166h360" stroke="#20304c" stroke-width="8" stroke-linecap="round"/>',
  '<path d="M84 162v-34M396 162v-34" stroke="#5a2418" stroke-width="6"/><circle cx="84" cy="116" r="22" fill="#4f9363"/><circle cx="396" cy="116" r="22" fill="#4f9363"/></svg>',
].join('');

export const checkoutPictures: Readonly<Partial<Record<string, string>>> = {
  'referral_icon.png': seal('#f5a031'),
  'zelra-discount.png': seal('#0bbf82'),
  'credit_big.png': drawing(
    '<circle cx="50" cy="50" r="48" fill="#f5a031"/><circle cx="50" cy="50" r="37" fill="#ffc869"/>' +
      '<path d="M63 38a18 18 0 1 0 0 24" fill="none" stroke="#b86e0b" stroke-width="9" stroke-linecap="round"/>',
  ),
  'editions/price_hike.png': drawing(
    '<path d="M6 78L38 44l18 18 34-38M66 22h26v26" fill="none" stroke="#eb5757" stroke-width="11" stroke-linejoin="round"/>',
  ),
  'editions/centre.png': CENTRE,
  'editions/sorvex.png': disc('#f5a031', 'medal'),
  'editions/tests.png': disc('#4b64a8', 'gear'),
  'editions/classes.png': disc('#0a9a6a', 'book'),
  'editions/mentor.png': disc('#b0578d', 'shield'),
};
