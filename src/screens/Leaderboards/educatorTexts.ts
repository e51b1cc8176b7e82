import type { RankedEducator } from '@kovani/app/store/slices/topology';
import { formatUtils } from '@kovani/app/utils/formatUtils';

const { nFormatter } = formatUtils;

export function minutesText({ watchTime }: RankedEducator): string {
  const minutes = Math.round(watchTime / 60);
  return `${nFormatter(minutes, 1)} ${minutes < 2 ? 'min' : 'mins'}`;
}

export const figureText = ({ figure, figureName }: RankedEducator) =>
  figure === undefined ? '' : `${nFormatter(Math.round(figure))} ${figureName}`;

export const subjectChipText = (name: string) => (name.length > 16 ? `${name.slice(0, 14)}..` : name);
