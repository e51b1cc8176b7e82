import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** The size of the cards in the library's horizontal rows. */
export const SMALL_CARD = { width: T.MY_LIBRARY_THUMBNAIL_WIDTH, gap: T.SPACING_TINY };
export const SMALL_CARD_TITLE = { fontSize: T.fontSize12, lineHeight: scaledSize(18) };
