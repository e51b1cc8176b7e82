/*
 * Shows the learner's identity over the class for a few seconds at random intervals: e-mail and
 * phone on the canvas, the user ID on the video frame. Both components take their rhythm from
 * useVisibilityTimer, which also fades them and counts the showings; the canvas text uses the
 * count to pick its corner. Neither takes touches, so the class below stays usable.
 */
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { useFade } from '@kovani/class-player/kit/hooks/useFade';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { frameParent } from './frameLayout';

/** The learner's own details show now and then, so that a leaked recording can be traced. In seconds. */
const LEARNER_DETAILS = {
  ON_CANVAS: {
    DURATION: 5,
    INTERVAL: { MIN: 60, MAX: 120 },
    DISPLAY_ORDER: ['TOP_LEFT', 'BOTTOM_LEFT', 'TOP_RIGHT', 'BOTTOM_RIGHT'],
  },
  USER_ID: { DURATION: 5, INTERVAL: { MIN: 30, MAX: 90 } },
} as const;

const FADE_MS = 250;

interface Timing {
  readonly DURATION: number;
  readonly INTERVAL: { readonly MIN: number; readonly MAX: number };
}

/** Alternates between showing and a random pause, and counts the showings. */
function useVisibilityTimer({ DURATION, INTERVAL: { MIN, MAX } }: Timing, startsAtOnce = false) {
  // A timer that starts visible counts that as its first showing.
  const [{ isVisible, count }, setState] = useState({ isVisible: startsAtOnce, count: Number(startsAtOnce) });
  useEffect(() => {
    // With the interval of 30 to 90 seconds, a random value of 0.5 gives a pause of 60 seconds.
    const seconds = isVisible ? DURATION : MIN + Math.random() * (MAX - MIN);
    // The count rises only when a showing begins, so the text keeps its corner while it fades out.
    const next = { isVisible: !isVisible, count: isVisible ? count : count + 1 };
    const timer = setTimeout(() => setState(next), seconds * 1000);
    return () => clearTimeout(timer);
  }, [isVisible, count, DURATION, MIN, MAX]);
  return { count, ...useFade(isVisible, FADE_MS) };
}

/** The learner's e-mail address and phone number, in one corner of the canvas after another. */
export function LearnerDetailsOnCanvas() {
  const { TEXT_TERTIARY } = usePlayerTheme();
  const { email, phone } = useClassSelector(({ screen }) => screen.learner);
  const isChatVisible = useClassSelector(({ screen }) => screen.isChatVisible);
  // Undefined outside chroma mode, and then dropped from the text below.
  const userId = useClassSelector(({ video, classData }) =>
    video.videoMode === VideoModes.CHROMA ? classData.userId : undefined,
  );
  const [area, onLayout] = useSize();
  const { ON_CANVAS } = LEARNER_DETAILS;
  const { count, opacity, isDrawn } = useVisibilityTimer(ON_CANVAS, true);
  // Comes after the hooks, so the timer runs on while nothing is drawn.
  if (!isDrawn) return null;

  // The count starts at 1, and (1 + 2) % 4 is 3, the bottom right; count 2 gives the top left, and
  // the round goes on in the listed order.
  const corner = ON_CANVAS.DISPLAY_ORDER[(count + 2) % ON_CANVAS.DISPLAY_ORDER.length];
  // Serves as both the edge to stand on and the text alignment, so the lines sit flush with that
  // edge.
  const side = corner?.endsWith('LEFT') ? 'left' : 'right';
  const place = corner?.startsWith('TOP') ? { top: isChatVisible ? 12 : 40 } : { bottom: 16 };
  // The inner box is the 16:9 area of the canvas, so the text stands in its corners and not in the
  // space around it.
  return (
    <View onLayout={onLayout} aria-hidden style={[STYLES.area, isChatVisible && STYLES.besideChat]}>
      <View style={frameParent(area, VideoModes.FULLSCREEN)}>
        <Animated.View style={[STYLES.block, place, { [side]: 16, opacity }]}>
          <KvTextUnscaled style={[STYLES.details, { color: TEXT_TERTIARY, textAlign: side }]}>
            {[email, phone, userId].filter(Boolean).join('\n')}
          </KvTextUnscaled>
        </Animated.View>
      </View>
    </View>
  );
}

interface UidProps {
  readonly userId: string;
  readonly isChatVisible: boolean;
  /** Round and green-screen frames have no corner to write in. */
  readonly isCentred: boolean;
}

export function LearnerUID({ userId, isChatVisible, isCentred }: UidProps) {
  const { WHITE } = usePlayerTheme();
  // Starts hidden, so the ID first shows 30 to 90 seconds after the mount.
  const { opacity, isDrawn } = useVisibilityTimer(LEARNER_DETAILS.USER_ID);
  if (!isDrawn) return null;
  const corner = isChatVisible ? { top: 8, left: 12 } : { top: 4, left: 8 };
  return (
    <Animated.View aria-hidden style={[STYLES.label, isCentred ? STYLES.centred : corner, { opacity }]}>
      <KvTextUnscaled style={[STYLES.uid, { color: WHITE }]}>{userId}</KvTextUnscaled>
    </Animated.View>
  );
}

const STYLES = StyleSheet.create({
  area: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  besideChat: { width: '70%' },
  block: { position: 'absolute' },
  details: { fontSize: 10, lineHeight: 15 },
  label: { position: 'absolute', width: '100%', pointerEvents: 'none' },
  centred: { bottom: 10, alignItems: 'center' },
  uid: { fontSize: 8, lineHeight: 12 },
});
