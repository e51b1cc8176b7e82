/*
 * Derives picture URLs from the sample world's uids and the configured image server, plus one
 * badge that needs no server.
 */
import { settings } from '@kovani/platform/settings';
import { courses } from '../service/world/courses';
import { educators } from '../service/world/people';

const urlOf = (kind: string, uid: string) => `${settings.imageServer}/${kind}/${uid}.svg`;

/**
 * Keeps the order of `educators`, so `photos[2]` belongs to `educators[2]`.
 */
export const photos = educators.map(({ uid }) => urlOf('avatars', uid));

export const covers = courses.slice(0, 8).map(({ uid }) => urlOf('covers', uid));

const STAR =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" width="48" height="48">' +
  '<path fill="#f2b632" d="M12 1l3.200 7l7.800 0.900l-5.800 5.200l1.600 7.700l-6.800 -3.900l-6.800 3.900l1.600 -7.700l-5.800 -5.200l7.800 -0.900z"/></svg>';

/**
 * The encoding is needed because a raw `#`, as in the fill colour, would start a URL fragment; it
 * becomes `%23`.
 */
export const levelBadge = `data:image/svg+xml,${encodeURIComponent(STAR)}`;

/** A URL without an image. */
export const lostPicture = 'data:image/png;base64,lost';
