import { circle, type Drawing } from '@kovani/class-player/kit/Illustration';

export const POLL_COLORS = { RIGHT: '#08BD80', WRONG: '#CE3A60', SUMMARY: '#2B3640' } as const;

const DISC = circle(36, 24, 22);

const CLOCK: Drawing = [{ d: `${DISC}M36 11v13l9 6`, stroke: 'RED' }];

export const POLL_DRAWINGS = {
  correct: [
    { d: DISC, stroke: 'GREEN' },
    { d: 'M25 25l8 8 15-16', stroke: 'GREEN' },
  ],
  inCorrect: [{ d: `${DISC}M28 16l16 16M44 16 28 32`, stroke: 'RED' }],
  timesUp: CLOCK,
  tooLate: CLOCK,
  yay: [
    { d: 'M25 6h22v14a11 11 0 0 1-22 0zM33 30h6v8h7v5H26v-5h7z', fill: 'IMPORTANT' },
    { d: 'M25 10h-7q0 11 8 12M47 10h7q0 11-8 12', stroke: 'IMPORTANT' },
  ],
} as const satisfies Record<string, Drawing>;

/** One decimal, with halves rounded up. */
export const toTenths = (seconds: number): number => Math.round(seconds * 10) / 10;

export const formatTimeTaken = (seconds: number): string => `${toTenths(seconds).toFixed(1)}s`;
