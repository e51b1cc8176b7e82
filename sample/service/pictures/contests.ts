/*
 * Draws its pictures as SVG text when the module loads, and exports them by path. Signs are made
 * for a square of 100; tiles, shields and rosettes put a ground beneath them, and `placed` fits
 * them into larger drawings. The constants call the helpers while loading, so each helper has to
 * stand above its first use. Level colours and two portraits come from the world's data and change
 * with it.
 */
import { RATING_LEVELS } from '../world/contests';
import { classmates } from '../world/people';
import { drawing } from './drawing';
import { drawAvatar } from './portraits';

const GOLD = '#FFC53D';
const AMBER = '#F0932B';
const PURPLE = '#6C5CE7';
const BLUE = '#2F7FE0';
const GREEN = '#1E9E74';
const RED = '#E8605C';

/**
 * The scale applies before the shift, so x and y are in units of the surrounding drawing.
 */
const placed = (x: number, y: number, scale: number, content: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${content}</g>`;

const line = (path: string, color = '#fff', width = 7) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

// Signs in a square of 100
const STAR =
  '<path d="M50 26l7.4 15 16.6 2.4-12 11.7 2.8 16.5L50 63.8l-14.8 7.8L38 55.1 26 43.4 42.6 41z" fill="#fff"/>';
const BOLT = '<path d="M55 24L34 54h14l-4 22 22-31H52z" fill="#fff"/>';
const TREND = line('M28 64l15-15 10 10 19-22M60 36h13v13');
const TICK = line('M32 51l13 13 24-27');
/**
 * The arc ends 0.1 beside its start, because SVG leaves out an arc whose two ends coincide. The
 * clock's ring is drawn the same way.
 */
const TARGET = `${line('M50 29a21 21 0 1 0 .1 0', '#fff', 6)}<circle cx="50" cy="50" r="8" fill="#fff"/>`;
const CLOCK = line('M50 27a23 23 0 1 0 .1 0M50 38v13l9 6', '#fff', 6);
const BOOK = line('M50 36c-6-5-14-6-22-5v35c8-1 16 0 22 5 6-5 14-6 22-5V31c-8-1-16 0-22 5v34', '#fff', 5);
const PERSON = '<circle cx="50" cy="39" r="12" fill="#fff"/><path d="M28 74a22 19 0 0 1 44 0z" fill="#fff"/>';
const LOCK = `<rect x="35" y="47" width="30" height="22" rx="4" fill="#fff"/>${line('M41 47v-7a9 9 0 0 1 18 0v7', '#fff', 5)}`;
const GIFT =
  `<rect x="14" y="44" width="72" height="48" rx="6" fill="${RED}"/><rect x="8" y="30" width="84" height="20" rx="5" fill="#F28B82"/>` +
  `<rect x="43" y="30" width="14" height="62" fill="${GOLD}"/>${line('M50 28C40 6 20 18 34 28zM50 28c10-22 30-10 16 0z', GOLD)}`;
/**
 * The handles come first, so the bowl covers their ends. The star at half size has its middle at
 * 25 + 25 = 50, in line with the cup.
 */
const CUP =
  line('M28 22H14c0 16 6 24 18 26M72 22h14c0 16-6 24-18 26', AMBER, 6) +
  `<path d="M44 58h12v20H44z" fill="${AMBER}"/><path d="M26 12h48v26a24 24 0 0 1-48 0z" fill="${GOLD}"/>` +
  `<rect x="30" y="76" width="40" height="12" rx="3" fill="${GOLD}"/>${placed(25, 10, 0.5, STAR)}`;

/**
 * `drawing` triples the size by default, so these come out at 300 by 300 pixels.
 */
const square = (content: string) => drawing(100, 100, content);
const tile = (color: string, sign: string) =>
  square(`<rect width="100" height="100" rx="24" fill="${color}"/>${sign}`);
/**
 * Like `rosette`, returns shapes without a file around them, so the result fits into `square` as
 * well as `highlight`. A `tile` is already a whole file.
 */
const shield = (color: string, sign: string) =>
  `<path d="M50 5l39 22v46L50 95 11 73V27z" fill="${color}" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>${sign}`;
const rosette = (color: string, sign: string) =>
  `<circle cx="50" cy="50" r="48" fill="${GOLD}"/><circle cx="50" cy="50" r="40" fill="${color}"/>${sign}`;

/**
 * The ribbon is drawn before the disc, which hides its lower tip.
 */
const medal = (color: string, rank: number) =>
  square(
    `<path d="M20 0h22l8 26 8-26h22L62 40H38z" fill="${BLUE}"/><circle cx="50" cy="62" r="37" fill="${color}"/>` +
      `<text x="50" y="79" font-size="48" font-weight="700" font-family="Arial, sans-serif" text-anchor="middle" fill="#3a2c10">${rank}</text>`,
  );

/**
 * Scatters without chance, so the same arguments give the same picture. With width 328 and left
 * 214, the third piece has x = 214 + 134 % 114 = 234 and y = 86. `left` must be less than `width`,
 * since a remainder by zero is not a number.
 */
function confetti(width: number, height: number, count: number, left = 0): string {
  return Array.from({ length: count }, (_, index) => {
    const [x, y] = [left + ((index * 67) % (width - left)), (index * 43) % height];
    const color = [GOLD, RED, GREEN, BLUE, PURPLE][index % 5];
    return `<rect x="${x}" y="${y}" width="7" height="3" rx="1" fill="${color}" opacity=".7" transform="rotate(${index * 50} ${x} ${y})"/>`;
  }).join('');
}

/**
 * Confetti, glow and cup keep to the right, from about x = 210, and leave the rest of the ground
 * plain.
 */
const cover = (ground: string, glow: string) =>
  drawing(
    328,
    131,
    `<rect width="328" height="131" fill="${ground}"/><circle cx="276" cy="76" r="66" fill="${glow}"/>${confetti(328, 131, 12, 214)}${placed(226, 20, 1, CUP)}`,
  );

/**
 * A sign of 100 grows to 130, so from 99 it reaches 229, and its middle is 164, half of 328.
 */
const highlight = (ground: string, content: string) =>
  drawing(
    328,
    203,
    `<rect width="328" height="203" fill="${ground}"/>${confetti(328, 203, 24)}${placed(99, 36, 1.3, content)}`,
  );

/**
 * If there is no such classmate, the picture is undefined, just as for an unknown path.
 */
const friend = (index: number) => {
  const person = classmates[index];
  return person && drawAvatar(person);
};

/**
 * The position gives the picture its number, from badge-0 on, so a new look belongs at the end.
 */
const BADGE_LOOKS = [
  [GREEN, TICK],
  [RED, TARGET],
  [PURPLE, BOLT],
  [BLUE, TREND],
  [AMBER, STAR],
] as const;

/**
 * The numbered levels and badges are spread in last and would replace an equal name above them.
 * Levels are numbered by their place in `RATING_LEVELS`.
 */
const named: Readonly<Partial<Record<string, string>>> = {
  'contest-card-cover': cover('#ECE9FD', '#DAD4FB'),
  'contest-card-cover-dark': cover('#2D2550', '#3B3170'),
  cup_results: drawing(160, 145, confetti(160, 110, 14) + placed(20, 18, 1.2, CUP)),
  'gift-new': square(GIFT),
  'contest-touchpoint-new': square(CUP),
  'practice-touchpoint': tile(GREEN, TARGET),
  'live-quiz-touchpoint': tile(BLUE, CLOCK),
  'contest-det-rewards': tile(AMBER, STAR),
  'contest-det-format': tile(BLUE, CLOCK),
  'contest-det-syllabus': tile(GREEN, BOOK),
  'contest-det-educators': tile(PURPLE, PERSON),
  'stat-graph': tile(GREEN, TREND),
  'stat-coins': tile(AMBER, STAR),
  'live-quiz-attempted': tile(BLUE, BOLT),
  'contest-avatar-boy': friend(1),
  'contest-avatar-girl': friend(2),
  'highlight-live': highlight('#DCE9FD', rosette(PURPLE, BOLT)),
  'highlight-rating': highlight('#DDF4EB', shield(GREEN, TREND)),
  'highlight-rewards': highlight('#FDEBD3', GIFT),
  'level-locked': square(shield('#A9B7C2', LOCK)),
  ...Object.fromEntries(
    RATING_LEVELS.map(({ color }, index) => [`level-${index}`, square(shield(color, STAR))]),
  ),
  ...Object.fromEntries(
    BADGE_LOOKS.map(([color, sign], index) => [`badge-${index}`, square(rosette(color, sign))]),
  ),
};

/** The images of the contest pages, by path. */
export const contestPictures: Readonly<Partial<Record<string, string>>> = {
  ...Object.fromEntries(Object.entries(named).map(([name, picture]) => [`contest/${name}.png`, picture])),
  'practice_illustration.png': tile(GREEN, TARGET),
  'confetti.png': drawing(360, 210, confetti(360, 110, 30)),
  'subjective/rank_first.png': medal(GOLD, 1),
  'subjective/silver.png': medal('#C9D3DB', 2),
  'subjective/bronze.png': medal('#E2A36B', 3),
};
