import { activity, answersOf, downloadHelper, withTimeLimit } from '@kovani/platform/host';
import { readFlag, readNumber, readPath, readRecords, readText } from '@kovani/platform/read';

/** A format in which a class can be downloaded. */
export interface DownloadOption {
  readonly file: string;
  readonly resolution: string;
  /** In bytes; -1 while it isn't known. */
  readonly size: number;
}

/** Answers from the server whether this app can draw a class that is played without a connection. */
export type CheckClassVersion = (lessonUid: string, canvasVersion: number) => Promise<unknown>;

const STANDARD: DownloadOption = { file: 'output.mp4', resolution: 'standard quality', size: -1 };

/** The downloader may have to look the formats up first. */
const LONGEST_WAIT = 15_000;

/** What the host's downloader offers for the class; nothing when it can't say. */
async function fetchDownloadOptionsForLesson(lessonUid: string) {
  const asked = answersOf(downloadHelper.getDownloadOptionsForVideo, lessonUid);
  const [answer] = (await withTimeLimit(asked, LONGEST_WAIT)) ?? [];
  if (!answer || answer.error) return undefined;
  const options = readRecords(answer.options).map(({ file, resolution, size }) => ({
    file: readText(file),
    resolution: readText(resolution),
    size: readNumber(size, -1),
  }));
  return { options: options.length > 0 ? options : [STANDARD], metaData: answer.metaData ?? {} };
}

async function isVersionSupported(lessonUid: string, check: CheckClassVersion | undefined) {
  if (!check) return true;
  const [version] = (await withTimeLimit(answersOf(activity.getZrnCanvasVersion), LONGEST_WAIT)) ?? [];
  if (version === undefined) return true;
  return !readFlag(readPath(await check(lessonUid, version), 'result.update_available'));
}

export interface DownloadChoices {
  readonly options: readonly DownloadOption[];
  /** The downloader's own notes, which it wants back. */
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
    isVersionSupported(lessonUid, check),
  ]);
  return offer && { ...offer, isSupported };
}

const MEGABYTE = 1_048_576;

/** What the phone needs for a download: the slides and notes of a class come on top of its file. */
export const getSizeInMB = (bytes: number) => Math.round(bytes / MEGABYTE + 20);
