/*
 * Adapts `LetterAvatar` to class members: it resolves the image's URL, makes the avatar round by
 * default and names the nameless. Two further variants wrap it with a ring and a badge.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { getProfileUrl } from '@kovani/class-player/utils/people';
import { LetterAvatar } from './LetterAvatar';
import { withBadge } from './withBadge';
import { withSpacedBorder } from './withSpacedBorder';

interface Props {
  readonly size?: number;
  readonly name?: string;
  /** The image as the chat room names it. */
  readonly avatar?: string;
  readonly opacity?: number;
  readonly rounded?: boolean;
  readonly greyscale?: boolean;
}

/** The avatar of a member of the class. */
export function PlayerAvatar({
  size = moderateScale(24),
  name,
  avatar = '',
  rounded = true,
  ...look
}: Props) {
  // An empty name becomes "Guest" too, so nameless members share one initial and one colour
  // instead of arbitrary ones.
  return (
    <LetterAvatar
      {...look}
      size={size}
      name={name || 'Guest'}
      avatar={getProfileUrl(avatar)}
      circle={rounded}
    />
  );
}

export const AvatarWithBorder = withSpacedBorder(PlayerAvatar);

/**
 * The badge wraps the avatar together with its border.
 */
export const AvatarWithBorderAndBadge = withBadge(AvatarWithBorder);
