import type { UnknownRecord } from '@kovani/platform/read';
import {
  defaultStreams,
  type RecordedFormat,
  recordedFormats,
  streamsOfFormats,
  streamsOfHeights,
  streamsOfPlaylist,
  type VideoStream,
} from './videoStreams';

/** The qualities that one class screen offers, and the chosen one. */
export class VideoStreamManager {
  /** Changes the video to a stream that was chosen; the class screen sets it. */
  switchStream: (stream: VideoStream) => void = () => {};

  supportedMp4Formats: readonly RecordedFormat[] = [];
  supportedHlsFormats: readonly RecordedFormat[] = [];

  #lowLatencyStreams: readonly VideoStream[] = [];
  #streams: readonly VideoStream[] = [];
  #selected = 0;

  getAvailableStreams(): readonly VideoStream[] {
    return this.#streams;
  }

  getSelectedStream(): VideoStream | undefined {
    return this.#streams[this.#selected];
  }

  get shouldShowVideoQualitySelector(): boolean {
    return this.getSelectedStream() !== undefined;
  }

  setStream({ bitRate }: VideoStream): void {
    const place = this.#streams.findIndex((stream) => stream.bitRate === bitRate);
    const stream = this.#streams[place];
    if (!stream) return;
    this.#selected = place;
    this.switchStream(stream);
  }

  #offer(streams: readonly VideoStream[], selected: number): void {
    this.#streams = streams;
    this.#selected = selected;
  }

  setForUseDefaults(): void {
    this.#offer(defaultStreams, 0);
  }

  setStreamsFromPlaylist(playlist: string): void {
    this.#offer(streamsOfPlaylist(playlist), 0);
  }

  /** Takes a recording's qualities from its meta file; the playlist is given where HLS is played. */
  parseVideoQualities(meta: UnknownRecord, playlist?: string): void {
    const { mp4, hls } = recordedFormats(meta, playlist);
    this.supportedMp4Formats = mp4;
    this.supportedHlsFormats = hls;
  }

  setMp4VideoStreams(formats = this.supportedMp4Formats, selected = 1): void {
    this.#offer(streamsOfFormats(formats.filter(({ file }) => file)), selected);
  }

  setStreamsFromHls(selected: number): void {
    this.#offer(streamsOfFormats(this.supportedHlsFormats), selected);
  }

  /** Takes the heights of a low-latency class; they are offered by the next call. */
  generateLLhlsVideoStream(heights: readonly number[]): void {
    this.#lowLatencyStreams = streamsOfHeights(heights);
  }

  setLlhlsVideoStreams(selected = 0): void {
    this.#offer(this.#lowLatencyStreams, selected);
  }

  reset(): void {
    this.#offer([], 0);
    this.#lowLatencyStreams = [];
    this.supportedMp4Formats = [];
    this.supportedHlsFormats = [];
  }
}
