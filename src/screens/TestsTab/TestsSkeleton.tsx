import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { TouchpointImageCard } from './TouchpointCard';
import { TestsPlaceholder } from './tabParts';

/** The tests tab's loading placeholder. */
export const TestsSkeleton = () => (
  <>
    <KvView style={TOUCHPOINTS}>
      <TouchpointImageCard dummy />
      <TouchpointImageCard dummy />
    </KvView>
    <TestsPlaceholder isInRow />
  </>
);

const TOUCHPOINTS = {
  flexDirection: 'row',
  justifyContent: 'space-between',
  padding: T.SPACING_SMALL,
} as const;
