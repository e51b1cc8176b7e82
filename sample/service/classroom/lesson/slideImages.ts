/*
 * Builds the slides and clip pages as SVG strings once, when the module loads, and looks them up
 * by path. Helpers return pieces of markup that nest: `frame` makes the document, `page` adds a
 * heading, and `explained` sets a diagram beside its points. Finished images go into one map by
 * name, which `drawSlide` reads. The educator's strokes in the lesson use the same coordinates, so
 * moving a row here means moving the marks made on it.
 */
import { DIAGRAMS } from './cellDiagrams';
import { CLIP_PAGE, CLIPS } from './clips';
import { POLL, type SlideName } from './outline';

const [DARK, GREEN, GREY] = ['#1D2A33', '#1C7F55', '#6B7A85'];

/**
 * `y` is the baseline of the words, not their top. `more` holds further attributes, and a fill
 * given there replaces the dark one inherited from the frame.
 */
const text = (x: number, y: number, size: number, words: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" ${more}>${words}</text>`;

const bold = (fill = DARK) => `font-weight="700" fill="${fill}"`;

/**
 * Scaling applies to the diagram alone, around its own origin; `x` and `y` stay in slide units and
 * say where that origin lands.
 */
const at = (x: number, y: number, diagram: string, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${diagram}</g>`;

/** A slide of 1600 × 900 with a heading. */
const page = (title: string, body: string) =>
  frame(
    '#fff',
    `<rect y="62" width="18" height="76" fill="${GREEN}"/>${text(70, 122, 62, title, bold())}${body}` +
      text(1560, 50, 22, 'Cell Cycle and Cell Division', `text-anchor="end" fill="${GREY}"`),
  );

/**
 * The background rectangle comes first because SVG paints in document order, and later it would
 * cover the body.
 */
function frame(color: string, body: string, width = 1600, height = 900): string {
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" fill="${DARK}" ` +
    `font-family="Verdana, DejaVu Sans, sans-serif"><rect width="${width}" height="${height}" fill="${color}"/>${body}</svg>`
  );
}

const explained = (title: string, diagram: string, points: readonly string[]) =>
  page(
    title,
    at(420, 510, diagram) +
      points
        .map((point, row) => {
          // Baselines are 275, 365, 455 and 545. The dot sits 13 higher, level with the middle of
          // the letters, and the lesson's highlights aim at that same height, such as 262 for the
          // first point.
          const y = 275 + row * 90;
          return `<circle cx="825" cy="${y - 13}" r="8" fill="${GREEN}"/>${text(855, y, 37, point)}`;
        })
        .join(''),
  );

const lines = (rows: readonly string[], top = 255) =>
  rows.map((row, index) => text(110, top + index * 70, 44, row)).join('');

const choices = POLL.choices.map((choice, row) => {
  // Rows are centred on 450, 550, 650 and 750. The lesson rings the third, "32", at y 650, so both
  // places have to change together.
  const y = 450 + row * 100;
  // The letters cover four choices; a fifth would get an empty circle.
  const letter = text(150, y + 13, 36, 'ABCD'.charAt(row), `text-anchor="middle" ${bold(GREEN)}`);
  return `<circle cx="150" cy="${y}" r="36" fill="#E9F7EF"/>${letter}${text(240, y + 16, 46, choice)}`;
});

const comparison = [
  ['', 'Mitosis', 'Meiosis'],
  ['Divisions', 'One', 'Two'],
  ['Daughter cells', '2, diploid', '4, haploid'],
  ['Takes place in', 'Somatic cells', 'Germ cells'],
  ['Crossing over', 'Absent', 'In prophase I'],
].map((cells, row) => {
  // Rows are 100 high and touch: "Daughter cells" is row 2 and spans 405 to 505, so the lesson's
  // ring around its last cell is centred on 455.
  const y = 205 + row * 100;
  // The heading is green, then odd rows are white and even rows tinted.
  const fill = row === 0 ? GREEN : ['#F1F7F4', '#fff'][row % 2];
  // The heading is bold white, and below it only the first column is bold.
  const style = (column: number) => (row === 0 ? bold('#fff') : column === 0 ? bold() : '');
  const words = cells.map((cell, column) => text(140 + column * 480, y + 64, 40, cell, style(column)));
  return `<rect x="100" y="${y}" width="1400" height="100" fill="${fill}"/>${words.join('')}`;
});

const summary = [
  ['Prophase', 'Chromosomes condense'],
  ['Metaphase', 'They line up at the equator'],
  ['Anaphase', 'Chromatids move apart'],
  ['Telophase', 'Two nuclei form'],
].map(([phase = '', what = ''], row) => {
  // Baselines run from 275 to 575 in steps of 100; the lesson's ticks start 13 above each.
  const y = 275 + row * 100;
  return text(130, y, 46, phase, bold(GREEN)) + text(520, y, 44, what);
});

