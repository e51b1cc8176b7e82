import type { Joiner } from '@kovani/app/models/liveQuiz';
import {
  KvImage,
  KvStyleSheet,
  KvText,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { ON_BLUE } from './quizStyles';

const COLORS =
  '#01BCDB #5EA9E0 #8B8DC7 #A570B9 #D08293 #B8DB01 #70C301 #01B196 #FFA88E #F491BA #EAA301 #FAE401'.split(
    ' ',
  );

const BACKGROUNDS = Object.values(
  KvStyleSheet.create(
    Object.fromEntries(COLORS.map((backgroundColor) => [backgroundColor, { backgroundColor }])),
  ),
);

function tileOf(size: number) {
  const tile = { width: size, height: size, borderRadius: size / 5 };
  return KvStyleSheet.create({
    tile,
    letter: {
      ...tile,
      ...ON_BLUE,
      fontFamily: T.AVERTA_FONT_BOLD,
      fontSize: size * 0.4,
      lineHeight: size,
      textAlign: 'center',
    },
  });
}

const [MEDIUM, SMALL] = [tileOf(T.PROFILE_PHOTO_SIZE_MEDIUM), tileOf(scaledSize(22))];

/** A learner's tile has the same colour on every page. */
function backgroundFor(name: string) {
  let sum = 0;
  for (let at = 0; at < name.length; at++) sum += name.charCodeAt(at);
  return BACKGROUNDS[sum % BACKGROUNDS.length];
}

interface InitialsProps {
  readonly name: string;
  /** The colour of a tile without a letter. */
  readonly defaultBackgroundColor?: string;
  readonly style: StyleProp<TextStyle>;
}

function InitialsAvatar({ name, defaultBackgroundColor, style }: InitialsProps) {
  const { colors } = useKvTheme();
  const [letter] = name;
  const background = letter
    ? backgroundFor(name)
    : { backgroundColor: defaultBackgroundColor ?? colors.bgV3 };
  return <KvText style={[style, background]}>{letter}</KvText>;
}

interface Props {
  readonly learner: Partial<Joiner>;
  /** The size for a leaderboard's row. */
  readonly isSmall?: boolean;
  readonly blankColor?: string;
}

/** A learner's picture, or the first letter of the name if there is only the default one or it fails to load. */
export const AnimatedLearnerAvatar = memo(function AnimatedLearnerAvatar({
  learner,
  isSmall,
  blankColor,
}: Props) {
  const { name = '', avatar } = learner;
  const styles = isSmall ? SMALL : MEDIUM;
  const [failed, setFailed] = useState<string>();
  if (avatar && avatar !== failed && !avatar.includes(T.DEFAULT_AVATAR_URL))
    return <KvImage source={{ uri: avatar }} style={styles.tile} onError={() => setFailed(avatar)} />;
  return <InitialsAvatar name={name.trim()} defaultBackgroundColor={blankColor} style={styles.letter} />;
});
