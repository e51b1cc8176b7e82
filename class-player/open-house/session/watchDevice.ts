import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics } from '@kovani/class-player/analytics/names/openHouseNames';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { type AppStateName, onAppStateChange } from '@kovani/platform/device/appState';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import type { RoomLinks } from './roomLinks';

const NO_INTERNET_MS = 5000;

/** Calls `onGone` once the network has been away for five seconds. */
export function watchNetwork(room: RoomLinks, onGone: () => void): void {
  let stopTimer: Stop | undefined;
  room.scope.add(
    onConnectivityChange((isConnected) => {
      stopTimer?.();
      if (isConnected) room.socket?.connect();
      else stopTimer = room.scope.after(NO_INTERNET_MS, onGone);
    }),
  );
}

export function reportAppState({ scope }: RoomLinks): void {
  let appState: AppStateName = 'active';
  scope.add(
    onAppStateChange((state) => {
      if (state !== appState)
        EventSender.sendData(OpenHouseMetrics[state === 'active' ? 'APP_ACTIVE' : 'APP_INACTIVE']);
      appState = state;
    }),
  );
}
