/*
 * Formats a ranked educator's minutes and figure, and shortens subject names.
 */
import type { RankedEducator } from '@kovani/app/store/slices/topology';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { shorten } from '@kovani/platform/text/characters';

const { nFormatter } = formatUtils;

export function minutesText({ watchTime }: RankedEducator): string {
  // 90 rounds to 2 and reads `mins`; 60 gives 1 and reads `min`.
  const minutes = Math.round(watchTime / 60);
  return `${nFormatter(minutes, 1)} ${minutes < 2 ? 'min' : 'mins'}`;
}

/**
 * Only undefined gives an empty text; 0 is shown.
 */
export const figureText = ({ figure, figureName }: RankedEducator) =>
  figure === undefined ? '' : `${nFormatter(Math.round(figure))} ${figureName}`;

export const subjectChipText = (name: string) => shorten(name, 16, 14, '..');
