/** Whole shares that add up to 100: the largest remainders are rounded up. */
export function toPercentages(counts: readonly number[]): readonly number[] {
  const total = counts.reduce((sum, count) => sum + count, 0);
  if (total === 0) return counts.map(() => 0);
  const shares = counts.map((count) => ({
    whole: Math.floor((count * 100) / total),
    rest: (count * 100) % total,
  }));
  const missing = shares.reduce((left, { whole }) => left - whole, 100);
  const roundedUp = [...shares].sort((one, other) => other.rest - one.rest).slice(0, missing);
  return shares.map((share) => share.whole + Number(roundedUp.includes(share)));
}
