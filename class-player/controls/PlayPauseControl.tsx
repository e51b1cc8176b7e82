/*
 * Draws the middle row of the controls: a jump back, play or pause, and a jump forward. The store
 * decides which icon the middle button has and whether a loader takes its place, while the parent
 * says if the row is visible and carries out the jumps. Only a distance in seconds leaves the row
 * through `onSeekJump`; the target position is worked out elsewhere.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { longScale, moderateScale, shortScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { Animated, StyleSheet, View } from 'react-native';
import { sendMixpanelPlayerControlEvent } from './playbackOptions';

/**
 * The same 150 as `CONTROLS_FADE_MS`, so that the jump buttons stop moving when the layer around
 * them has faded.
 */
const DURATION = 150;
const TRANSLATE_OFFSET = longScale(8);
const JUMP_SECONDS = 10;

interface Props {
  readonly isVisible: boolean;
  /** A doubt clip is still loading. */
  readonly isDoubtsLoading: boolean;
  /**
   * Takes away the jumps too; what remains in the middle is a loader while the video waits, and
   * otherwise nothing.
   */
  readonly hidePlayPause: boolean;
  readonly onSeekJump: (seconds: number) => void;
}

export function PlayPauseControl({ isVisible, isDoubtsLoading, hidePlayPause, onSeekJump }: Props) {
  const session = useClass();
  const { WHITE } = usePlayerTheme();
  const isPlaying = useClassSelector(({ video }) => video.isVideoPlaying);
  const isWaiting = useClassSelector(({ video, screen }) => video.isVideoBuffering || screen.isSeeking);
  // The forward button moves by this value and the rewind button by its negative, so the two drift
  // apart as the controls hide and come back to 0 as they show.
  const offset = useTween(isVisible ? 0 : TRANSLATE_OFFSET, DURATION, { from: 0 });
  const canJump = !hidePlayPause && !isDoubtsLoading;

  function jump(seconds: number) {
    // Reported even if the jump is then dropped: a recording that hasn't loaded ignores it, while
    // a live class passes it on whatever `isVideoLoaded` says. The sign picks the event, so -10
    // gives `SEEK_10_REPLAY`.
    sendMixpanelPlayerControlEvent(session, seconds < 0 ? 'SEEK_10_REPLAY' : 'SEEK_10_FWD');
    const { video, classData } = session.state;
    if (video.isVideoLoaded || classData.isLive) onSeekJump(seconds);
  }

  return (
    <View style={STYLES.row}>
      {canJump && (
        <Animated.View style={{ transform: [{ translateX: Animated.multiply(offset, -1) }] }}>
          <ControlIconButton
            iconName="rewind-10"
            label="Back 10 seconds"
            testID="video_controls_rewind_btn"
            onPress={() => jump(-JUMP_SECONDS)}
          />
        </Animated.View>
      )}
      {hidePlayPause || isDoubtsLoading ? (
        (isWaiting || isDoubtsLoading) && (
          <View style={STYLES.box}>
            <PlayerLoader size={40} color={WHITE} />
          </View>
        )
      ) : (
        <ControlIconButton
          iconName={isPlaying ? 'pause-big' : 'play-big'}
          label={isPlaying ? 'Pause' : 'Play'}
          testID={isPlaying ? 'video_controls_pause_btn' : 'video_controls_play_btn'}
          isWaiting={isWaiting}
          onPress={isPlaying ? session.pause : session.playVideo}
        />
      )}
      {canJump && (
        <Animated.View style={{ transform: [{ translateX: offset }] }}>
          <ControlIconButton
            iconName="forward-10"
            label="Forward 10 seconds"
            testID="video_controls_forward_btn"
            onPress={() => jump(JUMP_SECONDS)}
          />
        </Animated.View>
      )}
    </View>
  );
}

interface ButtonProps {
  readonly iconName: KvGlyph;
  readonly label: string;
  readonly testID: string;
  /** Shows a loader and ignores presses, but stays, since it may have the focus. */
  readonly isWaiting?: boolean;
  readonly onPress: () => void;
}

/**
 * Play and pause are one element with changing props, so React keeps it mounted, and the focus
 * with it, when the icon changes.
 */
function ControlIconButton({ iconName, label, isWaiting = false, onPress, ...button }: ButtonProps) {
  const { WHITE } = usePlayerTheme();
  return (
    <Pressable
      {...button}
      role="button"
      aria-label={label}
      aria-busy={isWaiting}
      aria-disabled={isWaiting}
      onPress={isWaiting ? undefined : onPress}
      style={({ pressed }) => [STYLES.box, pressed && STYLES.pressed]}
    >
      {isWaiting ? (
        <PlayerLoader size={40} color={WHITE} />
      ) : (
        <KvIcon name={iconName} size={moderateScale(40)} color={WHITE} />
      )}
    </Pressable>
  );
}

/**
 * The loader without a button uses the same `box`, so the middle keeps its size. `box-none` on the
 * row lets taps between the buttons reach what lies behind.
 */
const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', pointerEvents: 'box-none' },
  box: {
    width: shortScale(80),
    height: shortScale(80),
    marginHorizontal: 4,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { backgroundColor: '#ffffff33' },
});
