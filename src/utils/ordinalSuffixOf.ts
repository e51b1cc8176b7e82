/** The number with its English ordinal suffix: 1st, 12th, 23rd. */
export function ordinalSuffixOf(number: number): string {
  return `${number}${suffix(Math.abs(number) % 100)}`;
}

function suffix(lastTwoDigits: number): string {
  if (lastTwoDigits >= 11 && lastTwoDigits <= 13) return 'th';
  return { 1: 'st', 2: 'nd', 3: 'rd' }[lastTwoDigits % 10] ?? 'th';
}
