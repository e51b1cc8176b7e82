import { settings } from '../settings';

/** Absolute URLs are returned unchanged; paths are resolved against the image server. */
export function getImageUrl(path: string): string;
export function getImageUrl(path: string | null | undefined): string | undefined;
export function getImageUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined;
  return path.includes('http') ? path : `${settings.imageServer}/${path.replace(/^\//, '')}`;
}
