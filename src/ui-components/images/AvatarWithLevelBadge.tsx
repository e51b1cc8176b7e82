/*
 * Centres a photo in a square box and, if there is a level, lays a coloured ring and a badge over
 * it. All measures are fractions of the overall size, so the parts keep their proportions at any
 * size.
 */
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { circle } from '../primitives/circle';
import { KvImage, KvStyleSheet, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { Avatar } from './Avatar';

interface Props {
  readonly imageUrl?: string;
  /** Overall width and height. */
  readonly size?: number;
  readonly level?: { readonly color: string; readonly badgeImageUrl?: string };
  /** Keeps the photo the same size as when there is a level. */
  readonly hasPaddingWhenLevelNotExists?: boolean;
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** An avatar with a border in its level's colour and the level badge. */
export const AvatarWithLevelBadge = memo(function AvatarWithLevelBadge(props: Props) {
  // The default applies to the whole box, not to the photo inside it.
  const { imageUrl, size = T.SPACING_XLARGE, level, hasPaddingWhenLevelNotExists, containerStyle } = props;
  const { colors } = useKvTheme();
  // A smaller photo leaves a gap inside the ring. At a size of 100 the photo is 83, which leaves
  // 8.5 on each side; the ring takes 5 of that and 3.5 stays free.
  const photo = level || hasPaddingWhenLevelNotExists ? 0.83 * size : size;
  const badge = 0.33 * size;
  // Width and height come after containerStyle, so the caller can't change the box through it,
  // only through size.
  return (
    <KvView style={[containerStyle, CENTRED, { width: size, height: size }]}>
      <Avatar uri={imageUrl} style={circle(photo)} />
      {level && (
        <KvView style={KvStyleSheet.absoluteFill}>
          <KvView style={[circle(size), { borderWidth: 0.05 * size, borderColor: level.color }]} />
          <KvView style={[CENTRED, CORNER, circle(badge), { backgroundColor: colors.whitePure }]}>
            <KvImage
              source={{ uri: level.badgeImageUrl }}
              style={{ width: 0.75 * badge, height: 0.75 * badge }}
            />
          </KvView>
        </KvView>
      )}
    </KvView>
  );
});

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const;
/**
 * Puts the badge in the bottom right corner of the overlay, above the ring because it is rendered
 * after it.
 */
const CORNER = { position: 'absolute', right: 0, bottom: 0 } as const;
