/*
 * Draws the larger illustrations as SVG strings from two palettes with the same keys. Each drawing
 * function takes a whole palette, picks the colours it uses and hands over fragments joined in
 * paint order, so backgrounds come first and later shapes cover them. The exported table calls
 * these functions while the module loads, and a lookup then only returns the result. The theme is
 * chosen by the name asked for: names ending in _dark.png get the dark palette, the others the
 * light one. Rows of text are drawn from small arrays of y positions; in signup the width is y /
 * 2, so 50 gives 25.
 */
import { drawing } from './drawing';

/** Colours of the drawings that the app wants in both themes. */
const light = {
  far: '#c3e0f4',
  near: '#aed4ee',
  paper: '#ffffff',
  line: '#d3dee6',
  ink: '#3a4a56',
  green: '#0bbf82',
  shade: '#069a68',
  orange: '#ffad3b',
  red: '#f2726f',
};
/**
 * Typing this as typeof light makes the compiler refuse a missing or misspelt key, so a colour
 * added to one palette has to be added to both. Contrast is turned round rather than just dimmed:
 * ink and line are darker than paper in the light palette and lighter than paper here. Shapes with
 * a fixed #fff fill, such as the play mark in courses, look the same in both themes. Only
 * syllabusBottom and courses are called with this palette.
 */
const dark: typeof light = {
  far: '#223f57',
  near: '#2a4c68',
  paper: '#5b6b77',
  line: '#7d8d99',
  ink: '#a9b7c2',
  green: '#25b583',
  shade: '#178c63',
  orange: '#f0ae55',
  red: '#e0706d',
};

/**
 * The paper starts 12 units in and runs to the right edge, which leaves the cover as a spine at
 * the left and as strips of 4 units above and below; width must therefore be more than 12. For x
 * 232, y 142 and width 98 the paper spans x 244 to 330 and y 146 to 156. Callers stack books in
 * steps of 18, the height of a cover, as in 142, 124 and 106, so each one rests on the next
 * without a gap.
 */
