import type inCallManager from 'react-native-incall-manager';
import { isScreenKeptOn } from '../device/keepScreenOn';

async function run(change: (manager: typeof inCallManager) => void): Promise<void> {
  const { default: manager } = await import('react-native-incall-manager');
  change(manager);
  // The library sets the window's "keep screen on" flag for each call and clears it afterwards, both only after its methods
  // have returned. It handles requests in order, so wait for one that changes nothing: no route has this name.
  await manager.chooseAudioRoute('');
  manager.setKeepScreenOn(isScreenKeptOn());
}

/** Routes sound as in a video call: to the speaker unless a headset is plugged in, with echo cancellation. */
export const inCallAudio = {
  start: (): Promise<void> => run((manager) => manager.start({ media: 'video' })),
  stop: (): Promise<void> => run((manager) => manager.stop()),
  /** Takes the microphone and the sound route back after a phone call had them. */
  restore: (): Promise<void> =>
    run((manager) => {
      manager.setMicrophoneMute(false);
      manager.start({ media: 'video' });
    }),
};
