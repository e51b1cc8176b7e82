import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { TimeText } from '@kovani/class-player/kit/TimeText';
import { isLowLatencyClass, isRewound } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { setSeekBarWidth } from '@kovani/class-player/store/slices/learnerNotes';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { isSeekBarEnabled } from '../controlRules';
import { sendMixpanelPlayerControlEvent } from '../playbackOptions';
import { SeekBarNoteMarkers } from './SeekBarNoteMarkers';
import { Slider } from './Slider';
import { jumpTarget, shownPosition } from './seekRules';

export interface SeekBarHandle {
  jumpSeek(seconds: number): void;
}

const select = (state: ClassState) => ({
  isReplay: state.classData.isReplay,
  isDoubtMode: state.classData.isDoubtMode === true,
  isAtLiveEdge: state.classData.isLive && !isRewound(state),
  isLowLatency: isLowLatencyClass(state),
  duration: state.video.videoDuration,
  isEnabled: isSeekBarEnabled(state),
});

export function SeekBar({ ref }: { readonly ref?: Ref<SeekBarHandle> }) {
  const session = useClass();
  const facts = useClassSelector(select, shallowEqual);
  const { isReplay, duration } = facts;
  const [position, setPosition] = useState(session.clock.position);
  const [dragValue, setDragValue] = useState<number>();
  const isDragging = useRef(false);
  useEffect(() => session.clock.onSecond(setPosition).remove, [session]);
  useEffect(
    () => () => {
      // The bar can go in mid-drag, when a sheet opens; no seek follows then.
      if (isDragging.current) session.update({ isSeeking: false });
    },
    [session],
  );

  function startSeek() {
    isDragging.current = true;
    session.stopVideoControlTimer();
    session.onSeekStart();
  }

  function seek(target: number) {
    isDragging.current = false;
    setDragValue(undefined);
    setPosition(target);
    session.startVideoControlTimer();
    session.seek(target);
  }

  function jumpSeek(seconds: number) {
    const target = jumpTarget(duration, position, seconds);
    if (target === undefined) return;
    startSeek();
    seek(target);
  }
  useImperativeHandle(ref, () => ({ jumpSeek }));

  const value = dragValue ?? shownPosition(facts, position);
  const timeBox = { minWidth: facts.isDoubtMode ? 40 : 60 };
  return (
    <View style={STYLES.row}>
      {isReplay && (
        <View style={[STYLES.time, timeBox]}>
          <TimeText numSeconds={value} automationId="elapsed_time" />
        </View>
      )}
      <Slider
        value={value}
        maximum={Number.isFinite(duration) ? duration : 0}
        disabled={!facts.isEnabled}
        onSlidingStart={startSeek}
        onValueChange={setDragValue}
        onSlidingComplete={(target) => {
          sendMixpanelPlayerControlEvent(session, 'SEEK');
          seek(target);
        }}
        onWidthChange={(width) => session.store.dispatch(setSeekBarWidth(width))}
        onStep={(direction) => jumpSeek(10 * direction)}
      >
        {isReplay && <SeekBarNoteMarkers duration={duration} />}
      </Slider>
      {isReplay ? (
        <View style={[STYLES.time, timeBox]}>
          <TimeText numSeconds={duration} automationId="total_time" />
        </View>
      ) : (
        <LiveSign isAtEdge={facts.isAtLiveEdge} isLowLatency={facts.isLowLatency} />
      )}
    </View>
  );
}

/** Says that the class is at its live edge, or takes the learner there. */
function LiveSign({
  isAtEdge,
  isLowLatency,
}: {
  readonly isAtEdge: boolean;
  readonly isLowLatency: boolean;
}) {
  const { goLive, startVideoControlTimer } = useClass();
  const { RED, WHITE, BLACK, TRANSPARENT } = usePlayerTheme();
  const atEdge = isLowLatency
    ? { text: 'LIVE', color: '#EEEEEE', fill: TRANSPARENT, dot: STYLES.glowing }
    : { text: 'LIVE', color: WHITE, fill: RED, dot: STYLES.white };
  const look = isAtEdge ? atEdge : { text: 'GO LIVE', color: BLACK, fill: WHITE, dot: undefined };
  return (
    <Pressable
      role={isAtEdge ? undefined : 'button'}
      aria-label={isAtEdge ? undefined : 'Go live'}
      // Still the same element, so that it keeps the focus, but no longer a button; a disabled one would be read as such.
      focusable={!isAtEdge}
      hitSlop={10}
      onPress={() => {
        startVideoControlTimer();
        if (!isAtEdge) goLive();
      }}
      style={[STYLES.chip, { backgroundColor: look.fill }]}
    >
      {look.dot && <View style={[STYLES.dot, look.dot]} />}
      <ThemedText weight="bold" size={11} style={{ color: look.color }}>
        {look.text}
      </ThemedText>
    </Pressable>
  );
}

const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, marginHorizontal: 16, marginBottom: 6 },
  time: { alignItems: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minWidth: 56,
    minHeight: 24,
    marginLeft: 12,
    paddingHorizontal: 6,
    borderRadius: 4,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  white: { backgroundColor: '#FFFFFF' },
  glowing: { width: 6, height: 6, backgroundColor: 'rgba(225, 0, 45, 0.9)', boxShadow: '0 0 6px 1px red' },
});
