/** A browser routes a call's sound by itself. */
export const inCallAudio = {
  start: (): Promise<void> => Promise.resolve(),
  stop: (): Promise<void> => Promise.resolve(),
  restore: (): Promise<void> => Promise.resolve(),
};
