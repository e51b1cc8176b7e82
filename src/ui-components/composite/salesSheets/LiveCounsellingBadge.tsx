/*
 * Draws a small "Live counselling" label with a headphones icon, coloured by the current theme.
 */
import { Icon } from '../../icons/Icon';
import { KvText, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';

export function LiveCounsellingBadge() {
  const { colors } = useKvTheme();
  return (
    <KvView style={[STYLES.badge, { backgroundColor: colors.nudge }]}>
      <Icon name="headphones" size="mid" color="white_pure" />
      <KvText style={[STYLES.text, { color: colors.whitePure }]}>Live counselling</KvText>
    </KvView>
  );
}

/**
 * Holds only what doesn't depend on the theme; the colours are added on render. `flex-start` keeps
 * the badge as wide as its content instead of stretching it across a column.
 */
const STYLES = {
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS,
  },
  text: { fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.fontSize10 },
} as const;
