/*
 * Checks which variant `fittingVariant` picks for frames of various sizes, comparing bitrates,
 * since two heights occur twice.
 */
import { expect, it } from 'vitest';
import { fittingVariant } from './fittingVariant';

const variant = (height: number, bitrate = height * 2000) => ({
  width: Math.round((height * 16) / 9),
  height,
  bitrate,
});
/**
 * Unsorted, with a poorer twin of 480 and of 240.
 */
const VARIANTS = [variant(480), variant(480, 500_000), variant(360), variant(240, 300_000), variant(240)];

it.each<[string, number, number, 'contain' | 'cover', number | undefined]>([
  ['beside the slides', 220, 124, 'contain', 240],
  ['in a tall frame, which it doesn’t fill', 220, 700, 'contain', 240],
  ['in a round frame, which it overfills', 200, 200, 'cover', 360],
  ['across the class', 520, 292, 'contain', 480],
  ['larger than any variant', 1920, 1080, 'contain', 480],
  ['not laid out yet', 0, 0, 'contain', undefined],
])('picks the quality of a picture %s', (_, width, height, resizeMode, expected) => {
  // 240 expects 480000, so the twin of 300000 fails; `&&` lets undefined through.
  expect(fittingVariant(VARIANTS, { width, height }, resizeMode)?.bitrate).toBe(expected && expected * 2000);
});
