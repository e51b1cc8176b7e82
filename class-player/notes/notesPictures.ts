import { box, circle, type Drawing } from '@kovani/class-player/kit/Illustration';

export const NOTEBOOK: Drawing = [
  { d: box(19, 3, 32, 42), fill: 'BG_MAIN', stroke: 'BORDER_SECONDARY' },
  { d: 'M16 12h6M16 24h6M16 36h6', stroke: 'TEXT_TERTIARY' },
  { d: 'M32 21h13M32 29h13M32 37h8', stroke: 'BORDER_SECONDARY' },
  { d: `${circle(27, 21, 1.8)}${circle(27, 37, 1.8)}`, fill: 'BOOKMARK' },
  { d: `${circle(27, 29, 1.8)}M38 2h8v13l-4-3-4 3z`, fill: 'IMPORTANT' },
];
