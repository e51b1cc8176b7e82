import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { LoadingSchedule } from './schedule/LoadingSchedule';

/** The failure view of a course that failed to load. */
export const COURSE_FAILURE = { heading: 'This course did not load' };

/** The course page's loading placeholder. */
export function LoadingCourse() {
  const { colors } = useKvTheme();
  const shimmerPosition = useShimmerPosition();
  return (
    <ScreenWrapper style={{ backgroundColor: colors.bg }}>
      <KvView aria-hidden style={STYLES.header}>
        {LINES.map((line) => (
          <Shimmer key={line.width} shimmerPosition={shimmerPosition} style={[STYLES.line, line]} />
        ))}
      </KvView>
      <LoadingSchedule />
    </ScreenWrapper>
  );
}

const LINES = [
  { width: scaledSize(90), height: scaledSize(16) },
  { width: scaledSize(280), height: scaledSize(22) },
  { width: scaledSize(180), height: scaledSize(14) },
  { width: scaledSize(300), height: scaledSize(14) },
];

const STYLES = {
  header: { gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  line: { borderRadius: T.BORDER_RADIUS },
} as const;
