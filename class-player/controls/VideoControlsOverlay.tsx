/*
 * Lays the dimmed controls over the class and fades them in and out with the store's visibility
 * rule. A separate toggle stays outside the fading layer, so that keys and screen readers can open
 * the controls while they are hidden. Inside the layer, a picker takes the place of all other
 * controls until it is closed. Two holds on the session keep the controls up, one while a key has
 * the focus and one while a picker is open, and each has to be ended by the function that the
 * session returned for it.
 */
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { useFade } from '@kovani/class-player/kit/hooks/useFade';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { useScreenReader } from '@kovani/platform/device/screenReader';
import { isKeyFocus } from '@kovani/platform/ui/isKeyFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { areControlsVisible, canControlPlayback, isSeekBarShown } from './controlRules';
import { DoubtControls } from './doubt/DoubtControls';
import { DoubtAnswerCard, DoubtSuggestion } from './doubt/doubtCards';
import type { DoubtClip } from './doubt/doubtClip';
import { CONTROLS_FADE_MS } from './FadesUnderControls';
import { PlayPauseControl } from './PlayPauseControl';
import { PlaybackSpeedPicker, VideoQualityPicker } from './pickers';
import { sendMixpanelPlayerControlEvent } from './playbackOptions';
import { SeekBar, type SeekBarHandle } from './seek-bar/SeekBar';
import { VideoTitleBar } from './VideoTitleBar';

interface Props {
  /** Given by the doubt player. */
  readonly doubt?: DoubtClip;
}

/** Shows a doubt-mode recording's back button and a loader, until it has loaded or a card says what is wrong. */
const selectIsDoubtsLoading = ({ classData, screen }: ClassState) =>
  classData.isDoubtMode === true && !screen.hasClassLoaded && !screen.showRetry && !screen.isBoardHidden;

/** The dimmed layer of controls over the class, and the button that opens it without a tap on the picture. */
export const VideoControlsOverlay = memo(function VideoControlsOverlay({ doubt }: Props) {
  const isDoubtsLoading = useClassSelector(selectIsDoubtsLoading);
  // The hook stands on the left of `||`, as on the right it would be skipped while a doubt loads,
  // and React needs the same hooks in each render.
  const isVisible = useClassSelector(areControlsVisible) || isDoubtsLoading;
  // The layer can be drawn while `isVisible` is already false, as during the fade-out; its
  // `pointerEvents` are `none` then, so touches reach the class behind.
  const { opacity, isDrawn } = useFade(isVisible, CONTROLS_FADE_MS);
  // Focus and blur events bubble, so the handlers on the outer view serve the toggle and each
  // control in the layer. Moving from one control to the next ends the hold and takes a new one.
  const { hold, release } = useControlsHold(isVisible);
  const { onScreenTap } = useClass();
  return (
    <View
      collapsable={false}
      style={[StyleSheet.absoluteFill, STYLES.frame]}
      onFocus={(event) => isKeyFocus(event) && hold()}
      onBlur={release}
    >
      {!isDoubtsLoading && (
        <ControlsToggle
          text={isVisible ? 'Hide controls' : 'Show controls'}
          onPress={() => {
            // The toggle may have the focus already, in which case no further focus event would
            // take the hold, so the press takes it. If the press hides the controls, the effect in
            // `useControlsHold` ends the hold again.
            onScreenTap();
            hold();
          }}
        />
      )}
      {isDrawn && (
        <Animated.View
          testID="video_controls"
          aria-label="Video Controls"
          style={[
            StyleSheet.absoluteFill,
            STYLES.layer,
            { opacity, pointerEvents: isVisible ? 'auto' : 'none' },
          ]}
        >
          <Controls doubt={doubt} isVisible={isVisible} isDoubtsLoading={isDoubtsLoading} />
        </Animated.View>
      )}
    </View>
  );
});

interface ToggleProps {
  readonly text: string;
  readonly onPress: () => void;
}

/**
 * For keys and screen readers, and visible only to keys. Touches go to the class behind it, which does the same, unless a
 * screen reader explores by touch.
 */
function ControlsToggle({ text, onPress }: ToggleProps) {
  // Decides only whether the text is drawn; `aria-label` names the button for screen readers all
  // the time.
  const [hasKeyFocus, setKeyFocus] = useState(false);
  const isExplored = useScreenReader();
  return (
    <Pressable
      role="button"
      aria-label={text}
      style={[STYLES.toggle, isExplored && STYLES.explorable]}
      onFocus={(event) => setKeyFocus(isKeyFocus(event))}
      onBlur={() => setKeyFocus(false)}
      onPress={onPress}
    >
      {hasKeyFocus && (
        <ThemedText weight="semibold" color="WHITE" style={STYLES.toggleText}>
          {text}
        </ThemedText>
      )}
    </Pressable>
  );
}

/** Keeps the controls while a key has the focus on one of them. */
function useControlsHold(isVisible: boolean) {
  const { holdVideoControls } = useClass();
  // Ends the current hold; undefined while there is none.
  const stop = useRef<Stop>(undefined);
  const hold = () => {
    // A second focus during a hold must not take another one, as its stop function would overwrite
    // the first, which could then never be called.
    stop.current ??= holdVideoControls();
  };
  // Has to stay the same function between renders, because the effect below depends on it: a new
  // one each time would run the cleanup, and end the hold, on the next render. Calling it without
  // a hold does nothing.
  const release = useCallback(() => {
    stop.current?.();
    stop.current = undefined;
  }, []);
  // What goes with the focus on it reports no blur.
  useEffect(() => (isVisible ? release : undefined), [isVisible, release]);
  return { hold, release };
}

