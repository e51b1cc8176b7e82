import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** The background of the pill and its menu, the same in both themes. */
export const PILL_COLOR = '#3C4852';
export const PILL_WIDTH = scaledSize(140);
export const PILL_BOTTOM = scaledSize(50);
/** The bottom padding that a page needs so that the pill covers nothing. */
export const PILL_ROOM = PILL_BOTTOM + T.BUTTON_HEIGHT_DEFAULT;

interface Props {
  readonly icon: KvGlyph;
  readonly label: string;
  readonly onPress: () => void;
}

/** A floating button that opens a long page's table of contents. */
export function FloatingPill({ icon, label, onPress }: Props) {
  return (
    <KvView pointerEvents="box-none" style={STYLES.place}>
      <KvTouchable onPress={onPress} style={STYLES.pill}>
        <Icon kvIcon name={icon} size="mid" color="white_pure" />
        <P bold color="white_pure" text={label} />
      </KvTouchable>
    </KvView>
  );
}

const STYLES = {
  place: { position: 'absolute', right: 0, bottom: PILL_BOTTOM, left: 0, alignItems: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    minWidth: PILL_WIDTH,
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: PILL_COLOR,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.3)',
  },
} as const;
