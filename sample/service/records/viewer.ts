import type { Addresses } from '../addresses';
import type { World } from '../world';
import type { LearnerState } from '../world/learnerState';

/** The learner who sees a record, and the base URL of its links. */
export interface Viewer {
  readonly world: World;
  readonly state: LearnerState;
  readonly addresses: Addresses;
}

type PictureKind = 'languages' | 'avatars' | 'covers' | 'goals' | 'banners' | 'hats';

export const picture = ({ addresses }: Viewer, kind: PictureKind, uid: string) =>
  `${addresses.imageServer}/${kind}/${uid}.svg`;

/** An item's path in the app, and its URL on the web site. */
export function links({ addresses }: Viewer, ...parts: readonly string[]) {
  const relative_link = `/${parts.map(encodeURIComponent).join('/')}`;
  return { relative_link, permalink: addresses.webSite + relative_link };
}
