import { readOptionalText, readPath, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

const RECORDED_CONTENT = 2;

/** A class closer than this to its end starts over, in seconds. */
const NEARLY_OVER = 60;

/** A recording's meta file. */
export interface RecordingMeta {
  /** For the video mode and the qualities, which have their own readers. */
  readonly raw: UnknownRecord;
  readonly isRecordedContent: boolean;
  /** The events of the class's first minutes; `until` is in seconds. */
  readonly firstRange?: { readonly path: string; readonly until: number };
  readonly fullDataFileName: string;
  readonly playlist?: string;
  readonly playlistWithAudio?: string;
  readonly videoFile?: string;
  readonly webmFile?: string;
  readonly audioFile?: string;
}

export function readRecordingMeta(body: unknown): RecordingMeta {
  const raw = readRecord(body);
  const [firstRange] = Object.entries(readRecord(raw.range))
    .map(([key, range]) => ({ file: readText(readRecord(range).data_file), until: Number(key) / 1e6 }))
    .filter(({ until }) => until > 0)
    .sort((one, other) => one.until - other.until);
  return {
    raw,
    isRecordedContent: raw.class_type === RECORDED_CONTENT,
    ...(firstRange?.file && { firstRange: { path: `data/${firstRange.file}`, until: firstRange.until } }),
    fullDataFileName: readText(raw.data_file_name),
    playlist: readOptionalText(raw.hls_location),
    playlistWithAudio: readOptionalText(optional(raw).hls_location_with_audio),
    videoFile: readOptionalText(readPath(raw, 'video_file.file')),
    webmFile: readOptionalText(readPath(optional(raw), 'webm_video_file.file')),
    audioFile: readOptionalText(readPath(raw, 'mp4_audio_file.file')),
  };
}

/** The small first file is only worth its request when the class starts well inside it. */
export const startsInFirstRange = ({ firstRange }: RecordingMeta, watchTime: number): boolean =>
  firstRange !== undefined && watchTime < firstRange.until * 0.75;

export const shouldSeekToWatchTime = (watchTime: number, duration: number): boolean =>
  watchTime > 0 && watchTime < duration - NEARLY_OVER;
