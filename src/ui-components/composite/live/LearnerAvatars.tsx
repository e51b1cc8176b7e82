/*
 * Shows a learner as a picture or, failing that, as a coloured tile with an initial.
 * `AnimatedLearnerAvatar` decides between the two and derives all measures from one `size`;
 * `InitialsAvatar` draws the tile and can be used alone.
 */
import type { Joiner } from '@kovani/app/models/liveQuiz';
import { getRandomValueFromArray } from '@kovani/app/utils/generalUtils';
import { memo, useState } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { KvImage, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { H3Bold } from '../../primitives/texts';
import { ON_BLUE, textSize } from './look';

/**
 * Separate the colours by exactly one space: a second one would add an empty entry to the list.
 */
const COLORS =
  '#01BCDB #5EA9E0 #8B8DC7 #A570B9 #D08293 #B8DB01 #70C301 #01B196 #FFA88E #F491BA #EAA301 #FAE401'.split(
    ' ',
  );

interface InitialsProps {
  readonly letter?: string;
  /** The colour of a tile without a letter. */
  readonly defaultBackgroundColor?: string;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

export const InitialsAvatar = memo(function InitialsAvatar(props: InitialsProps) {
  const { letter, defaultBackgroundColor, style, textStyle } = props;
  // Picked once per mounted tile, so re-renders keep the colour, while a remount may change it.
  const [color] = useState(() => getRandomValueFromArray(COLORS, COLORS.length));
  const { colors } = useKvTheme();
  return (
    <KvView
      style={[CENTRED, style, { backgroundColor: letter ? color : defaultBackgroundColor || colors.bgV3 }]}
    >
      {letter ? <H3Bold text={letter} style={[LETTER, textStyle]} /> : null}
    </KvView>
  );
});

interface Props {
  readonly learner: Partial<Joiner>;
  readonly size?: number;
  readonly blankColor?: string;
}

/** A learner's picture, or the first letter of the name if there is only the default one or it fails to load. */
export const AnimatedLearnerAvatar = memo(function AnimatedLearnerAvatar(props: Props) {
  const { learner, size = T.PROFILE_PHOTO_SIZE_MEDIUM, blankColor } = props;
  const { name = '', avatar } = learner;
  // A size of 50 gives corners of 10 and a letter of 20.
  const tile = { width: size, height: size, borderRadius: size / 5 };
  // Holds the address that failed and not a flag, so a different picture later gets its own
  // attempt.
  const [failed, setFailed] = useState<string>();
  if (avatar && avatar !== failed && !avatar.includes(T.DEFAULT_AVATAR_URL))
    return <KvImage source={{ uri: avatar }} style={tile} onError={() => setFailed(avatar)} />;
  // Takes the first whole character, so an emoji isn't split. An empty or blank name gives
  // `undefined` and thus a tile without a letter.
  const [letter] = name.trim();
  return (
    <InitialsAvatar
      letter={letter}
      defaultBackgroundColor={blankColor}
      style={tile}
      textStyle={textSize(size * 0.4)}
    />
  );
});

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const;
/**
 * The size is a default that `textStyle` overrides.
 */
const LETTER = { ...ON_BLUE, fontSize: T.fontSize10 };