const book = (x: number, y: number, width: number, cover: string, paper: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="18" rx="5" fill="${cover}"/>` +
  `<rect x="${x + 12}" y="${y + 4}" width="${width - 12}" height="10" fill="${paper}"/>`;

/** Hills with books, a plant and a globe at the right. */
const syllabusBottom = ({ far, near, paper, line, ink, green, shade, orange, red }: typeof light) =>
  drawing(
    360,
    180,
    [
      `<path d="M0 180V138C54 96 118 100 176 122S300 96 360 76V180z" fill="${far}"/>`,
      `<path d="M0 180V160C70 136 150 148 210 156S320 140 360 132V180z" fill="${near}"/>`,
      book(232, 142, 98, green, paper),
      book(244, 124, 80, red, paper),
      book(236, 106, 84, orange, paper),
      `<circle cx="280" cy="70" r="26" fill="${green}"/>`,
      `<path d="M262 52c12 0 14 10 8 16s-14 2-15 6a26 26 0 0 1 7-22zM290 62c8-4 14 0 15 8s-8 20-16 16-6-20 1-24z" fill="${shade}"/>`,
      `<path d="M296 42a32 32 0 0 1-2 56M279 102h16" fill="none" stroke="${ink}" stroke-width="4" stroke-linecap="round"/>`,
      `<path d="M196 132h26l-4 28h-18z" fill="${ink}"/>`,
      `<path d="M209 132c-2-20-14-26-24-28 0 14 8 26 24 28zM209 132c0-24 8-34 20-40 4 18-4 34-20 40z" fill="${green}"/>`,
      `<path d="M209 132V106" stroke="${shade}" stroke-width="3" stroke-linecap="round"/>`,
      `<path d="M120 158l44-10 4 10-44 10z" fill="${paper}"/><path d="M130 160l26-6" stroke="${line}" stroke-width="3" stroke-linecap="round"/>`,
    ].join(''),
  );

/** A class on a screen, with more of them behind it. */
const courses = ({ far, near, paper, line, ink, green, orange, red }: typeof light) =>
  drawing(
    136,
    120,
    [
      `<circle cx="72" cy="60" r="54" fill="${far}"/>`,
      `<rect x="34" y="14" width="76" height="50" rx="7" fill="${near}"/>`,
      `<rect x="26" y="24" width="92" height="60" rx="8" fill="${red}"/>`,
      `<rect x="16" y="36" width="108" height="70" rx="9" fill="${ink}"/>`,
      `<rect x="22" y="42" width="96" height="58" rx="5" fill="${paper}"/>`,
      `<circle cx="48" cy="66" r="9" fill="${orange}"/><path d="M30 100a18 18 0 0 1 36 0z" fill="${green}"/>`,
      [58, 70, 82]
        .map(
          (y, row) =>
            `<rect x="76" y="${y}" width="${[32, 22, 28][row]}" height="5" rx="2.5" fill="${line}"/>`,
        )
        .join(''),
      `<circle cx="112" cy="96" r="15" fill="${green}"/><path d="M108 89l11 7-11 7z" fill="#fff"/>`,
    ].join(''),
  );

/** A phone on which something is being kept. */
const signup = ({ far, paper, line, ink, green, orange }: typeof light) =>
  drawing(
    129,
    111,
    [
      `<circle cx="66" cy="56" r="52" fill="${far}"/>`,
      `<rect x="40" y="12" width="52" height="92" rx="10" fill="${ink}"/>`,
      `<rect x="45" y="18" width="42" height="80" rx="5" fill="${paper}"/>`,
      `<rect x="50" y="24" width="32" height="20" rx="3" fill="${orange}"/><path d="M63 29l8 5-8 5z" fill="#fff"/>`,
      [50, 58]
        .map((y) => `<rect x="50" y="${y}" width="${y / 2}" height="4" rx="2" fill="${line}"/>`)
        .join(''),
      `<rect x="50" y="70" width="32" height="14" rx="4" fill="${green}"/>`,
      `<circle cx="96" cy="38" r="17" fill="${green}"/><path d="M89 29h14v18l-7-5-7 5z" fill="#fff"/>`,
    ].join(''),
  );

/** Classes and notes around a mortarboard. */
const subscription = ({ far, near, paper, line, ink, green, shade, orange }: typeof light) =>
  drawing(
    140,
    90,
    [
      `<ellipse cx="70" cy="50" rx="66" ry="38" fill="${far}"/>`,
      `<rect x="14" y="22" width="58" height="42" rx="6" fill="${ink}"/><rect x="19" y="27" width="48" height="32" rx="3" fill="${near}"/>`,
      `<path d="M38 35l13 8-13 8z" fill="#fff"/>`,
      `<rect x="84" y="34" width="40" height="46" rx="5" fill="${paper}"/>`,
      [43, 52, 61].map((y) => `<rect x="91" y="${y}" width="26" height="4" rx="2" fill="${line}"/>`).join(''),
      `<path d="M56 62v12c8 7 28 7 36 0V62z" fill="${shade}"/><path d="M44 58l30-13 30 13-30 13z" fill="${green}"/>`,
      `<path d="M101 59v15" stroke="${orange}" stroke-width="3" stroke-linecap="round"/><circle cx="101" cy="77" r="4" fill="${orange}"/>`,
    ].join(''),
  );

/** Stands in for the cover of a class or a test that has none. */
const cover = ({ far, paper, green, orange, red }: typeof light) =>
  drawing(
    320,
    180,
    [
      `<rect width="320" height="180" fill="${far}"/>`,
      book(111, 99, 98, green, paper),
      book(123, 81, 80, red, paper),
      book(115, 63, 84, orange, paper),
    ].join(''),
  );

/** Drawings beside the texts of the app's pages, by the names that it asks for. */
export const illustrations: Readonly<Partial<Record<string, string>>> = {
  'syllabus_bottom.png': syllabusBottom(light),
  'syllabus_bottom_dark.png': syllabusBottom(dark),
  'courses_illustration.png': courses(light),
  'courses_illustration_dark.png': courses(dark),
  'course/placeholder.png': cover(light),
  'placeholder-course.png': cover(light),
  'testseries-placeholder.png': cover(light),
  'signup_poster.png': signup(light),
  'zelra_feed_banner.png': subscription(light),
};
