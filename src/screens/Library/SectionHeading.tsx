/*
 * Draws a heading row with an icon, a title and a "See all" link in the theme's success colour.
 * The row holds no state and leaves the navigation to the parent's onSeeAll.
 */
import { Icon } from '../../ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../ui-components/KvPrimitives';
import { H3, P } from '../../ui-components/texts';

interface Props {
  /** A glyph of the app's own font. */
  readonly icon: string;
  readonly text: string;
  readonly onSeeAll: () => void;
}

/** Stands above a part of the library and leads to the whole of it. */
export function SectionHeading({ icon, text, onSeeAll }: Props) {
  const { success } = useKvTheme().colors;
  // The link's label includes the heading, as in "See all: Downloads", so that a screen reader can
  // tell several such links apart.
  return (
    <KvView style={STYLES.row}>
      <Icon kvIcon name={icon} size="mid_save" color="heading" />
      <H3 text={text} style={STYLES.text} />
      <KvTouchable accessibilityLabel={`See all: ${text}`} onPress={onSeeAll} style={STYLES.link}>
        <P bold text="See all" style={{ color: success }} />
      </KvTouchable>
    </KvView>
  );
}

/**
 * The text fills the free width and so pushes the link to the far edge. The link is at least 48
 * high, which makes it easier to hit than its small text would be.
 */
const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingLeft: T.SPACING_SMALL,
    paddingTop: T.SPACING_TINY,
  },
  text: { flex: 1 },
  link: { minHeight: 48, justifyContent: 'center', paddingHorizontal: T.SPACING_SMALL },
} as const;
