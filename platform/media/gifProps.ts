import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface GifHandle {
  /** Shows the frame this many milliseconds into the animation, which loops. */
  seekToTime(time: number, shouldPlay: boolean): void;
  pauseGif(): void;
}

export interface GifProps {
  readonly ref: Ref<GifHandle>;
  readonly src: string;
  readonly playBackSpeed: number;
  readonly isDownloaded: boolean;
  readonly style: StyleProp<ViewStyle>;
  readonly onLoad: () => void;
}
