const load = async () => (await import('react-native-incall-manager')).default;

/** Routes sound as in a video call: to the speaker unless a headset is plugged in, with echo cancellation. */
export const inCallAudio = {
  start: (): Promise<void> => load().then((manager) => manager.start({ media: 'video' })),
  stop: (): Promise<void> => load().then((manager) => manager.stop()),
  /** Takes the microphone and the sound route back after a phone call had them. */
  restore: (): Promise<void> =>
    load().then((manager) => {
      manager.setMicrophoneMute(false);
      manager.start({ media: 'video' });
    }),
};
