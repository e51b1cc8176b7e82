import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { readText, type UnknownRecord } from '@kovani/platform/read';

/** The display name of an educator or mentor. */
export function getPublisherName({ first_name, last_name, name, username }: UnknownRecord): string {
  const fullName = `${readText(first_name)} ${readText(last_name)}`.trim();
  return fullName || readText(name) || readText(username);
}

/** The avatar URL, if there is one. */
export const getProfileUrl = (image: string): string | undefined => getImageUrl(image);
