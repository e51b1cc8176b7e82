/** The lesson's diagrams, as SVG around the origin. */

const [MATERNAL, PATERNAL] = ['#D9467A', '#3F6FD8'];
const CYTOPLASM = 'fill="#E9F7EF" stroke="#2F9E6B" stroke-width="8"';
const NUCLEUS = 'fill="#FDF3DC" stroke="#D9A441" stroke-width="5"';
const FIBRE = 'fill="none" stroke="#8FA9A0" stroke-width="2.5"';

/** Two pairs: a long and a short chromosome from each parent. */
const SET = [
  { color: MATERNAL, size: 1, y: -135 },
  { color: PATERNAL, size: 0.7, y: -42 },
  { color: PATERNAL, size: 1, y: 50 },
  { color: MATERNAL, size: 0.7, y: 140 },
] as const;

/**
 * SVG applies the transforms from right to left, so a scale or rotation in `more` acts around the
 * shape's own origin before the shape moves to x, y.
 */
const place = (x: number, y: number, inner: string, more = '') =>
  `<g transform="translate(${x} ${y}) ${more}">${inner}</g>`;

const thread = (d: string, color: string, width = 13) =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * The two strands bulge towards each other and pass the centre at x = -6 and x = 6, so the circle
 * of radius 7 ties them together.
 */
const doubled = (color: string) =>
  `${thread('M-17-38Q5 0-17 38M17-38Q-5 0 17 38', color)}<circle r="7" fill="#27323A"/>`;

/**
 * The bend lies at the origin and both arms point right, so on the left half of a cell the bend
 * leads towards the pole.
 */
const single = (color: string) =>
  `${thread('M44-24Q6-16 0 0Q6 16 44 24', color)}<circle r="6" fill="#27323A"/>`;

function centrosome(x: number, y = 0): string {
  const rays = Array.from({ length: 12 }, (_, at) => `<path d="M18 0H38" transform="rotate(${at * 30})"/>`);
  return place(
    x,
    y,
    `<g stroke="#E08A2E" stroke-width="3">${rays.join('')}</g><circle r="11" fill="#E08A2E"/>`,
  );
}

/**
 * Here y is the baseline. The text goes into the markup as it is, so it mustn't contain an
 * ampersand or an opening angle bracket. A given style replaces the default size and colour
 * together.
 */
const label = (x: number, y: number, text: string, style = 'font-size="28" fill="#55636E"') =>
  `<text x="${x}" y="${y}" text-anchor="middle" ${style}>${text}</text>`;

/**
 * Mirrors across the vertical axis. Keep text out of the half, since its copy would come out
 * reversed.
 */
const bothSides = (half: string) => `${half}<g transform="scale(-1 1)">${half}</g>`;

function cycle(): string {
  const phases = [
    ['G₁', 0, 130, '#3F6FD8'],
    ['S', 130, 245, '#2F9E6B'],
    ['G₂', 245, 325, '#7A55C7'],
    ['M', 325, 360, '#E08A2E'],
  ] as const;
  // Degrees run clockwise from the top, as SVG's y grows downwards: 0 gives (0, -215) and 90 gives
  // (215, 0).
  const at = (degrees: number) => {
    const angle = (degrees * Math.PI) / 180;
    return [Math.round(215 * Math.sin(angle)), Math.round(-215 * Math.cos(angle))] as const;
  };
  const arcs = phases.map(([name, from, to, color]) => {
    const [x, y] = at(name === 'S' ? 164 : (from + to) / 2);
    // One degree off each end leaves a gap of two between phases. The large-arc flag can stay 0
    // while no arc reaches 180 degrees; the longest here spans 128.
    const arc = `<path d="M${at(from + 1)}A215 215 0 0 1 ${at(to - 1)}" fill="none" stroke="${color}" stroke-width="110"/>`;
    return arc + label(x, y + 18, name, 'font-size="52" font-weight="700" fill="#fff"');
  });
  return arcs.join('') + label(0, 5, '24 h', 'font-size="72" font-weight="700"') + label(0, 52, 'human cell');
}

/**
 * Later shapes cover earlier ones, so a cell's body has to come first. In prophase the index
 * spreads the set over four corners: 0 to 3 land at (-58, -58), (62, -58), (-58, 60) and (62, 60),
 * turned by -30, 20, 70 and 120 degrees.
 */
export const DIAGRAMS = {
  cycle: cycle(),
  chromosome: [
    thread('M-75-230Q-55-110-16-40Q-70 90-90 250M75-230Q55-110 16-40Q70 90 90 250', MATERNAL, 70),
    '<circle cy="-40" r="26" fill="#27323A"/>',
    bothSides('<ellipse cx="52" cy="-40" rx="10" ry="24" fill="#E08A2E"/>'),
    '<path d="M-30-40H-160M66-40H160M122 170H175" stroke="#55636E" stroke-width="2"/>',
    label(-245, -31, 'Centromere') + label(250, -31, 'Kinetochore') + label(255, 179, 'Chromatid'),
  ].join(''),
  prophase: [
    `<ellipse rx="310" ry="270" ${CYTOPLASM}/><circle r="160" ${NUCLEUS} stroke-dasharray="34 18"/>`,
    ...SET.map(({ color, size }, at) =>
      place(
        at % 2 ? 62 : -58,
        at < 2 ? -58 : 60,
        doubled(color),
        `rotate(${at * 50 - 30}) scale(${size * 1.2})`,
      ),
    ),
    centrosome(-205, -95) + centrosome(215, 80),
  ].join(''),
  metaphase: [
    `<ellipse rx="320" ry="260" ${CYTOPLASM}/>`,
    bothSides(
      SET.map(({ y }) => `<path d="M-255 0Q-140 ${y} 0 ${y}" ${FIBRE}/>`).join('') + centrosome(-255),
    ),
    ...SET.map(({ color, size, y }) => place(0, y, doubled(color), `scale(${size})`)),
  ].join(''),
  anaphase: [
    `<ellipse rx="350" ry="235" ${CYTOPLASM}/>`,
    bothSides(
      SET.map(
        ({ color, size, y }) =>
          `<path d="M-290 0L-165 ${y * 0.8}M-290 0Q-150 ${y * 1.3} 0 ${y * 1.2}" ${FIBRE}/>${place(-165, y * 0.8, single(color), `scale(${size * 1.2})`)}`,
      ).join('') + centrosome(-290),
    ),
  ].join(''),
  telophase: [
    `<path d="M0-130C-90-270-355-230-355 0S-90 270 0 130C90 270 355 230 355 0S90-270 0-130Z" ${CYTOPLASM}/>`,
    bothSides(
      `<circle cx="-180" r="105" ${NUCLEUS}/>${SET.map(({ color, size, y }) =>
        place(-180, y * 0.42, thread('M-55 0q14-20 28 0t28 0t28 0t28 0', color, 7), `scale(${size})`),
      ).join('')}`,
    ),
  ].join(''),
} as const;
