/*
 * Shows an educator's avatar inside a coloured ring, with an optional caption saying that the
 * learner is being connected. The name and image are read from the loosely typed `author` record,
 * and the flags choose the ring's colour, the fading and the wording.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getProfileUrl, getPublisherName } from '@kovani/class-player/utils/people';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { StyleSheet, View } from 'react-native';
import { KvText } from './KvText';
import { LetterAvatar } from './LetterAvatar';
import { withSpacedBorder } from './withSpacedBorder';

/**
 * Wrapped once, outside the component: a wrapper created during rendering would be a new component
 * type each time, and React would remount the avatar.
 */
const RingedAvatar = withSpacedBorder(LetterAvatar);

interface Props {
  readonly author: UnknownRecord;
  /**
   * In unscaled units; the component applies `moderateScale` itself.
   */
  readonly avatarSize?: number;
  /** Shows a "connecting" caption below the avatar. */
  readonly showConnectingText?: boolean;
  /**
   * Turns the caption white, and the ring too unless the educator is inactive.
   */
  readonly darkBg?: boolean;
  /** The educator is away. */
  readonly isInactive?: boolean;
  readonly noMargin?: boolean;
  /** The person is a counsellor, not the educator of a class. */
  readonly isQMVForSalesSession?: boolean;
}

export function EducatorAvatarView({
  author,
  avatarSize = 80,
  showConnectingText = true,
  darkBg = false,
  isInactive = false,
  noMargin = false,
  isQMVForSalesSession = false,
}: Props) {
  const { WHITE, GREEN, BORDER_SECONDARY, TEXT_PRIMARY } = usePlayerTheme();
  const size = moderateScale(avatarSize);
  const name = getPublisherName(author);
  // An empty name is passed as undefined so that a default can apply; `LetterAvatar` gives an
  // empty string an arbitrary colour. Being inactive outranks `darkBg` in the ring's colour. The
  // caption falls back to "your educator" when there is no name to insert.
  return (
    <View style={[STYLES.view, !noMargin && STYLES.margin]}>
      <RingedAvatar
        circle
        size={size}
        name={name || undefined}
        avatar={getProfileUrl(readText(author.avatar))}
        greyscale={isInactive}
        opacity={isInactive ? 0.6 : 1}
        borderConfig={{
          thickness: RING,
          gap: 2 * RING,
          radius: size / 2,
          color: isInactive ? BORDER_SECONDARY : darkBg ? WHITE : GREEN,
        }}
      />
      {showConnectingText && (
        <KvText weight="semibold" style={[STYLES.text, { color: darkBg ? WHITE : TEXT_PRIMARY }]}>
          {isQMVForSalesSession
            ? 'Connecting you to your counsellor'
            : `Connecting you to ${inserted(name) || 'your educator'}`}
        </KvText>
      )}
    </View>
  );
}

/**
 * The ring is one unit thick and stands two units off the avatar. It is defined below the
 * component, which is fine because it is read only on rendering.
 */
const RING = moderateScale(2);

const STYLES = StyleSheet.create({
  view: { alignItems: 'center' },
  margin: { margin: moderateScale(16) },
  text: {
    marginTop: moderateScale(12),
    fontSize: moderateScale(14),
    lineHeight: moderateScale(20),
    textAlign: 'center',
  },
});
