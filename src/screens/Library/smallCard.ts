import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** The look of the cards that stand side by side in the library's rows. */
export const SMALL_CARD = { width: T.MY_LIBRARY_THUMBNAIL_WIDTH, gap: T.SPACING_TINY };
export const SMALL_CARD_TITLE = { fontSize: T.fontSize12, lineHeight: scaledSize(18) };
