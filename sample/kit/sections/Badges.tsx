/*
 * Shows the avatar components side by side: the badge at two sizes with three sets of flags, then
 * stacks of different lengths. The pictures come from `photos`, so they follow the order of the
 * sample educators.
 */
import { AvatarStack } from '../../../src/ui-components/AvatarStack';
import { THEME_CONSTANTS as T } from '../../../src/ui-components/KvPrimitives';
import { ProfileBadge } from '../../../src/ui-components/ProfileBadge';
import { Example } from '../Example';
import { photos } from '../samplePictures';

/**
 * The size doubles as the React key, so the two constants must differ. `slice(3, 7)` takes the
 * four photos at indexes 3 to 6.
 */
export function Examples() {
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
