import { drawing } from './drawing';

const latin = (x: number, size: number, letter: string) =>
  `<text x="${x}" y="93" font-family="Figtree, Arial, sans-serif" font-size="${size}" font-weight="700" text-anchor="middle" fill="#fff">${letter}</text>`;

/** Drawn, since not every system has a font for it. */
const devanagari =
  '<path d="M208 58h56M250 58v36M250 76h-18M213 68c5-5 17-5 17 2 0 5-5 6-9 6 6 0 12 2 12 9 0 10-16 12-22 3" ' +
  'fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>';

/** A tile with room for the language's name at the top left. */
const tile = (ground: string, ink: string, letters: string) =>
  drawing(
    312,
    128,
    `<rect width="312" height="128" fill="${ground}"/><circle cx="270" cy="118" r="92" fill="#fff" opacity=".5"/>` +
      `<path d="M190 40h92a12 12 0 0 1 12 12v46a12 12 0 0 1-12 12h-14l-4 14-16-14h-58a12 12 0 0 1-12-12V52a12 12 0 0 1 12-12z" fill="${ink}"/>` +
      letters,
  );

/** By path, with the language's code. */
export const languagePictures: Readonly<Partial<Record<string, string>>> = {
  'languages/1.svg': tile('#DCE9FD', '#3D7BE0', latin(222, 48, 'A') + latin(260, 40, 'a')),
  'languages/2.svg': tile('#FDEBD3', '#E08A2E', devanagari),
};
