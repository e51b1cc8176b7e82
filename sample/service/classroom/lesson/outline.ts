/** The sample's one lesson: ten minutes on mitosis. Times are in seconds from its start. */

export const LESSON_SECONDS = 600;

export const SLIDES = [
  { name: 'title', at: 0 },
  { name: 'cycle', at: 15 },
  { name: 'chromosome', at: 80 },
  { name: 'prophase', at: 130 },
  { name: 'metaphase', at: 175 },
  { name: 'anaphase', at: 215 },
  { name: 'telophase', at: 255 },
  { name: 'handout', at: 300 },
  { name: 'board', at: 335 },
  { name: 'question', at: 410 },
  { name: 'comparison', at: 485 },
  { name: 'summary', at: 550 },
] as const;

export type SlideName = (typeof SLIDES)[number]['name'];

/** A longer class repeats the lesson on fresh slides; `round` counts the repeats. */
export const slideUid = (index: number, round = 0) => `SLIDE-${round}-${index}`;

export const HANDOUT = { uid: 'HDT0000001', at: 300 } as const;

export const POLL = {
  id: 1,
  pollId: 'POLL0000001',
  at: 420,
  seconds: 30,
  question: 'An onion root-tip cell has 16 chromosomes. How many does it hold during anaphase of mitosis?',
  choices: ['8', '16', '32', '64'],
  labels: ['A', 'B', 'C', 'D'],
  /** How many learners take each choice. */
  counts: [14, 71, 118, 9],
  /** Counted from 1. */
  answer: 3,
} as const;
