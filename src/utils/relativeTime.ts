const DAYS_PER_MONTH = 146_097 / 4800;

type TimeUnit = 'second' | 'minute' | 'hour' | 'day' | 'month' | 'year';

/** Rounds a time span in milliseconds to its natural unit: 80 seconds becomes 1 minute. */
export function roundedDistance(distance: number): { readonly count: number; readonly unit: TimeUnit } {
  const seconds = Math.abs(distance) / 1000;
  const days = seconds / 86_400;
  const steps = [
    ['second', seconds, 45],
    ['minute', seconds / 60, 45],
    ['hour', seconds / 3600, 22],
    ['day', days, 26],
    ['month', days / DAYS_PER_MONTH, 11],
  ] as const;
  for (const [unit, exact, limit] of steps) {
    const count = Math.round(exact);
    if (count < limit) return { count: Math.max(1, count), unit };
  }
  return { count: Math.max(1, Math.round(days / DAYS_PER_MONTH / 12)), unit: 'year' };
}
