import type { Phone } from './Phone';

/** Below react-native-incall-manager. Its methods return at once, and do their work later, in order. */
export function createInCallManager(phone: Phone) {
  let isActive = false;
  /** The library switches the window's flag with each call, whoever else needs it. */
  const setKeepScreenOn = (isOn: boolean) => void setTimeout(() => phone.keepScreenOn(isOn));
  return {
    start() {
      setTimeout(() => {
        if (isActive) return;
        isActive = true;
        setKeepScreenOn(true);
        phone.emit('WiredHeadset', { isPlugged: false, hasMic: false, deviceName: '' });
      });
    },
    stop() {
      setTimeout(() => {
        if (!isActive) return;
        isActive = false;
        setKeepScreenOn(false);
      });
    },
    /** Ignores the name of an unknown route. */
    chooseAudioRoute: (_route: string) =>
      new Promise<object>((resolve) => {
        const status = {
          availableAudioDeviceList: '["SPEAKER_PHONE"]',
          selectedAudioDevice: 'SPEAKER_PHONE',
        };
        setTimeout(() => resolve(status));
      }),
    setKeepScreenOn,
    setMicrophoneMute() {},
    /** Not a part of the library: whether sound is routed as in a call. */
    isActive: () => isActive,
  };
}
