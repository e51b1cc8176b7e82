import { settings } from '../settings';

/** A whole address stays as it is, a path is one on the image server; nothing without either. */
export function getImageUrl(path: string): string;
export function getImageUrl(path: string | null | undefined): string | undefined;
export function getImageUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined;
  return path.includes('http') ? path : `${settings.imageServer}/${path.replace(/^\//, '')}`;
}
