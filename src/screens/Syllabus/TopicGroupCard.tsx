/*
 * Draws one subject as a pressable card with a colour strip, its name and its course numbers.
 * Subscribers get `CourseCounts`, with the total as the fallback text; others get a pill for
 * upcoming courses and the total. The card keeps no state and hands the whole group back on a
 * press.
 */
import type { TopicGroup } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { CourseCounts, FACTS } from './CourseCounts';

interface Props {
  readonly group: TopicGroup;
  readonly isSubscribed: boolean;
  readonly onPress: (group: TopicGroup) => void;
  readonly eventRedirection: EventRedirection;
}

export function TopicGroupCard({ group, isSubscribed, onPress, eventRedirection }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // The pill tests `upcoming > 0` because a bare 0 before `&&` would itself be rendered, and
  // outside a text element.
  const { total_count: count, enrolled_count: enrolled, upcoming_count: upcoming } = group;
  // Undefined means the count isn't known, and then no total is shown. A count of 0 is a known
  // number and still becomes a text.
  const total = count === undefined ? undefined : formatUtils.pluralize(count, 'course');
  return (
    <KvTouchable
      uiKey="topic_group_card"
      eventData={group.dataKey}
      eventRedirection={eventRedirection}
      onPress={() => onPress(group)}
      style={styles.card}
    >
      <KvView style={[styles.strip, { backgroundColor: group.color || theme.colors.success }]} />
      <KvView style={styles.texts}>
        <H2 text={group.name} />
        {isSubscribed ? (
          <CourseCounts enrolled={enrolled} upcoming={upcoming} otherwise={total} />
        ) : (
          <KvView style={FACTS}>
            {upcoming > 0 && (
              <KvView style={styles.pill}>
                <Span bold text={`${upcoming} upcoming`} style={styles.pillText} />
              </KvView>
            )}
            {total !== undefined && <Span text={total} />}
          </KvView>
        )}
      </KvView>
      <Icon kvIcon name="chevron2_right" color="inactive" />
    </KvTouchable>
  );
}

/**
 * `overflow: 'hidden'` clips the square-cornered strip to the card's rounded corners. `minHeight`
 * rather than a fixed height lets a long name make the card taller.
 */
const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.SPACING_XXXXLARGE,
    paddingRight: T.SPACING_SMALL,
    overflow: 'hidden',
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  strip: { alignSelf: 'stretch', width: T.SPACING_TINY },
  texts: { flex: 1, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  pill: {
    marginRight: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.orangeVariant,
  },
  pillText: { color: colors.onAccent },
}));
