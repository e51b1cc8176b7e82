/*
 * Draws portraits as cards, stacks them into tall strips and saves each strip as a WebP image. A
 * strip is put together here as SVG text, which a browser page draws on a canvas and hands back as
 * a data URL. The cards go through the list of people in order, and each strip goes on where the
 * last one ended.
 */
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { browserOptions } from '../../journeys/browser';
import { drawPerson } from '../../sample/service/pictures/portraits';
import { classmates, educators } from '../../sample/service/world/people';

/*
 * Draws the portraits behind the plans, which stand in for photographs of the educators:
 *   node scripts/run.mjs media/educatorStrips
 */

const FOLDER = 'src/screens/Payment/EducatorImages';
/**
 * A card is drawn in a space of 108 x 128 and shown at twice that size, so the width and height
 * have to keep this ratio.
 */
const WIDTH = 216;
const CARD = 256;
/**
 * Leaves 16 pixels below each card. The longest strip has 15 * 272 = 4080 pixels, just within the
 * limit below.
 */
const STEP = 272;
/** Old phones can't draw an image that is more than 4096 pixels high. */
const CARDS = [9, 15, 9];
const GROUNDS = ['#27496d', '#5b3a5e', '#1f5c4a', '#7a5420', '#3b3f7a', '#7a3b45'];

const people = [...educators, ...classmates];

/**
 * `number` counts across all strips, while `y` is the card's top within its own strip.
 */
function drawCard(number: number, y: number): string {
  const person = people[number];
  if (!person) throw new Error('There are more cards than people');
  return (
    `<svg y="${y}" width="${WIDTH}" height="${CARD}" viewBox="0 0 108 128">` +
    `<rect width="108" height="128" rx="8" fill="${GROUNDS[number % GROUNDS.length]}"/>` +
    `<svg x="4" y="16" width="100" height="112">${drawPerson(person)}</svg></svg>`
  );
}

const browser = await chromium.launch(await browserOptions());
const page = await browser.newPage();
await mkdir(FOLDER, { recursive: true });
let drawn = 0;
for (const [index, count] of CARDS.entries()) {
  const height = count * STEP;
  // The strips start at the people 0, 9 and 24.
  const first = drawn;
  drawn += count;
  const cards = Array.from({ length: count }, (_, row) => drawCard(first + row, row * STEP)).join('');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${height}">${cards}</svg>`;
  // The function runs in the browser, where the variables of this script don't exist, so it gets
  // its values as an argument.
  const file = await page.evaluate(
    async ({ svg, width, height }) => {
      const image = new Image();
      image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
      // Without this wait, the image might not be ready and the canvas would stay empty.
      await image.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      canvas.getContext('2d')?.drawImage(image, 0, 0);
      return canvas.toDataURL('image/webp', 0.8);
    },
    { svg, width: WIDTH, height },
  );
  // Cuts off the head of the data URL, up to the comma, and decodes the rest.
  await writeFile(join(FOLDER, `Strip_${index + 1}.webp`), file.replace(/^.*,/, ''), 'base64');
}
await browser.close();
