/*
 * Builds small SVG pictures as strings and offers them in a table keyed by path. Shape helpers
 * such as box, disc and line return bare fragments, which are joined with + and then wrapped once
 * by svg or drawing; later fragments paint over earlier ones. The table is filled while the module
 * loads, so educators must be ready by then, whereas drawCountryPlate draws on each call.
 */
import { educators } from '../world/people';
import { drawing } from './drawing';
import { drawPerson } from './portraits';

const BLUE = '#2d81f7';
const GREEN = '#0bbf82';
const ORANGE = '#ffad3b';

/**
 * Content is laid out in viewBox units and shown at four times that size, so the default field of
 * 48 by 48 gives an image of 192 by 192.
 */
const svg = (content: string, width = 48, height = 48) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 4}" height="${height * 4}">${content}</svg>`;
const box = (x: number, y: number, width: number, height: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="5" fill="${fill}"/>`;
const disc = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
/**
 * Round caps let a stroke of length 0.1, written h.1 or v.1, show up as a dot about 3 units wide.
 */
const line = (path: string, color = '#fff') =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * The mouth is appended to the path of the eyes, so it has to open with its own M command.
 */
const face = (mouth: string) =>
  svg(disc(24, 24, 22, '#ffd35c') + line(`M17 18v2M31 18v2${mouth}`, '#7a5212'));
const bubble = (fill: string) =>
  `${box(4, 6, 40, 29, fill)}<path d="M12 33v10l12 -10z" fill="${fill}"/>${line('M13 16h22M13 25h13')}`;
const sheet = (fill: string) => box(9, 3, 30, 42, fill) + line('M16 14h16M16 24h16M16 34h8');
const coin = (x: number, y: number, radius: number) =>
  disc(x, y, radius, ORANGE) + disc(x, y, radius * 0.62, '#ffd35c');
const cup = svg(
  `<path d="M22 5h31v12a15.5 15.5 0 0 1 -31 0z" fill="${GREEN}"/>${box(26, 39, 23, 7, GREEN)}` +
    `${line('M37.5 31v9M22 10h-6c0 9 3 11 8 12M53 10h6c0 9 -3 11 -8 12', GREEN)}${coin(11, 39, 7)}${coin(63, 38, 8)}${coin(37.5, 17, 6)}`,
  75,
);

/**
 * The path is centred on 0,0 and scaled before it is moved, so x and y give the star's middle: at
 * scale 0.8 the top tip lies 8 units above y.
 */
const star = (x: number, y: number, scale: number, fill: string) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" fill="${fill}" d="M0-10l3 7 7 1-5 5 1 7-6-3-6 3 1-7-5-5 7-1z"/>`;
const speech = (x: number, y: number) =>
  `<g transform="translate(${x} ${y})">${box(0, 0, 58, 34, '#fff')}${line('M12 12h34M12 22h20', '#c3d3de')}</g>`;
/**
 * A person's field is 100 by 112, so moving it by 90 and 6 centres it on x 140 and ends it on the
 * bottom edge, at 118. The mapped array becomes text through +, which works because slice leaves
 * at most one element: a second one would put a comma between the groups.
 */
const experts = (ground: string) =>
  drawing(
    280,
    118,
    `<path d="M0 118c0-70 50-112 140-112s140 42 140 112z" fill="${ground}"/>` +
      star(104, 20, 0.8, ORANGE) +
      star(182, 26, 0.6, ORANGE) +
      star(22, 32, 0.6, GREEN) +
      star(256, 28, 0.8, GREEN) +
      speech(40, 46) +
      speech(184, 40) +
      educators.slice(0, 1).map((expert) => `<g transform="translate(90 6)">${drawPerson(expert)}</g>`),
  );

/** The images of the help pages and of the call request, by path. */
export const helpPictures: Readonly<Record<string, string>> = {
  'support/payments.png': svg(box(3, 9, 42, 30, BLUE) + line('M5 19h38M11 30h9')),
  'support/my_courses.png': svg(`${box(3, 8, 42, 32, GREEN)}<path d="M19 16l14 8l-14 8z" fill="#fff"/>`),
  'support/test_series.png': svg(box(9, 3, 30, 42, ORANGE) + line('M16 20l6 6l11 -12M16 35h16')),
  'support/technical_issues.png': svg(box(11, 2, 26, 44, '#f2726f') + line('M24 13v13M24 34v.1')),
  'support/guide_to_kovn.png': svg(
    `${disc(24, 24, 21, '#8b6fe8')}<path d="M34 14l-6 14l-14 6l6 -14z" fill="#fff"/>`,
  ),
  'support/others.png': svg(disc(24, 24, 21, '#7d8d99') + line('M15 24h.1M24 24h.1M33 24h.1')),
  'support/chat.png': svg(bubble(GREEN)),
  'support/kovani_blue.png': svg(disc(24, 24, 24, BLUE) + line('M18 14v20M31 14l-12 10l12 10')),
  'support/smiling_face.png': face('M15 29q9 9 18 0'),
  'support/frowning_face.png': face('M16 34q8 -8 16 0'),
  'support/empty_tickets_light.png': svg(bubble('#c3d3de')),
  'support/empty_article_list.png': svg(sheet('#c3d3de')),
  'ttk/ttk-stars-v3.png': experts('#e6f5ef'),
  'ttk-stars-v3-dark.png': experts('#1f2e29'),
  'ttk/ttk-cup-coins-v2.png': cup,
  'ttk-cup-coins-v2-dark.png': cup,
  'ttk/phone-repeat-user.png': svg(
    box(19, 2, 26, 44, GREEN) +
      line('M26 24l5 5l8 -10M29 40h6') +
      line('M52 16q5 8 0 16M12 16q-5 8 0 16', ORANGE),
    64,
  ),
  'ttk/sheets.png': svg(`<g opacity=".1" transform="rotate(-14 30 40) translate(9 12)">${sheet(GREEN)}</g>`),
};

/** Stands in for a country's flag. */
export const drawCountryPlate = (code: string) =>
  svg(
    `<rect width="30" height="20" fill="#5b6b77"/><text x="15" y="14.5" fill="#fff" font-family="sans-serif" font-size="12" text-anchor="middle">${code.toUpperCase()}</text>`,
    30,
    20,
  );
