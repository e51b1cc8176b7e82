/*
 * Draws a round profile photo through LoadableImage, with a person placeholder for when there is
 * no photo. A press handler turns the photo into a button and also allows the status dots, which
 * lie over the image as its children. AvatarStack, AvatarWithLevelBadge and ProfileBadge pass no
 * handler and set the diameter through the style.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { usePictureColors } from '../pictures/pictureColors';
import { PersonPlaceholder } from '../pictures/placeholders';
import { circle } from '../primitives/circle';
import { KvTouchable, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { LoadableImage, type ResizeMode } from './LoadableImage';

export type AvatarSize = 'small' | 'medium' | 'large' | 'xlarge';

interface Props {
  /**
   * An address that contains the default avatar's URL counts as no photo, so the built-in
   * placeholder stands in for it.
   */
  readonly uri?: string;
  readonly size?: AvatarSize;
  readonly resizeMode?: ResizeMode;
  /**
   * Comes after the size preset, so dimensions given here win.
   */
  readonly style?: StyleProp<ViewStyle>;
  readonly username?: string;
  /** Called with the username, if there is one. */
  readonly onPress?: (username: string) => void;
  /** Adds a red dot to a pressable avatar. */
  readonly isLive?: boolean;
  /** Adds a green dot to a pressable avatar. */
  readonly hasNewStory?: boolean;
}

export const Avatar = memo(function Avatar(props: Props) {
  const { uri, size = 'medium', resizeMode, style, username, onPress, isLive, hasNewStory } = props;
  const { background } = usePictureColors();
  const { bg } = useKvTheme().colors;
  // The shadow has spread but no offset or blur, which makes a ring in the background colour
  // around the dot without changing its layout size.
  const dot = [DOT, { boxShadow: `0 0 0 ${T.BORDER_WIDTH_MID}px ${bg}` }];
  const photo = (
    <LoadableImage
      source={uri && !uri.includes(T.DEFAULT_AVATAR_URL) ? { uri } : undefined}
      defaultSource={PLACEHOLDER}
      resizeMode={resizeMode}
      style={[{ backgroundColor: background }, SIZES[size], style]}
    >
      {onPress && isLive && <KvView style={[dot, { backgroundColor: T.red }]} />}
      {onPress && hasNewStory && <KvView style={[dot, { backgroundColor: T.green }]} />}
    </LoadableImage>
  );
  // With an empty username the button is still there, but pressing it calls nothing.
  if (!onPress) return photo;
  return (
    <KvTouchable
      accessibilityLabel={username || 'Profile'}
      hitSlop={T.SPACING_TINY}
      onPress={() => username && onPress(username)}
    >
      {photo}
    </KvTouchable>
  );
});

const PLACEHOLDER = <PersonPlaceholder />;

const SIZES = {
  small: circle(T.PROFILE_PHOTO_SIZE_SMALL),
  medium: circle(T.PROFILE_PHOTO_SIZE_MEDIUM),
  large: circle(T.PROFILE_PHOTO_SIZE_LARGE),
  xlarge: circle(T.PROFILE_PHOTO_SIZE_XLARGE),
};

/**
 * Both dots share this position, so with both flags set the green one, rendered later, covers the
 * red one.
 */
const DOT = {
  position: 'absolute',
  bottom: T.SPACING_DWARF,
  right: scaledSize(10),
  width: T.SPACING_TINY,
  height: T.SPACING_TINY,
  borderRadius: scaledSize(6),
} as const;
