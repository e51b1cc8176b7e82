/*
 * Draws one day of a practice streak at a fixed small size, in one of two forms that take up equal
 * space, so a row of days stays aligned.
 */
import { dayPercent, type PracticeDay } from '@kovani/app/models/practice/streaks';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';

const SIZE = T.ICON_SIZE_SMALL;

/** A tick for a day whose goal was met, else a ring with its progress. */
export function DayMarker({ day }: { readonly day: PracticeDay | undefined }) {
  const { colors } = useKvTheme();
  // A missing day gets the same ring as an unfinished one, filled to 0%.
  if (!day?.is_completed) {
    return (
      <ProgressRing size={SIZE} fillPercentage={day ? dayPercent(day) : 0} fillColor={colors.orangeVariant} />
    );
  }
  return (
    <KvView role="img" aria-label="Goal met" style={[DISC, { backgroundColor: colors.orangeVariant }]}>
      <Icon kvIcon name="check" size="mid" color={colors.onAccent} />
    </KvView>
  );
}

/**
 * Declared after the component, which is fine because it is read when rendering, after the module
 * has loaded. A radius of half the size makes the square a circle.
 */
const DISC = {
  width: SIZE,
  height: SIZE,
  borderRadius: SIZE / 2,
  alignItems: 'center',
  justifyContent: 'center',
} as const;
