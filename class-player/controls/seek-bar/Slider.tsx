import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { getFormattedTime } from '@kovani/class-player/utils/texts';
import { keySteps } from '@kovani/platform/ui/keySteps';
import { type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { THUMB_SIZE } from './seekRules';

interface Props {
  readonly value: number;
  readonly maximum: number;
  readonly disabled: boolean;
  readonly onSlidingStart: () => void;
  readonly onValueChange: (value: number) => void;
  readonly onSlidingComplete: (value: number) => void;
  /** An arrow key, or a screen reader's swipe: 1 forwards, -1 back. */
  readonly onStep: (direction: number) => void;
  readonly onWidthChange: (width: number) => void;
  /** Drawn over the range of the thumb's centre. */
  readonly children?: ReactNode;
}

const STEPS = [{ name: 'increment' }, { name: 'decrement' }];

export function Slider({ value, maximum, disabled, children, ...on }: Props) {
  const [{ width }, onLayout] = useSize();
  // `locationX` is unreliable once the finger leaves the view, so moves are measured on the page.
  const drag = useRef({ left: 0, value: 0 });
  const percent = `${maximum > 0 ? (100 * value) / maximum : 0}%` as const;

  function follow({ nativeEvent }: GestureResponderEvent) {
    const fraction =
      (nativeEvent.pageX - drag.current.left - THUMB_SIZE / 2) / Math.max(1, width - THUMB_SIZE);
    drag.current.value = Math.min(1, Math.max(0, fraction)) * maximum;
    on.onValueChange(drag.current.value);
  }
  const complete = () => on.onSlidingComplete(drag.current.value);

  return (
    <View style={STYLES.slider}>
      <View
        accessible
        role="slider"
        aria-label="Class position"
        aria-disabled={disabled}
        aria-valuemin={0}
        aria-valuemax={Math.floor(maximum)}
        aria-valuenow={Math.floor(value)}
        aria-valuetext={getFormattedTime(value)}
        {...(!disabled && keySteps(on.onStep))}
        accessibilityActions={STEPS}
        onAccessibilityAction={({ nativeEvent }) =>
          on.onStep(nativeEvent.actionName === 'increment' ? 1 : -1)
        }
        testID="seek_bar"
        style={STYLES.touchArea}
        onLayout={(event) => {
          onLayout(event);
          on.onWidthChange(event.nativeEvent.layout.width);
        }}
        onStartShouldSetResponder={() => !disabled && maximum > 0}
        onResponderTerminationRequest={() => false}
        onResponderGrant={(event) => {
          drag.current.left = event.nativeEvent.pageX - event.nativeEvent.locationX;
          on.onSlidingStart();
          follow(event);
        }}
        onResponderMove={follow}
        onResponderRelease={complete}
        onResponderTerminate={complete}
      >
        <View style={[STYLES.track, disabled && STYLES.faded]}>
          <View style={[STYLES.played, { width: percent }]} />
          <View style={[STYLES.thumb, { left: percent }, disabled && STYLES.greyThumb]} />
        </View>
      </View>
      <View style={STYLES.above}>{children}</View>
    </View>
  );
}

const TRACK = 3;

const STYLES = StyleSheet.create({
  slider: { flex: 1, height: 44 },
  touchArea: { flex: 1, justifyContent: 'center', paddingHorizontal: THUMB_SIZE / 2, cursor: 'pointer' },
  track: { height: TRACK, borderRadius: TRACK, backgroundColor: '#FFFFFF4D', pointerEvents: 'none' },
  played: { height: TRACK, borderRadius: TRACK, backgroundColor: '#FFFFFF' },
  thumb: {
    position: 'absolute',
    top: (TRACK - THUMB_SIZE) / 2,
    marginLeft: -THUMB_SIZE / 2,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    backgroundColor: '#FFFFFF',
  },
  faded: { opacity: 0.5 },
  greyThumb: { backgroundColor: '#9E9E9E' },
  above: {
    position: 'absolute',
    left: THUMB_SIZE / 2,
    right: THUMB_SIZE / 2,
    bottom: 22 - TRACK / 2,
    height: 32,
    pointerEvents: 'box-none',
  },
});
