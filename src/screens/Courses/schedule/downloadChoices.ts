import { activity, downloadHelper, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import { readNumber, readRecords, readText } from '@kovani/platform/read';

/** A format in which a class can be downloaded. */
export interface DownloadOption {
  readonly file: string;
  readonly resolution: string;
  /** In bytes; -1 while it isn't known. */
  readonly size: number;
}

/** Asks the server whether this app version can render the class offline. */
export type CheckClassVersion = (
  lessonUid: string,
  canvasVersion: number,
) => Promise<{ readonly data: { readonly update_available: boolean } } | undefined>;

const STANDARD: DownloadOption = { file: 'output.mp4', resolution: 'standard quality', size: -1 };

/** The downloader may have to look the formats up first. */
const MAX_WAIT = 15_000;

/** The formats that the host's downloader offers for the class; none if the call fails. */
async function fetchDownloadOptionsForLesson(lessonUid: string) {
  const call = promisifyHostCall(downloadHelper.getDownloadOptionsForVideo, lessonUid);
  const [response] = (await withTimeLimit(call, MAX_WAIT)) ?? [];
  if (!response || response.error) return undefined;
  const options = readRecords(response.options).map(({ file, resolution, size }) => ({
    file: readText(file),
    resolution: readText(resolution),
    size: readNumber(size, -1),
  }));
  return { options: options.length > 0 ? options : [STANDARD], metaData: response.metaData ?? {} };
}

async function fetchVersionInfo(lessonUid: string, check: CheckClassVersion | undefined) {
  if (!check) return true;
  const [version] = (await withTimeLimit(promisifyHostCall(activity.getZrnCanvasVersion), MAX_WAIT)) ?? [];
  if (version === undefined) return true;
  return (await check(lessonUid, version))?.data.update_available !== true;
}

export interface DownloadChoices {
  readonly options: readonly DownloadOption[];
  /** Opaque data to pass back to the downloader. */
  readonly metaData: unknown;
  /** Whether this version of the app can play the download. */
  readonly isSupported: boolean;
}

export async function findDownloadChoices(
  lessonUid: string,
  check?: CheckClassVersion,
): Promise<DownloadChoices | undefined> {
  if (!lessonUid) return undefined;
  const [offer, isSupported] = await Promise.all([
    fetchDownloadOptionsForLesson(lessonUid),
    fetchVersionInfo(lessonUid, check),
  ]);
  return offer && { ...offer, isSupported };
}

const MEGABYTE = 1_048_576;

/** The download size, including an allowance for the class's slides and notes. */
export const getSizeInMB = (bytes: number) => Math.round(bytes / MEGABYTE + 20);
