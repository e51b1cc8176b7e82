import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** Rows of a schedule that are still to come. */
export const LoadingSchedule = () =>
  [1, 2, 3, 4].map((row) => <CardSkeleton key={row} isRow picture={BADGE} />);

const BADGE = circle(scaledSize(40));
