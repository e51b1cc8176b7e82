import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import type { MenuChoice } from '../../controls/OverflowMenu';

/** What the owner of a card does for the choices of its menu. */
export interface CardMenuHandlers<Item> {
  readonly onRemove?: (item: Item) => void;
  readonly onAddToList?: (item: Item) => void;
  readonly onManageDownload?: (item: Item) => void;
  readonly onShare?: (item: Item) => void;
  readonly onDeleteDownload?: (item: Item) => void;
  readonly onRetryDownload?: (item: Item) => void;
  readonly onRemoveFromList?: (item: Item) => void;
  /** "Remove from Library" */
  readonly onMenuItemPress?: (item: Item) => void;
}

const HANDLERS: Readonly<Partial<Record<string, keyof CardMenuHandlers<unknown>>>> = {
  [T.REMOVE]: 'onRemove',
  [T.ADD_TO_LIST]: 'onAddToList',
  [T.MANAGE_DOWNLOAD]: 'onManageDownload',
  [T.SHARE]: 'onShare',
  [T.DELETE_DOWNLOAD]: 'onDeleteDownload',
  [T.RETRY_DOWNLOAD]: 'onRetryDownload',
  [T.REMOVE_FROM_LIST]: 'onRemoveFromList',
  [T.REMOVE_FROM_LIBRARY]: 'onMenuItemPress',
};

/** The menu's choices are texts of `THEME_CONSTANTS`; one that the owner doesn't handle does nothing. */
export function answerMenu<Item>(owner: CardMenuHandlers<Item>, { name }: MenuChoice, item: Item): void {
  const handler = HANDLERS[name];
  if (handler) owner[handler]?.(item);
}