/**
 * Returns a new object on each call, so it is used with `shallowEqual`; otherwise each change in
 * the store would redraw the controls. `hidePlayPause` needs `isLive`, so a recording keeps its
 * pause button even if the class was a low-latency one.
 */
const select = (state: ClassState) => ({
  showControls: canControlPlayback(state),
  isSeekable: isSeekBarShown(state),
  isDoubtMode: state.classData.isDoubtMode === true,
  isDoubtBrowse: state.classData.isDoubtBrowse === true,
  isOffline: state.screen.errorStatus === ERROR_STATUS.NO_INTERNET,
  hidePlayPause: state.classData.isLive && isLowLatencyClass(state),
});

interface ControlsProps extends Props {
  readonly isVisible: boolean;
  readonly isDoubtsLoading: boolean;
}

/**
 * Mounted only while the layer is drawn, so an open picker is forgotten when the controls go.
 */
function Controls({ doubt, isVisible, isDoubtsLoading }: ControlsProps) {
  const session = useClass();
  const { showControls, isSeekable, isDoubtMode, isDoubtBrowse, isOffline, hidePlayPause } = useClassSelector(
    select,
    shallowEqual,
  );
  const [picker, setPicker] = useState<'speed' | 'quality'>();
  // Links the jump buttons to the seek bar, which knows the position. It is null while no seek bar
  // is shown, and a jump then does nothing.
  const seekBar = useRef<SeekBarHandle>(null);

  function openPicker(kind: 'speed' | 'quality') {
    // Only the speed picker is reported here; opening the quality picker sends no event from this
    // function.
    if (kind === 'speed') sendMixpanelPlayerControlEvent(session, 'PLAYBACK_SPEED');
    setPicker(kind);
  }

  const closePicker = () => setPicker(undefined);
  const isPicking = picker !== undefined;
  // The function returned by `holdVideoControls` serves as the effect's cleanup, so the hold ends
  // when the picker closes and also when the controls are unmounted with a picker open.
  useEffect(() => (isPicking ? session.holdVideoControls() : undefined), [isPicking, session]);

  // Must stay below the hooks, since leaving earlier would change their number between renders.
  if (picker === 'speed') return <PlaybackSpeedPicker onClose={closePicker} />;
  if (picker === 'quality') return <VideoQualityPicker onClose={closePicker} />;
  // The ground comes first, so it lies behind the other controls and gets the taps that miss them.
  // Keys and screen readers skip it, as the toggle does the same for them.
  return (
    <>
      <Pressable
        accessible={false}
        focusable={false}
        tabIndex={-1}
        style={[StyleSheet.absoluteFill, STYLES.ground]}
        onPress={session.onScreenTap}
      />
      {!doubt?.isSheetOpen && (
        <>
          <View style={[StyleSheet.absoluteFill, STYLES.centre]}>
            {((showControls && !isOffline) || isDoubtsLoading) && (
              <PlayPauseControl
                isVisible={isVisible}
                isDoubtsLoading={isDoubtsLoading}
                hidePlayPause={hidePlayPause}
                onSeekJump={(seconds) => seekBar.current?.jumpSeek(seconds)}
              />
            )}
          </View>
          <VideoTitleBar
            title={doubt?.title}
            showDoubtQuestionBtn={doubt?.hasQuestion ?? session.props.doubtQuestionImageUrl !== ''}
            onSpeedControlPressed={() => openPicker('speed')}
            onVideoQualityOptionsPressed={() => openPicker('quality')}
          />
        </>
      )}
      <View style={STYLES.bottom}>
        {isSeekable && isDoubtMode && (
          <DoubtControls
            rated={isDoubtBrowse ? doubt : undefined}
            onSpeedControlPressed={() => openPicker('speed')}
          />
        )}
        {isSeekable && <SeekBar ref={seekBar} />}
        {doubt && isDoubtBrowse && <DoubtSuggestion doubt={doubt} />}
        {doubt && !isDoubtBrowse && showControls && <DoubtAnswerCard doubt={doubt} />}
      </View>
    </>
  );
}

/**
 * `box-none` on `frame`, `centre` and `bottom` is what lets a tap between the controls through:
 * these views cover wide areas, and would otherwise keep the tap from the ground or the class.
 * `bottom` fills the height left under the title bar and puts its content at the lower end.
 */
const STYLES = StyleSheet.create({
  frame: { pointerEvents: 'box-none' },
  toggle: {
    position: 'absolute',
    top: 56,
    left: 16,
    minWidth: 48,
    minHeight: 40,
    justifyContent: 'center',
    borderRadius: 8,
    // Comes before the controls for the Tab key, but lies above their dimmed ground.
    zIndex: 1,
    pointerEvents: 'none',
  },
  explorable: { pointerEvents: 'auto' },
  toggleText: { paddingHorizontal: 12, paddingVertical: 10, borderRadius: 8, backgroundColor: '#000000cc' },
  layer: { backgroundColor: '#000000a6', overflow: 'hidden' },
  ground: { cursor: 'auto' },
  centre: { justifyContent: 'center', pointerEvents: 'box-none' },
  bottom: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
});
