/*
 * Draws a chapter's heading: a large number beside the chapter's name, with a play icon and the
 * total duration underneath. It holds no state, and its colours come from the current theme.
 */
import type { RecordedChapter } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursFromSecondsShortSuffix } from '@kovani/app/utils/durations';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  /** Counted from 1. */
  readonly number: number;
  /**
   * Its total_time is in seconds, as the duration formatter expects.
   */
  readonly chapter: RecordedChapter;
}

/**
 * A total_time of 0 leaves the icon without a text. The explicit comparison matters: it yields
 * false, which renders nothing, whereas a bare 0 would be rendered as a stray number outside a
 * text element.
 */
export function ChapterTitle({ number, chapter: { name, total_time } }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.title}>
      <KvText style={styles.number}>{number}</KvText>
      <KvView style={styles.texts}>
        <H2 text={name} />
        <KvView style={styles.duration}>
          <Icon kvIcon name="play-circle" size="mid" color={styles.light.color} />
          {total_time > 0 && <Span text={getHoursFromSecondsShortSuffix(total_time)} style={styles.light} />}
        </KvView>
      </KvView>
    </KvView>
  );
}

/**
 * The icon takes its colour from the light style, so changing that style recolours the icon and
 * the duration together.
 */
const sheets = themedSheets((colors) => ({
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
  },
  number: {
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: scaledSize(48),
    lineHeight: scaledSize(56),
    color: colors.iconInactive,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  duration: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  light: { color: colors.iconInactive },
}));
