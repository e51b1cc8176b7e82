import { Sound } from '@kovani/platform/media/Sound';
import type { SoundProps } from '@kovani/platform/media/soundProps';

export { SOUNDS } from '@kovani/class-player/assets/sounds';

/** Plays a sound while mounted. A new source always plays from its start. */
export function SoundPlayer(sound: SoundProps) {
  return <Sound key={sound.source} {...sound} />;
}
