import { scaledSize } from '@kovani/platform/scaledSize';
import { THEME_CONSTANTS as T } from '../../ui-components/KvPrimitives';

/** The look of the cards that stand side by side in the library's rows. */
export const SMALL_CARD = { width: T.MY_LIBRARY_THUMBNAIL_WIDTH, gap: T.SPACING_TINY };
export const SMALL_CARD_TITLE = { fontSize: T.fontSize12, lineHeight: scaledSize(18) };
