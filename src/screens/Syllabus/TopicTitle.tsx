/*
 * Draws a topic's heading in the syllabus list: a small coloured bar beside the name.
 */
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly text: string;
  /**
   * An empty string falls back to the theme's success colour.
   */
  readonly color: string;
}

/** A topic's name with its colour marker. */
export function TopicTitle({ text, color }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={STYLES.title}>
      <KvView style={[STYLES.bar, { backgroundColor: color || colors.success }]} />
      <H2 text={text} style={STYLES.text} />
    </KvView>
  );
}

/**
 * `paddingTop` overrides `padding` at the top, which sets a title further from the topic before
 * it. `flex: 1` makes long names wrap beside the bar.
 */
const STYLES = {
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    paddingTop: T.SPACING_MEDIUM,
  },
  bar: { width: T.SPACING_MINIMUM, height: T.SPACING_XMID, borderRadius: T.BORDER_RADIUS_MINIMUM },
  text: { flex: 1 },
} as const;
