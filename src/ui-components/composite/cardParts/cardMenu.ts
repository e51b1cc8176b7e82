/*
 * Connects the labels of a card's overflow menu with the callbacks that the card was given. The
 * same table first filters the labels to offer and later finds the callback for the chosen one, so
 * both steps agree on what a label means.
 */
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import type { MenuChoice } from '../../controls/OverflowMenu';

/** Callbacks for the items of a card's menu. */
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

/**
 * A new menu item needs an entry here; without one its label is never offered and choosing it does
 * nothing.
 */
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

/** The labels, from `THEME_CONSTANTS`, for which the card has a handler. */
export const offeredChoices = <Item>(handlers: CardMenuHandlers<Item>, labels: readonly string[] = []) =>
  labels.filter((label) => {
    const handler = HANDLERS[label];
    // Drops labels that are missing from the table as well as those whose callback the card didn't
    // pass; the rest keep their order.
    return handler && handlers[handler];
  });

export function handleMenuChoice<Item>(
  handlers: CardMenuHandlers<Item>,
  { name }: MenuChoice,
  item: Item,
): void {
  const handler = HANDLERS[name];
  // A choice without a callback is ignored silently.
  if (handler) handlers[handler]?.(item);
}
