import { scaledSize } from '@kovani/platform/scaledSize';
import { circle } from '../../../ui-components/circle';
import { CardSkeleton } from '../../../ui-components/composite/cardParts/CardSkeleton';

/** Rows of a schedule that are still to come. */
export const LoadingSchedule = () =>
  [1, 2, 3, 4].map((row) => <CardSkeleton key={row} isRow picture={BADGE} />);

const BADGE = circle(scaledSize(40));
