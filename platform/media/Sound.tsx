import { lazy, Suspense } from 'react';
import type { SoundProps } from './soundProps';

const Video = lazy(() => import('react-native-video'));

/** Plays a sound while mounted, without taking the audio focus from the class. */
export function Sound({ source, ...sound }: SoundProps) {
  // The library resolves asset ids, though its types only allow URLs.
  const uri = source as string;
  return (
    <Suspense>
      <Video
        {...sound}
        source={{ uri }}
        volume={1}
        disableFocus
        preventsDisplaySleepDuringVideoPlayback={false}
        style={HIDDEN}
      />
    </Suspense>
  );
}

const HIDDEN = { position: 'absolute', width: 0, height: 0 } as const;
