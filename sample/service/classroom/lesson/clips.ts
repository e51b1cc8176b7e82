/*
 * Holds the doubt exercises as data and turns one into a timed script of pen strokes: the steps go
 * down the page in blue, then the answer follows in red inside a ring. The printed question card
 * ends at y 480, so the writing starts below it.
 */
import { Educator, INK, type ScriptEntry } from './Educator';
import { ring } from './handwriting';

/** Doubt clips are recorded upright. */
export const CLIP_PAGE = [900, 1600] as const;

/** An exercise on the lesson. Each solution takes a minute. */
export const CLIPS = [
  {
    uid: 'clip-divisions',
    title: 'Divisions needed for 128 cells',
    question: ['How many generations of mitosis', 'turn a single cell into', '128 cells?'],
    steps: ['each time: x 2', '2, 4, 8, 16,', '32, 64, 128'],
    answer: '7 times',
  },
  {
    uid: 'clip-dna',
    title: 'DNA content in G₂',
    question: ['A cell holds 6 pg of DNA in G₁.', 'How much does it hold', 'at the end of G₂?'],
    steps: ['G1: 2C = 6 pg', 'S: DNA doubles', 'G2: 4C = 2 x 6'],
    answer: '12 pg',
  },
  {
    uid: 'clip-chromatids',
    title: 'Chromatids at metaphase in a maize root tip, and how to count them',
    question: ['Maize has 2n = 20. How many', 'chromatids does a root-tip cell', 'show at metaphase?'],
    steps: ['20 chromosomes', '2 chromatids each', '20 x 2'],
    answer: '40',
  },
] as const;

export type Clip = (typeof CLIPS)[number];

export function solveClip({ steps, answer }: Clip): readonly ScriptEntry[] {
  const she = new Educator(CLIP_PAGE).show(0).pen(INK.blue);
  // Three steps start at 1, 14 and 27 on baselines 620, 760 and 900. A fourth would start at 40 on
  // 1040, crowding the answer at 1090.
  for (const [row, step] of steps.entries()) she.at(1 + row * 13).write(step, [80, 620 + row * 140], 58);
  // Estimates 40 units a character: "7 times" gives 140, so the ring is centred on x 290 with a
  // half-width of 195.
  const halfWidth = answer.length * 20;
  she.at(44).pen(INK.red).write(answer, [150, 1090], 70);
  return she.draw(ring([150 + halfWidth, 1060], halfWidth + 55, 85)).entries;
}
