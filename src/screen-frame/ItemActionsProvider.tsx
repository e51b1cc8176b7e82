import { useOptionalStore } from '@kovani/app/store/hooks';
import { startDownload } from '@kovani/app/store/slices/downloads';
import { isGuest } from '@kovani/app/store/slices/user/learner';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import {
  type ItemActions,
  ItemActionsContext,
} from '@kovani/app/ui-components/composite/cards/withItemActions';
import { type ReactNode, useMemo } from 'react';

interface Props {
  /** Called instead of saving for a guest. */
  readonly offerLogin: () => void;
  readonly children: ReactNode;
}

/** Makes the buttons of a screen's cards save and download. */
export function ItemActionsProvider({ offerLogin, children }: Props) {
  const store = useOptionalStore();
  const actions = useMemo(
    (): ItemActions | undefined =>
      store && {
        onBookmarkPress(item, storyType) {
          if (isGuest(store.getState().user)) offerLogin();
          else store.dispatch(toggleBookmarkItem(item, storyType));
        },
        onDownloadPress: startDownload,
      },
    [store, offerLogin],
  );
  return <ItemActionsContext value={actions}>{children}</ItemActionsContext>;
}
