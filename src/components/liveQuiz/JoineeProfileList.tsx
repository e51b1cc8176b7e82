import type { Joiner } from '@kovani/app/models/liveQuiz';
import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { useContext, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { JoinerQueue } from './JoinerQueue';
import { AnimatedLearnerAvatar } from './LearnerAvatars';

const PACE = 1500;

interface Props {
  readonly learnersInfo: readonly Joiner[];
  readonly blanks?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** A lobby's strip of avatars, which fills at a steady pace however fast the learners join. */
export function JoineeProfileList({ learnersInfo, blanks = 7, style }: Props) {
  const [queue] = useState(() => new JoinerQueue(blanks));
  const [tiles, setTiles] = useState(queue.tiles);
  const latest = useRef(learnersInfo);
  latest.current = learnersInfo;
  const isVisible = useContext(ScreenVisible);
  useEffect(() => {
    if (!isVisible) return undefined;
    const timer = setInterval(() => setTiles(queue.displayNewLearnerJoined(latest.current)), PACE);
    return () => clearInterval(timer);
  }, [queue, isVisible]);
  return (
    <KvView aria-hidden style={[STRIP, style]}>
      {tiles.map(({ key, learner }) => (
        <AnimatedLearnerAvatar key={key} learner={learner} blankColor="rgba(255, 255, 255, 0.14)" />
      ))}
      <LinearGradientView colors={FADE_COLORS} angle={90} style={FADE} />
    </KvView>
  );
}

const STRIP = {
  alignSelf: 'stretch',
  flexDirection: 'row-reverse',
  gap: T.SPACING_TINY,
  padding: T.SPACING_SMALL,
  overflow: 'hidden',
  borderRadius: T.BORDER_RADIUS_BIG,
  backgroundColor: '#2368CB',
} as const;
const FADE_COLORS = ['#2368CB', 'rgba(35, 104, 203, 0)'];
const FADE = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  left: 0,
  width: T.PROFILE_PHOTO_SIZE_MEDIUM + 2 * T.SPACING_MID,
} as const;
