/**
 * Builds the notification pictures as SVG strings, once, while the module loads. A picture
 * combines a key of COLORS with a key of SIGNS: line turns the sign into a white stroke, and badge
 * or avatar puts it on a coloured ground. Both key types are derived from the objects, so an
 * unknown colour or sign fails to compile.
 */
const COLORS = { class: '#eb5757', test: '#2d81f7', quiz: '#f0952b', kovani: '#08a86f', missed: '#77838f' };

type Color = keyof typeof COLORS;

/** Line drawings on a field of 24 by 24. */
const SIGNS = {
  bell: 'M6.5 16v-5a5.5 5.5 0 0 1 11 0v5l1.5 1.5H5zM10.5 20h3',
  missed: 'M12 6v7.5M12 17.5v.2',
  check: 'M6.5 12.5l4 4 7-8.5',
  clock: 'M12 5a7 7 0 1 1 0 14 7 7 0 0 1 0-14M12 8.5V12l2.5 2',
  star: 'M12 5l2.1 4.4 4.9.7-3.5 3.4.8 4.8-4.3-2.3-4.3 2.3.8-4.8L5 10.1l4.9-.7z',
  bars: 'M7 17.5v-4M12 17.5v-11M17 17.5v-7',
  spark: 'M12 4.5l1.9 5.6 5.6 1.9-5.6 1.9-1.9 5.6-1.9-5.6-5.6-1.9 5.6-1.9z',
  book: 'M12 7.5C9.7 5.8 7 5.6 4.5 6v11c2.5-.4 5.2-.2 7.5 1.5 2.3-1.7 5-1.9 7.5-1.5V6c-2.5-.4-5.2-.2-7.5 1.5zM12 7.5v11',
  smile: 'M8.5 9.5v.6M15.5 9.5v.6M7 14c2.7 3.6 7.3 3.6 10 0',
};

type Sign = keyof typeof SIGNS;

const picture = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 4}" height="${height * 4}">${content}</svg>`;

const line = (sign: Sign) =>
  `<path fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" d="${SIGNS[sign]}"/>`;

/**
 * The radius of 11 plus half of the 2 unit border makes 12, so the circle just fills the field of
 * 24.
 */
const badge = (color: Color, sign: Sign) =>
  picture(
    24,
    24,
    `<circle cx="12" cy="12" r="11" fill="${COLORS[color]}" stroke="#fff" stroke-width="2"/>${line(sign)}`,
  );

const avatar = (sign: Sign) =>
  picture(24, 24, `<rect width="24" height="24" fill="${COLORS.kovani}"/>${line(sign)}`);

/**
 * Half of the 3 unit border lies outside the rectangle, which therefore spans 0.5 to 49.5 of the
 * 50 units.
 */
const live = (color: Color) =>
  picture(
    50,
    40,
    `<rect x="2" y="9" width="46" height="22" rx="7" fill="${COLORS[color]}" stroke="#fff" stroke-width="3"/>` +
      '<text x="25" y="25.5" text-anchor="middle" fill="#fff" font-family="Figtree, Open Sans, Arial, sans-serif" font-size="15" font-weight="700">LIVE</text>',
  );

/**
 * The kind serves both as a colour and as part of the file name. Missed pictures ignore its
 * colour, so the three kinds share one grey look.
 */
const remindersOf = (kind: 'class' | 'test' | 'quiz') => ({
  [`n-${kind}-live.png`]: live(kind),
  [`n-${kind}-reminder.png`]: badge(kind, 'bell'),
  [`n-${kind}-missed.png`]: badge('missed', 'missed'),
});

/** The pictures of notifications, by the names that the app knows them by. */
export const notificationSigns: Readonly<Partial<Record<string, string>>> = {
  'n-kovani-welcome.png': avatar('smile'),
  'n-kovani-default.png': avatar('book'),
  ...remindersOf('class'),
  ...remindersOf('test'),
  ...remindersOf('quiz'),
  'n-test-results-ready.png': badge('test', 'check'),
  'n-class-rescheduled.png': badge('class', 'clock'),
  'n-recommended.png': badge('quiz', 'star'),
  'n-daily-digest.png': badge('kovani', 'bars'),
  'n-new.png': badge('kovani', 'spark'),
};
