/*
 * Renders a heading row from an optional icon, a title, an optional count and an optional link,
 * all taken from props.
 */
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Icon } from '../icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { H3, P } from '../primitives/texts';

interface Props {
  /** Glyph name in the app's icon font. */
  readonly icon?: KvGlyph;
  readonly text: string;
  /** Total number of items. */
  readonly count?: number;
  /**
   * Its presence decides whether the link appears at all. The count works differently: 0 is shown,
   * and just `undefined` hides it.
   */
  readonly onSeeAll?: () => void;
}

/** Section title with a "see all" link. */
export function SectionHeading({ icon, text, count, onSeeAll }: Props) {
  const { success } = useKvTheme().colors;
  return (
    <KvView style={STYLES.row}>
      {icon && <Icon kvIcon name={icon} size="mid_save" color="heading" />}
      <KvView style={STYLES.texts}>
        <H3 isTitle text={text} numberOfLines={2} style={STYLES.name} />
        {count !== undefined && <P text={count} />}
      </KvView>
      {onSeeAll && (
        <KvTouchable accessibilityLabel={`See all: ${text}`} onPress={onSeeAll} style={STYLES.link}>
          <P bold text="See all" style={{ color: success }} />
        </KvTouchable>
      )}
    </KvView>
  );
}

/**
 * `name` may shrink, so a long title wraps within its two lines instead of pushing the count out.
 * The row has no right padding because `link` brings its own.
 */
const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.SPACING_XXLARGE,
    paddingLeft: T.SPACING_SMALL,
  },
  texts: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  name: { flexShrink: 1 },
  link: { minHeight: 48, justifyContent: 'center', paddingHorizontal: T.SPACING_SMALL },
} as const;
