import type { ClassSocketClient } from '@kovani/class-player/socket/ClassSocketClient';
import type { OpenHouseStore } from '@kovani/class-player/store/openHouseState';
import type { Scope } from '@kovani/class-player/utils/Scope';
import type { OpenHouseJanusClient } from '../media/OpenHouseJanusClient';
import type { OpenHouseNavigation } from '../navigation';

/** What the parts of a session share. The scopes end when the user leaves; socket and media exist until then. */
export interface RoomLinks {
  readonly store: OpenHouseStore;
  readonly navigation: OpenHouseNavigation;
  readonly scope: Scope;
  /** For timers that must fire while the app is in the background. */
  readonly backgroundScope: Scope;
  readonly socket: ClassSocketClient | undefined;
  readonly media: OpenHouseJanusClient | undefined;
}
