import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { readText, type UnknownRecord } from '@kovani/platform/read';

/** A guest's first and last name are missing, and may come joined by a space. */
export const readName = (value: unknown): string => readText(value).trim();

/** The display name of an educator or mentor. */
export function getPublisherName({ first_name, last_name, name, username }: UnknownRecord): string {
  const fullName = `${readText(first_name)} ${readText(last_name)}`.trim();
  return fullName || readText(name) || readText(username);
}

/** The avatar URL, if there is one. */
export const getProfileUrl = (image: string): string | undefined => getImageUrl(image);
