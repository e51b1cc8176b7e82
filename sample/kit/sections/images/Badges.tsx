/*
 * Shows profile badges at two avatar sizes, then stacks of overlapping avatars in three forms. The
 * size doubles as the React key, so the two size constants have to differ.
 */
import { AvatarStack } from '@kovani/app/ui-components/images/AvatarStack';
import { ProfileBadge } from '@kovani/app/ui-components/images/ProfileBadge';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { photos } from '../../samplePictures';

export function Examples() {
  // `slice(3, 7)` takes photos 3 to 6, so with the entry put before them the second stack gets
  // five images.
  return (
    <>
      {[T.ICON_SIZE_LARGE, T.THUMBNAIL_WIDTH].map((size) => (
        <Example key={size} row title="ProfileBadge: without a subscription, Zelra, Sorvex">
          <ProfileBadge avatarUrl={photos[0]} avatarSize={size} />
          <ProfileBadge avatarUrl={photos[1]} avatarSize={size} showBorder />
          <ProfileBadge avatarUrl={photos[2]} avatarSize={size} showBorder hasSorvexSubscription />
        </Example>
      ))}
      <Example title="AvatarStack">
        <AvatarStack images={photos.slice(0, 3)} />
        <AvatarStack images={['', ...photos.slice(3, 7)]} avatarSize={40} />
        <AvatarStack dummy avatarSize={40} />
      </Example>
    </>
  );
}
