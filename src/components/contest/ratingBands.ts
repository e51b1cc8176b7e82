import { type RatingLevel, reachedLevelIndex } from '@kovani/app/models/contest/contestLevels';

/** Room for ratings above the top level's threshold. */
const HEADROOM = 2000;

/** The chart's range, and the part of it that each level covers, lowest level first. */
export function ratingBands(levels: readonly RatingLevel[], values: readonly number[]) {
  const lowest = Math.min(levels[0]?.threshold_value ?? 0, ...values);
  const highest = Math.max((levels.at(-1)?.threshold_value ?? 0) + HEADROOM, ...values);
  const reached = values.length > 0 ? reachedLevelIndex(values.at(-1) ?? 0, levels) : -1;
  const bands = levels.map((level, index) => ({
    level,
    from: index === 0 ? lowest : level.threshold_value,
    to: levels[index + 1]?.threshold_value ?? highest,
    isCurrent: index === reached,
  }));
  return { lowest, highest, bands };
}

/** Up to four evenly spread indices into `count` points. */
export function tickIndices(count: number): number[] {
  const ticks = Math.min(4, count);
  return Array.from({ length: ticks }, (_, tick) =>
    Math.round((tick * (count - 1)) / Math.max(1, ticks - 1)),
  );
}
