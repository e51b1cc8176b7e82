import { readOptionalText, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** One quality of a class video that the learner can choose. */
export interface VideoStream {
  /** Unique within its list: the bandwidth, or the index. */
  readonly bitRate: number;
  /** Such as "480p" or "auto". */
  readonly quality: string;
  readonly displayName: string;
}

/** A stored quality of a recording: an MP4 file, or an HLS playlist on the media server. */
export interface RecordedFormat {
  readonly resolution: string;
  readonly file?: string;
  readonly cloud_path?: string;
}

const AUTO = 'auto';

const streamOf = (quality: string, bitRate: number): VideoStream => ({
  bitRate,
  quality,
  displayName: quality === AUTO ? 'Auto' : quality,
});

/** Qualities offered for a live class until its playlist has loaded. */
export const defaultStreams: readonly VideoStream[] = [
  streamOf(AUTO, 0),
  streamOf('480p', 960_000),
  streamOf('360p', 720_000),
  streamOf('240p', 480_000),
  streamOf('144p', 280_000),
];

/** The streams of a low-latency class: "auto" first, then the heights in the given order. */
export const streamsOfHeights = (heights: readonly number[]): readonly VideoStream[] =>
  [AUTO, ...heights.map((height) => `${height}p`)].map(streamOf);

export const streamsOfFormats = (formats: readonly RecordedFormat[]): readonly VideoStream[] =>
  formats.map(({ resolution }, place) => streamOf(resolution, place));

function readFormats(list: unknown): readonly RecordedFormat[] {
  return readRecords(list).flatMap((format) => {
    const resolution = readText(format.resolution);
    const file = readOptionalText(format.file);
    const cloud_path = readOptionalText(format.cloud_path);
    return resolution ? [{ resolution, ...(file && { file }), ...(cloud_path && { cloud_path }) }] : [];
  });
}

/** A recording's qualities from its meta file. With HLS, the playlist is the "auto" option. */
export function recordedFormats(meta: UnknownRecord, playlist?: string) {
  const mp4 = readFormats(meta.supported_formats);
  const hls = readFormats(meta.hls_supported_formats);
  const resolutions = mp4.map(({ resolution }) => resolution);
  const distinct = mp4.filter(({ resolution }, place) => resolutions.indexOf(resolution) === place);
  return {
    mp4: playlist && hls.length === 0 ? [...distinct, { resolution: AUTO, file: playlist }] : distinct,
    hls: playlist && hls.length > 0 ? [...hls, { resolution: AUTO, cloud_path: playlist }] : hls,
  };
}
