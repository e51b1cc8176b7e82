import type { ServerUrls } from '../servers';
import type { World } from '../world';
import type { LearnerState } from '../world/learnerState';

/** The learner who sees a record, and the base URL of its links. */
export interface Viewer {
  readonly world: World;
  readonly state: LearnerState;
  readonly urls: ServerUrls;
}

type PictureKind = 'languages' | 'avatars' | 'covers' | 'goals' | 'banners' | 'hats';

export const picture = ({ urls }: Viewer, kind: PictureKind, uid: string) =>
  `${urls.imageServer}/${kind}/${uid}.svg`;

/** An item's path in the app, and its URL on the web site. */
export function links({ urls }: Viewer, ...parts: readonly string[]) {
  const relative_link = `/${parts.map(encodeURIComponent).join('/')}`;
  return { relative_link, permalink: urls.webSite + relative_link };
}
