/**
 * Holds line emblems as bare SVG shapes and places them in other drawings. The small helpers set
 * neither colour nor stroke: `drawEmblem` wraps the shapes in a group that carries the pen, and
 * they inherit it. The result is a fragment, so the caller supplies the svg element and a ground
 * on which white shows.
 */
const line = (path: string) => `<path d="${path}"/>`;
const circle = (x: number, y: number, radius: number) => `<circle cx="${x}" cy="${y}" r="${radius}"/>`;
/**
 * An ellipse repeats after half a turn, so the angles 0, 60 and 120 spread three of them evenly.
 */
const orbit = (angle: number) =>
  `<ellipse cx="50" cy="50" rx="42" ry="16" transform="rotate(${angle} 50 50)"/>`;

/** Line drawings on a field of 100 by 100, by subject or by the emblem of a goal. */
const EMBLEMS: Readonly<Record<string, string>> = {
  Physics: orbit(0) + orbit(60) + orbit(120) + circle(50, 50, 3),
  Chemistry:
    line('M36 12h28M43 12v27L20 80a7 7 0 0 0 6 10h48a7 7 0 0 0 6-10L57 39V12M31 62h38') +
    circle(46, 76, 3) +
    circle(60, 72, 2),
  Biology: line(
    'M30 8c0 26 40 28 40 42S30 66 30 92M70 8c0 26-40 28-40 42s40 16 40 42M35 20h30M40 50h20M35 80h30',
  ),
  Mathematics: line('M14 86V14l72 72zM30 70V52l18 18z'),
  History: line('M28 12h44M28 88h44M36 12v16l28 44v16M64 12v16L36 72v16'),
  Polity: line('M12 40l38-26 38 26zM23 50v26M41 50v26M59 50v26M77 50v26M14 86h72'),
  Geography: `${circle(50, 50, 38)}<ellipse cx="50" cy="50" rx="16" ry="38"/>${line('M12 50h76M19 30h62M19 70h62')}`,
  Economy: line('M18 86V62M40 86V48M62 86V56M84 86V38M14 40l26-18 20 10 26-20'),
  'Current Affairs': line(
    'M14 18h62v58a10 10 0 0 0 10 10H24a10 10 0 0 1-10-10zM76 36h12v40M27 33h36M27 48h14v13H27zM52 48h11M52 61h11M27 74h36',
  ),
  Reasoning:
    circle(50, 20, 11) + circle(22, 76, 11) + circle(78, 76, 11) + line('M45 30L27 66M55 30l18 36M33 76h34'),
  'Quantitative Aptitude': circle(30, 30, 13) + circle(70, 70, 13) + line('M80 18L20 82'),
  English: line(
    'M18 16h64a8 8 0 0 1 8 8v38a8 8 0 0 1-8 8H50L30 88V70H18a8 8 0 0 1-8-8V24a8 8 0 0 1 8-8zM28 36h44M28 51h28',
  ),
  Medicine: line(
    'M50 86C22 64 10 50 10 34a20 20 0 0 1 40-6 20 20 0 0 1 40 6c0 16-12 30-40 52zM24 50h14l7-14 10 26 7-12h14',
  ),
  Surgery: line('M37 12h26v25h25v26H63v25H37V63H12V37h25z'),
  Programming: line('M32 26L10 50l22 24M68 26l22 24-22 24M58 14L42 86'),
  gear: `<circle cx="50" cy="50" r="37" stroke-width="11" stroke-dasharray="14.5 14.56" stroke-linecap="butt"/>${circle(50, 50, 29)}${circle(50, 50, 10)}`,
  book: line('M50 26c-10-8-24-10-40-8v60c16-2 30 0 40 8 10-8 24-10 40-8V18c-16-2-30 0-40 8zM50 26v60'),
  shield: line('M50 10l34 12v26c0 20-14 34-34 42-20-8-34-22-34-42V22zM35 48l11 12 20-22'),
  medal: circle(50, 36, 25) + line('M35 56L26 90l24-12 24 12-9-34M50 26v20'),
};

/** An emblem in white, its corner at the given place. */
export function drawEmblem(name: string, place: { x: number; y: number; size: number; opacity?: number }) {
  // The size is the side in the caller's units: 52 scales the field by 0.52, which also thins the
  // stroke from 6 to 3.12.
  const { x, y, size, opacity = 1 } = place;
  // A shape's own attributes win over these. The gear relies on that: its ring is about 232.5
  // round, and a dash with its gap takes 29.06, which makes eight teeth.
  const pen = 'fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"';
  // A name without an emblem gives an empty group, so the drawing stays valid and shows only its
  // ground.
  return `<g transform="translate(${x} ${y}) scale(${size / 100})" ${pen} opacity="${opacity}">${EMBLEMS[name] ?? ''}</g>`;
}
