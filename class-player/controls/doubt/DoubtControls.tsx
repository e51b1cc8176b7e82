/*
 * Draws the like and dislike buttons for a doubt clip, followed by a row with mute and playback
 * speed. Mute and speed come from the store; mute is changed here through update, while a press on
 * the speed button is handed to the parent. A thumb press goes to submitFeedback, and the thumb
 * fills once a new rated prop carries the changed feedback. Without a clip the thumbs are left out
 * and the row stays.
 */
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';
import { SoundOffIcon, SoundOnIcon } from '../controlIcons';
import { speedLabel } from '../playbackOptions';
import { type DoubtClip, submitFeedback } from './doubtClip';

interface Props {
  /** The clip that the learner can like or dislike, if any. */
  readonly rated?: DoubtClip;
  readonly onSpeedControlPressed: () => void;
}

export function DoubtControls({ rated, onSpeedControlPressed }: Props) {
  const { update, pauseVideo } = useClass();
  const { WHITE } = usePlayerTheme();
  // The icon, the label and the value written on the next press all derive from this one flag, so
  // they cannot disagree within a render.
  const isMuted = useClassSelector(({ screen }) => screen.isVideoMuted);
  const speed = useClassSelector(({ screen }) => screen.playbackSpeed);
  const SoundIcon = isMuted ? SoundOffIcon : SoundOnIcon;
  return (
    <>
      {rated &&
        [true, false].map((isUp) => {
          // With feedback 'POSITIVE' the first pass fills its thumb and the second does not; a
          // value that is neither rating leaves both unfilled. Pressing the filled thumb has no
          // effect, because submitFeedback returns on an unchanged rating.
          const isChosen = rated.feedback === (isUp ? 'POSITIVE' : 'NEGATIVE');
          return (
            <Pressable
              key={String(isUp)}
              role="button"
              aria-label={isUp ? 'Like' : 'Dislike'}
              aria-selected={isChosen}
              onPress={() => submitFeedback(rated, isUp, pauseVideo)}
              style={STYLES.rating}
            >
              <ThumbIcon isUp={isUp} isFilled={isChosen} size={24} color={WHITE} />
            </Pressable>
          );
        })}
      <View style={STYLES.row}>
        <Pressable
          role="button"
          aria-label={isMuted ? 'Unmute' : 'Mute'}
          testID="mute_unmute_btn"
          onPress={() => update({ isVideoMuted: !isMuted })}
          style={STYLES.mute}
        >
          <SoundIcon size={24} color={WHITE} />
        </Pressable>
        <Pressable
          role="button"
          hitSlop={10}
          onPress={onSpeedControlPressed}
          style={[STYLES.speed, { borderColor: WHITE }]}
        >
          <ThemedText weight="semibold" color="WHITE" centered>
            {speedLabel(speed)}
          </ThemedText>
        </Pressable>
      </View>
    </>
  );
}

/**
 * In the row, box-none lets touches between the two buttons reach what lies beneath, while the
 * buttons still take their own presses.
 */
const STYLES = StyleSheet.create({
  rating: { alignSelf: 'flex-end', padding: 8, margin: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: 16,
    pointerEvents: 'box-none',
  },
  mute: { width: 40, height: 40, paddingLeft: 4, justifyContent: 'center' },
  speed: { minWidth: 24, paddingVertical: 2, paddingHorizontal: 6, borderWidth: 1.5, borderRadius: 4 },
});
