import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';

export interface SlideLocation {
  readonly lessonUid?: string;
  readonly isDownloaded?: boolean;
  /** The folder of a downloaded class. */
  readonly basePath?: string;
}

const ORIGIN = /^https?:\/\/[^/?#]+/i;

/** Local paths stay as they are. */
export const replaceUrlHost = (url: string, base: string): string => url.replace(ORIGIN, () => base);

export const isGif = (url: string): boolean => /\.gif($|\?)/i.test(url);

function getDownloadedFilePath(url: string, { basePath, lessonUid = '' }: SlideLocation): string {
  if (!url || !basePath) return url;
  const name = url.slice(url.lastIndexOf('/') + 1);
  return `${basePath}/lesson/${name}${name.includes('?') ? '&' : '?'}offline_ref_uuid=${lessonUid}`;
}

/** The URL of an image that the educator placed on a slide. */
export const getImageObjectUrl = (url: string, location: SlideLocation): string =>
  location.isDownloaded ? getDownloadedFilePath(url, location) : url;

export function getSlideImageUrl(url: string, location: SlideLocation): string | null {
  if (!url) return null;
  if (location.isDownloaded && location.basePath) return getDownloadedFilePath(url, location);
  return replaceUrlHost(url, BaseUrlUtil.getURLs().IMAGE_URL);
}

/** Each retry asks for another form of the image, in case the image service can't make one of them. */
export function getImgixUrl(url: string, retry: number, quality?: number, width = 1080): string {
  const sized = `fit=clip&w=${width}${quality ? `&q=${quality}` : ''}`;
  const query = [`${sized}&auto=compress&fm=webp`, `${sized}&auto=compress`, '', sized][retry % 4];
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}
