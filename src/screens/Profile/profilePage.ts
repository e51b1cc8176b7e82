import type { ClickName } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import type { LoadName } from '@kovani/app/analytics/loadNames';
import type { EventProperties } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';

/** What a screen shares with its tabs. It never changes, so they can be memoised. */
export interface ProfilePage {
  readonly navigation: Navigation;
  readonly username: string;
  readonly handleEvent: EventRedirection;
  /** Reports an interaction together with the current goal. */
  readonly report: (uiKey: string, properties: EventProperties) => void;
  readonly reload: () => void;
}

/** Starts timing the wait between a press and its result. */
export const timePress = (click: ClickName, interactionType: LoadName, screenName = 'Profile') =>
  interactionTimer.trackActionEvent(click, { screenName, interactionType });

export function openAvatar({ navigation }: ProfilePage, avatar: string) {
  if (avatar) navigationHelper.goToImageScreen(navigation, avatar, { enablePinchToZoom: true });
}
