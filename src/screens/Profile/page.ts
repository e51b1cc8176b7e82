import type { ClickName } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import type { LoadName } from '@kovani/app/analytics/loadNames';
import type { EventProperties } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Dispatch } from '@kovani/app/store/requestAction';
import type { RootState } from '@kovani/app/store/store';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useDispatch, useSelector } from 'react-redux';

/** What a screen shares with its tabs. It never changes, so they can be memoised. */
export interface ProfilePage {
  readonly navigation: Navigation;
  readonly username: string;
  readonly handleEvent: EventRedirection;
  /** Reports an interaction together with the current goal. */
  readonly report: (uiKey: string, properties: EventProperties) => void;
  readonly reload: () => void;
}

export const useRootSelector = useSelector.withTypes<RootState>();
export const useRootDispatch = () => useDispatch<Dispatch>();

/** Starts timing the wait between a press and its result. */
export const timePress = (click: ClickName, interactionType: LoadName, screenName = 'Profile') =>
  interactionTimer.trackActionEvent(click, { screenName, interactionType });

export function openAvatar({ navigation }: ProfilePage, avatar: string) {
  if (avatar) navigationHelper.goToImageScreen(navigation, avatar, true);
}
