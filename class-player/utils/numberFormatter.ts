/** Shortens a count: 1,250 reads "1.2K". It never rounds up. */
export function numberFormatter(count: number): string {
  if (count < 1000) return String(count);
  const [unit, letter] = count < 1e6 ? [1000, 'K'] : [1e6, 'M'];
  return `${Math.floor((count * 10) / unit) / 10}${letter}`;
}
