/** The only reference to a component that an engine may keep. */
export interface VideoHandle {
  seek(seconds: number): void;
}

/** How the video view reports to the source that feeds it. Times are in seconds. */
export interface VideoBinding {
  /** Called with the player's handle when it mounts, and with null when it goes. */
  attach(handle: VideoHandle | null): void;
  onLoad(video: { readonly duration: number; readonly width: number; readonly height: number }): void;
  onProgress(progress: {
    readonly currentTime: number;
    readonly seekableDuration: number;
    /** Of the variant that an adaptive stream is playing, where the player knows it. */
    readonly width?: number;
    readonly height?: number;
    readonly bitrate?: number;
  }): void;
  onBuffer(isBuffering: boolean): void;
  onEnd(): void;
  /** False while another app needs the sound, for example for a phone call. Only phones report it. */
  onAudioFocusChange?(hasFocus: boolean): void;
  onError(message: string): void;
}
