/*
 * Draws the bar over the top of a mentoring session: a close button, the mentor's name with a
 * voice icon, and the time left. Two rules, fed with the class state and the booking, decide
 * whether the bar is shown and whether it shrinks to the close button alone. Sales calls show the
 * mentor's avatar and no timer; other kinds show the timer and no avatar. The close button and the
 * back key share one handler from the mentoring session.
 */
import { OnCallIcon } from '@kovani/class-player/kit/callIcons';
import { useNow } from '@kovani/class-player/kit/hooks/useNow';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getPublisherName } from '@kovani/class-player/utils/people';
import { getMinutes, padZero } from '@kovani/class-player/utils/texts';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { readText } from '@kovani/platform/read';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';
import { useMentoring } from './MentoringSession';
import { shouldShowCloseIconOnly, shouldShowTitleBar, timerState } from './rules';

/**
 * In half a second the icon fades to 0.6 and shrinks from 1.1 to 0.7 of its size, over and over.
 */
const SPEAKING: Movement = { milliseconds: 500, opacity: [1, 0.6], scale: [1.1, 0.7], repeats: true };

export function LiveMentoringTitleBar() {
  const { TEXT_PRIMARY, BG_MAIN, BORDER } = usePlayerTheme();
  const { booking, onCloseLiveMentoringTitleBar } = useMentoring();
  const isShown = useClassSelector((state) => shouldShowTitleBar(state, booking));
  const showCloseIconOnly = useClassSelector((state) => shouldShowCloseIconOnly(state, booking));
  // Called before the early return, as hooks must run on every render, so the back key is handled
  // even while the bar is hidden.
  useBackKey(onCloseLiveMentoringTitleBar);
  if (!isShown) return null;
  const isSales = booking.kind === 'sales';
  return (
    <View
      style={[
        STYLES.bar,
        !showCloseIconOnly && { backgroundColor: BG_MAIN, borderBottomWidth: 1, borderColor: BORDER },
      ]}
    >
      <Pressable role="button" aria-label="Leave session" hitSlop={12} onPress={onCloseLiveMentoringTitleBar}>
        <KvIcon name="close" size={24} color={TEXT_PRIMARY} />
      </Pressable>
      {!showCloseIconOnly && <Mentor hasAvatar={isSales} />}
      {!showCloseIconOnly && !isSales && <LiveMentoringSessionTimer />}
    </View>
  );
}

function Mentor({ hasAvatar }: { readonly hasAvatar: boolean }) {
  const publisher = useClassSelector((state) => state.mentoring.publisher);
  const isTalking = useClassSelector((state) => state.mentoring.isEducatorTalking);
  const name = getPublisherName(publisher);
  const avatar = readText(publisher.avatar);
  // A missing name hides the voice icon too, and the avatar needs both a sales call and a picture.
  return (
    <View style={STYLES.mentor}>
      {hasAvatar && avatar !== '' && <PlayerAvatar size={20} name={name} avatar={avatar} />}
      <ThemedText size={16} weight="semibold" numberOfLines={1} style={STYLES.name}>
        {name}
      </ThemedText>
      {name !== '' && <VoiceAnimationIcon isTalking={isTalking} />}
    </View>
  );
}

function VoiceAnimationIcon({ isTalking }: { readonly isTalking: boolean }) {
  const { GREEN, TEXT_TERTIARY } = usePlayerTheme();
  const icon = <OnCallIcon size={16} color={isTalking ? GREEN : TEXT_TERTIARY} />;
  // The wrapper is there only while the mentor talks, so silence ends the movement and leaves the
  // icon at its normal size.
  return isTalking ? <Motion movement={SPEAKING}>{icon}</Motion> : icon;
}

/**
 * Follows the clock in a component of its own, so a tick doesn't render the whole bar again.
 */
function LiveMentoringSessionTimer() {
  const { classClock } = useClass();
  const timing = useClassSelector((state) => state.mentoring.timing);
  const now = useNow(classClock);
  const timer = timerState(timing, now);
  // Nothing is shown without a timer state or once the phase is `over`; the `extra` phase still
  // counts, in red.
  if (!timer || timer.phase === 'over') return null;
  // The remaining time is in seconds: for 125 the part after the colon is 125 % 60 = 5, padded to
  // two digits.
  const { timeRemaining, phase } = timer;
  return (
    <ThemedText
      size={16}
      weight="semibold"
      role="timer"
      color={phase === 'extra' ? 'RED_TEXT' : 'TEXT_PRIMARY'}
      style={STYLES.time}
    >
      {`${padZero(getMinutes(timeRemaining))}:${padZero(timeRemaining % 60)}`}
    </ThemedText>
  );
}

/**
 * With `box-none` the bar itself takes no touches, only its children do, so the canvas beside the
 * lone close button can still be used. The timer's digits have equal widths, which keeps it from
 * jittering as it counts.
 */
const STYLES = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    height: 52,
    paddingHorizontal: 16,
    pointerEvents: 'box-none',
  },
  mentor: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  time: { fontVariant: ['tabular-nums'] },
});
