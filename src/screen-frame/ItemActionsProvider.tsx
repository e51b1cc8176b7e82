import { useOptionalStore } from '@kovani/app/store/hooks';
import { ScreenKey } from '@kovani/app/store/ScreenKey';
import { startDownload } from '@kovani/app/store/slices/downloads';
import { isGuest } from '@kovani/app/store/slices/user/learner';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { withScreenKey } from '@kovani/app/store/storeHelpers';
import {
  type ItemActions,
  ItemActionsContext,
} from '@kovani/app/ui-components/composite/cards/withItemActions';
import { type ReactNode, useContext, useMemo } from 'react';

interface Props {
  /** Called instead of saving for a guest. */
  readonly offerLogin: () => void;
  readonly children: ReactNode;
}

/** Makes the buttons of a screen's cards save and download. */
export function ItemActionsProvider({ offerLogin, children }: Props) {
  const store = useOptionalStore();
  const screenKey = useContext(ScreenKey);
  const actions = useMemo(
    (): ItemActions | undefined =>
      store && {
        onBookmarkPress(item, storyType) {
          if (isGuest(store.getState().user)) offerLogin();
          else store.dispatch(withScreenKey(toggleBookmarkItem(item, storyType), screenKey));
        },
        onDownloadPress: startDownload,
      },
    [store, offerLogin, screenKey],
  );
  return <ItemActionsContext value={actions}>{children}</ItemActionsContext>;
}
