import { openAppSettings } from '@kovani/platform/device/appSettings';
import { checkMicPermission, requestMicPermission } from '@kovani/platform/device/micPermission';
import { openHouseDialogs } from '../dialogs/openHouseDialogs';
import type { OpenHouseNavigation } from '../navigation';

export const AudioPermission = {
  /** The system's prompt comes without an explanation once in each run of the app. */
  hasAskedForPermissionsOnce: false,

  /** Resolves with whether the microphone may be used. */
  async checkAndRequestForAudioPermission(navigation: OpenHouseNavigation): Promise<boolean> {
    const state = await checkMicPermission();
    if (state === 'GRANTED') return true;
    if (state === 'DENIED' && !AudioPermission.hasAskedForPermissionsOnce) {
      AudioPermission.hasAskedForPermissionsOnce = true;
      return requestMicPermission();
    }
    const isBlocked = state !== 'DENIED';
    const exit = await new Promise((resolve) =>
      openHouseDialogs.showAudioAccessDialog(navigation, resolve, isBlocked),
    );
    // The permission may have been given in the settings while the dialog was open.
    if ((await checkMicPermission()) === 'GRANTED') return true;
    if (exit !== 'PRIMARY') return false;
    if (!isBlocked) return requestMicPermission();
    openAppSettings();
    return false;
  },
};
