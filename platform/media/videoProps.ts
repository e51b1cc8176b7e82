import type { ReactNode, Ref } from 'react';

export interface VideoPlayerHandle {
  seek(seconds: number): void;
}

/** The variant that an adaptive stream is playing, as far as it is known. */
export interface Variant {
  readonly width?: number;
  readonly height?: number;
  readonly bitrate?: number;
}

/** A player fills its parent. Times are in seconds. To play another URL, mount a new player. */
export interface VideoPlayerProps {
  readonly ref?: Ref<VideoPlayerHandle>;
  readonly uri: string;
  readonly isHls: boolean;
  readonly paused: boolean;
  readonly muted: boolean;
  readonly rate: number;
  readonly resizeMode: 'contain' | 'cover';
  /** In milliseconds. */
  readonly progressUpdateInterval: number;
  readonly maxBitRate?: number;
  /** Picks the HLS variant of this height instead of adapting to the network. */
  readonly selectedHeight?: number;
  readonly bufferConfig?: {
    readonly minBufferMs: number;
    readonly maxBufferMs: number;
    readonly bufferForPlaybackMs: number;
    readonly bufferForPlaybackAfterRebufferMs: number;
  };
  onLoad(video: { readonly duration: number; readonly width: number; readonly height: number }): void;
  onProgress(progress: { readonly currentTime: number; readonly seekableDuration: number } & Variant): void;
  onBuffer(isBuffering: boolean): void;
  onEnd(): void;
  /** False while another app needs the sound, for example for a phone call. Only phones report it. */
  onAudioFocusChange?(hasFocus: boolean): void;
  /** If a server refused the video, the message ends with its status. */
  onError(message: string): void;
}

export interface GreenScreenProps {
  readonly isOn: boolean;
  /** One video or stream view. */
  readonly children: ReactNode;
}
