/*
 * Draws a row of two equally wide links above the schedule, one to the enrolled courses and one to
 * the watch history. Each entry of the table carries its route and params, which a tap passes on
 * unchanged.
 */
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

/**
 * Shown in this order. The route doubles as the React key, so it must stay unique; the const
 * assertion keeps the routes and icons as literal types.
 */
const LINKS = [
  {
    route: 'EnrolledZelraList',
    label: 'My courses',
    icon: 'courses',
    params: { type: 'continue_watching' },
  },
  { route: 'ZelraWatchHistory', label: 'Watch history', icon: 'time', params: {} },
] as const;

export function ScheduleLinks({ navigation }: ScreenProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      {LINKS.map(({ route, label, icon, params }) => (
        <KvTouchable key={route} onPress={() => openRoute(navigation, route, params)} style={styles.link}>
          <Icon kvIcon name={icon} color="success" />
          <P bold color="primary" text={label} numberOfLines={1} style={styles.label} />
        </KvTouchable>
      ))}
    </KvView>
  );
}

/**
 * The row has no bottom padding because a day heading below brings its own top padding. The label
 * may shrink, so a long one is cut to its single line instead of widening the link.
 */
const sheets = themedSheets((colors) => ({
  row: { flexDirection: 'row', gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL, paddingBottom: 0 },
  link: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.border,
    backgroundColor: colors.cardBg,
  },
  label: { flexShrink: 1 },
}));
