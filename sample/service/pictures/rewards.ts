/*
 * Draws the pictures of rewards and statistics as SVG strings and lists them by path. Most go
 * through disc, which puts white content on a coloured circle, and drawing adds the outer svg
 * element. Everything is built while the module loads; pictures needed under two paths, such as
 * watching, people and credit, are built once and shared.
 */
import { drawEmblem } from './emblems';

/**
 * The image is three times the size of its field: 300 by 300 by default, and 1080 by 600 for the
 * confetti.
 */
const drawing = (content: string, width = 100, height = 100) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 3}" height="${height * 3}">${content}</svg>`;

const disc = (color: string, content: string) =>
  drawing(`<circle cx="50" cy="50" r="49" fill="${color}"/>${content}`);
/**
 * A size of 52 with 24 units on either side adds up to 100, which centres the emblem.
 */
const emblem = (color: string, name: string) => disc(color, drawEmblem(name, { x: 24, y: 24, size: 52 }));
const stroke = (path: string) =>
  `<path d="${path}" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * Only the disc changes colour, so one shape serves the dedications picture and the hats from
 * hats/10.svg to hats/50.svg.
 */
const hat = (color: string) =>
  disc(
    color,
    `<path d="M32 52v14c9 8 27 8 36 0V52z" fill="#fff" opacity=".75"/><path d="M16 44l34-16 34 16-34 16z" fill="#fff"/><path d="M78 47v17" stroke="#ffe08a" stroke-width="4" stroke-linecap="round"/>`,
  );

const flame = (outer: string, inner: string) =>
  drawing(
    `<path d="M52 4c2 22 30 32 30 60a32 32 0 0 1-64 0c0-12 6-20 12-26 2 8 6 10 9 10-2-16 2-34 13-44z" fill="${outer}"/><path d="M51 52c2 10 14 14 14 27a15 15 0 0 1-30 0c0-10 12-15 16-27z" fill="${inner}"/>`,
  );

/**
 * Returns a bare fragment without an svg element, so callers can shrink and move it. In the locked
 * hat its middle stays at 50, since 50 * 0.7 + 15 = 50.
 */
const lock = (color: string) =>
  `<rect x="26" y="44" width="48" height="38" rx="7" fill="${color}"/><path d="M36 46V34a14 14 0 0 1 28 0v12" fill="none" stroke="${color}" stroke-width="8"/>`;

const coin = (content = '') => disc('#f5b63c', `<circle cx="50" cy="50" r="40" fill="#ffd875"/>${content}`);
const credit = coin('<path d="M50 26l7 16 17 2-13 11 4 17-15-9-15 9 4-17-13-11 17-2z" fill="#d98f12"/>');

/**
 * Bars stand on y 90, so a height of 60 starts at y 30. The seven bars run from x 19 to 163 + 18 =
 * 181, which leaves 19 units free on both sides of the 200.
 */
const lockedChart = (ground: string, bars: string) =>
  drawing(
    `<rect width="200" height="100" fill="${ground}"/>` +
      [30, 48, 22, 60, 40, 72, 54]
        .map(
          (height, day) =>
            `<rect x="${19 + day * 24}" y="${90 - height}" width="18" height="${height}" rx="3" fill="${bars}"/>`,
        )
        .join('') +
      `<g transform="translate(78 26) scale(.44)">${lock('#7d8d99')}</g>`,
    200,
  );

const CONFETTI = ['#ffad3b', '#0bbf82', '#4f8ff7', '#f2726f'];
/**
 * Positions come from remainders instead of random numbers, so the picture is the same on every
 * start. Piece 4 lands at x 388 % 360 = 28 and y 164 % 100 = 64, in the first colour again. Since
 * y stays below 100, the pieces start in the upper half of the 200 unit field. The 4 in the colour
 * index has to match the length of CONFETTI.
 */
const confetti = Array.from(
  { length: 30 },
  (_, piece) =>
    `<rect width="4" height="8" rx="1" fill="${CONFETTI[piece % 4]}" opacity=".55" transform="translate(${(piece * 97) % 360} ${(piece * 41) % 100}) rotate(${piece * 47})"/>`,
);

const watching = disc('#4f8ff7', stroke('M50 26v26l16 10'));
const people = disc(
  '#7b61d9',
  '<circle cx="50" cy="38" r="14" fill="#fff"/><path d="M24 76c2-26 50-26 52 0z" fill="#fff"/>',
);

/** The pictures of profiles, streaks and milestones, by path. */
export const rewardPictures: Readonly<Partial<Record<string, string>>> = {
  ...Object.fromEntries(
    Object.entries({ 10: '#0bbf82', 20: '#f2726f', 30: '#4f8ff7', 40: '#e8912d', 50: '#7b61d9' }).map(
      ([id, color]) => [`hats/${id}.svg`, hat(color)],
    ),
  ),
  'locked-hat.png': disc('#b9c4cc', `<g transform="translate(15 12) scale(.7)">${lock('#fff')}</g>`),
  'milestone-lock.png': drawing(lock('#8c9aa5')),
  'dedications.png': hat('#7b61d9'),
  'profile/streak-fire-green.png': flame('#0bbf82', '#a6efd3'),
  'profile/streak-fire-yellow.png': flame('#ffad3b', '#ffe3a3'),
  'streak.png': flame('#ff8a3b', '#ffd875'),
  'profile/stat-watch-mins.png': watching,
  'learning-minutes.png': watching,
  'profile/stat-lessons.png': emblem('#0bbf82', 'book'),
  'profile/stat-tests.png': disc('#f2726f', stroke('M30 52l14 14 26-30')),
  'profile/stat-polls.png': disc('#7b61d9', stroke('M32 70V52M50 70V30M68 70V44')),
  'profile/stat-questions.png': disc('#e8912d', stroke('M38 38a12 12 0 1 1 18 11c-5 3-6 5-6 10M50 73v1')),
  'profile/community.png': people,
  'create_profile.png': people,
  'no_result.png': disc('#aed4ee', stroke('M60 60l14 14M46 28a18 18 0 1 0 .1 0')),
  'leaderboard.png': emblem('#e8912d', 'medal'),
  'credits.png': credit,
  'ttk/credits-v2.png': credit,
  'empty-credit.png': coin(),
  'gift-bonus.png': disc('#f2726f', stroke('M26 46h48v28H26zM50 74V44L38 28M50 44l12-16')),
  'ttk/progess-locked.png': lockedChart('#f6f8fa', '#e4eaef'),
  'progress-locked-dark.png': lockedChart('#1f272e', '#2b353e'),
  'confetti.png': drawing(confetti.join(''), 360, 200),
};
