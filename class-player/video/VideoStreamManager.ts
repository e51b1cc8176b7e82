import type { UnknownRecord } from '@kovani/platform/read';
import {
  defaultStreams,
  type RecordedFormat,
  recordedFormats,
  streamsOfFormats,
  streamsOfHeights,
  type VideoStream,
} from './videoStreams';

/** The video qualities available on a class screen, and the selected one. */
export class VideoStreamManager {
  /** Callback that switches the video to the selected stream; set by the class screen. */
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

  /** Reads a recording's qualities from its meta file. Pass the playlist when playing HLS. */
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

  /** Stores a low-latency class's video heights; `setLlhlsVideoStreams` makes them selectable. */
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
