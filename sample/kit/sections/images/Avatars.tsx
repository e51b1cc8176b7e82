/*
 * Shows the avatar components side by side in the states they can be given: by size, without a
 * picture, with a lost one, pressable, with a level badge, and a plain loadable image. The
 * pictures come from `samplePictures`, and the constants below hold what neighbouring samples
 * share, so that these differ just in the prop on show. No state is kept, and the press handlers
 * do nothing.
 */
import { Avatar, type AvatarSize } from '@kovani/app/ui-components/images/Avatar';
import { AvatarWithLevelBadge } from '@kovani/app/ui-components/images/AvatarWithLevelBadge';
import { LoadableImage } from '@kovani/app/ui-components/images/LoadableImage';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { levelBadge, lostPicture, photos } from '../../samplePictures';

/**
 * The place in this list also picks the photo: `small` gets `photos[0]`, `xlarge` gets
 * `photos[3]`.
 */
const SIZES: readonly AvatarSize[] = ['small', 'medium', 'large', 'xlarge'];
/**
 * One sample spreads this into a new object to change the colour, which leaves the shared value as
 * it is.
 */
const LEVEL = { color: T.COLOR_PURPLE, badgeImageUrl: levelBadge };
const SQUARE = { width: 80, height: 80, borderRadius: 8 };

export function Examples() {
  return (
    <>
      <Example row title="Avatar">
        {SIZES.map((size, index) => (
          <Avatar key={size} size={size} uri={photos[index]} />
        ))}
      </Example>
      <Example row title="Avatar without a photo, and with one that is lost">
        {SIZES.map((size) => (
          <Avatar key={size} size={size} />
        ))}
        <Avatar size="large" uri={lostPicture} />
      </Example>
      <Example row title="Avatar to press: live, with a new story">
        <Avatar size="large" uri={photos[5]} onPress={() => undefined} />
        <Avatar size="large" uri={photos[6]} onPress={() => undefined} isLive />
        <Avatar size="large" uri={photos[7]} onPress={() => undefined} hasNewStory />
      </Example>
      <Example row title="AvatarWithLevelBadge">
        <AvatarWithLevelBadge imageUrl={photos[0]} size={48} level={LEVEL} />
        <AvatarWithLevelBadge imageUrl={photos[1]} size={80} level={{ ...LEVEL, color: T.COLOR_ORANGE }} />
        <AvatarWithLevelBadge size={80} level={LEVEL} />
        <AvatarWithLevelBadge imageUrl={photos[2]} size={80} hasPaddingWhenLevelNotExists />
        <AvatarWithLevelBadge imageUrl={photos[3]} size={80} />
      </Example>
      <Example row title="LoadableImage: in colour, grey">
        <LoadableImage source={{ uri: photos[4] }} style={SQUARE} />
        <LoadableImage source={{ uri: photos[4] }} style={SQUARE} greyscale />
      </Example>
    </>
  );
}
