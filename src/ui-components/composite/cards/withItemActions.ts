import { useDownloaded } from '@kovani/app/store/hooks';
import type { Downloadable } from '@kovani/app/store/slices/downloads';
import { type ComponentType, createContext, createElement, useContext } from 'react';

interface Saveable {
  readonly uid?: string | null;
  readonly isSaved: boolean;
}

/** What the "Save" and "Download" buttons of cards do. */
export interface ItemActions {
  readonly onBookmarkPress: (item: Saveable, storyType: number) => void;
  readonly onDownloadPress: (item: Downloadable) => void;
}

/** `BaseScreen` provides them to the cards of every screen. */
export const ItemActionsContext = createContext<ItemActions | undefined>(undefined);

/**
 * Like `withMarked`, for a card of a course, lesson or list: its buttons work by themselves. A screen only passes
 * `onBookmarkPress` or `onDownloadPress` if it does something else.
 */
export function withItemActions<Props extends object, Name extends keyof Props & string>(
  name: Name,
  card: ComponentType<Props>,
): ComponentType<Props> {
  return function Card(props: Props) {
    const actions = useContext(ItemActionsContext);
    const own: Partial<ItemActions> = props;
    return createElement(card, {
      ...props,
      onBookmarkPress: own.onBookmarkPress ?? actions?.onBookmarkPress,
      onDownloadPress: own.onDownloadPress ?? actions?.onDownloadPress,
      [name]: useDownloaded(props[name] as object),
    });
  };
}
