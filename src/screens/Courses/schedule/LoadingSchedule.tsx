/*
 * Fills the space of a schedule that is still loading with four skeleton cards, each with a round
 * badge.
 */
import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** Placeholder rows for a loading schedule. */
export const LoadingSchedule = () =>
  [1, 2, 3, 4].map((row) => <CardSkeleton key={row} isRow picture={BADGE} />);

const BADGE = circle(scaledSize(40));