/**
 * The type demands an image for each slide name except `board`, so a name added to the outline
 * fails to compile until it is drawn here. A request for the board's image finds nothing.
 */
const IMAGES: Readonly<Record<Exclude<SlideName, 'board'>, string>> = {
  title: frame(
    '#12372A',
    text(110, 230, 34, 'CELL BIOLOGY · NCERT CLASS 11', 'fill="#8FE0B8" letter-spacing="4"') +
      text(110, 325, 60, 'The cell cycle and', 'fill="#fff"') +
      text(105, 455, 112, 'Mitosis', bold('#fff')) +
      at(1220, 470, DIAGRAMS.metaphase, 0.95),
  ),
  cycle: explained('The cell cycle', DIAGRAMS.cycle, [
    'Interphase: over 95% of the cycle',
    'G₁: the cell grows',
    'S: DNA is replicated',
    'G₂: proteins for mitosis are made',
  ]),
  chromosome: explained('A chromosome after S phase', DIAGRAMS.chromosome, [
    'Two identical sister chromatids',
    'Held together at the centromere',
    'Kinetochores: discs on its surface',
    'Spindle fibres attach to them',
  ]),
  prophase: explained('1. Prophase', DIAGRAMS.prophase, [
    'Chromatin condenses and coils',
    'Centrosomes move to the poles',
    'The spindle begins to form',
    'Nucleolus and envelope disappear',
  ]),
  metaphase: explained('2. Metaphase', DIAGRAMS.metaphase, [
    'Condensation is complete',
    'Fibres attach to kinetochores',
    'Chromosomes align in one plane',
    'Best stage to study their shape',
  ]),
  anaphase: explained('3. Anaphase', DIAGRAMS.anaphase, [
    'Centromeres split',
    'Chromatids become chromosomes',
    'They move to opposite poles',
    'The centromere leads, arms trail',
  ]),
  telophase: explained('4. Telophase and cytokinesis', DIAGRAMS.telophase, [
    'Chromosomes uncoil at the poles',
    'Nuclear envelopes form again',
    'Animal cells: a cleavage furrow',
    'Plant cells: a cell plate',
  ]),
  handout: frame(
    '#2B2560',
    text(110, 270, 34, 'FOR THIS CLASS', 'fill="#C9C2FF" letter-spacing="4"') +
      text(105, 390, 88, 'Revise with me', bold('#fff')) +
      text(110, 490, 44, 'Every NCERT diagram, and ten', 'fill="#fff"') +
      text(110, 555, 44, 'years of exam questions', 'fill="#fff"') +
      at(1230, 450, DIAGRAMS.anaphase, 0.8),
  ),
  question: page(
    'Your turn',
    lines([
      'An onion root-tip cell has 16 chromosomes. How many',
      'does it hold during anaphase of mitosis?',
    ]) + choices.join(''),
  ),
  comparison: page('Mitosis and meiosis', comparison.join('')),
  summary: page('What to remember', summary.join('')),
};

/** Each clip has its upright page, and its question alone as the learner photographed it. */
const CLIP_IMAGES = CLIPS.flatMap(({ uid, question }, index) => {
  // One card serves both images of a clip, so the photographed question matches the one on the
  // page.
  const card =
    `<rect x="40" y="150" width="820" height="330" rx="24" fill="#F1F7F4"/>` +
    text(80, 220, 30, `QUESTION ${index + 1}`, `${bold(GREEN)} letter-spacing="3"`) +
    question.map((row, at) => text(80, 295 + at * 62, 42, row)).join('');
  // Moving the card up by 110 puts its top at 40 and its bottom at 370, which leaves a margin of
  // 40 on each side of the 900 × 410 picture.
  return [
    [uid, frame('#fff', card, ...CLIP_PAGE)],
    [`${uid}-question`, frame('#fff', at(0, -110, card), 900, 410)],
  ] as const;
});

/**
 * Slides and clips share one set of names, and a clip uid equal to a slide name would replace that
 * slide.
 */
const BY_NAME = new Map<string, string>([...Object.entries(IMAGES), ...CLIP_IMAGES]);

/** The slide at a path of the class server: among its images, or in the folder of a downloaded class. */
export function drawSlide(path: string): string | undefined {
  // The name has to follow `/slides/` or `/lesson/` directly: `/slides/clip-dna-question.svg`
  // gives `clip-dna-question`. Other paths and unknown names end in undefined.
  const [, name = ''] = /\/(?:slides|lesson)\/([\w-]+)\.svg$/.exec(path) ?? [];
  return BY_NAME.get(name);
}
