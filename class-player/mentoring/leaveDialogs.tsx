/*
 * Asks learners to confirm that they want to leave. The session opens the dialog through
 * `showLeaveSessionDialog` when it holds back a close; staying only clears that flag, while the
 * other buttons call `leave`, which ends the session and carries on with the close.
 * `LeaveSessionDialog` picks the texts and buttons for the booking, and `LeaveSessionBottomDialog`
 * draws them in a sheet that slides in and out.
 */
import { ButtonGroup } from '@kovani/class-player/kit/ButtonGroup';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { box, circle, type Drawing, Illustration } from '@kovani/class-player/kit/Illustration';
import type { PlayerButtonProps } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { Animated, StyleSheet, View } from 'react-native';
import { useMentoring } from './MentoringSession';
import type { Booking } from './rules';
import { LIVE_MENTORING_STRINGS } from './strings';

const { LEAVE_DIALOG, LEAVE_QMV_FREE_TRIAL_DIALOG: FREE_TRIAL } = LIVE_MENTORING_STRINGS;

const GIFT: Drawing = [
  { d: box(19, 22, 34, 24), fill: 'BOOKMARK_FADED', stroke: 'BLUE' },
  { d: box(16, 14, 40, 9), fill: 'BG_MAIN', stroke: 'BLUE' },
  { d: `M36 14v32${circle(30, 8, 5)}${circle(42, 8, 5)}`, stroke: 'ORANGE' },
];

/**
 * The order matters: sales comes first and has one text, whether or not the mentor is there.
 * During the wait, paid and free sessions read the same. A free trial gets here only when it makes
 * way for another class.
 */
function describeLeaving({ kind }: Booking, hasMentorJoined: boolean): string {
  if (kind === 'sales') return LEAVE_DIALOG.DESCRIPTION_SALES;
  if (!hasMentorJoined) return LEAVE_DIALOG.DESCRIPTION_WAITING;
  return kind === 'paid' ? LEAVE_DIALOG.DESCRIPTION_PAID : LEAVE_DIALOG.DESCRIPTION;
}

export function LeaveSessionDialog() {
  const { booking, leave, update } = useMentoring();
  const isOpen = useClassSelector((state) => state.mentoring.showLeaveSessionDialog);
  const hasMentorJoined = useClassSelector((state) => state.mentoring.liveMentoringPublisherJoined);
  const isLeavingForClass = useClassSelector((state) => state.mentoring.isLeavingForClass);
  // Leaves the session running. The close that was held back isn't carried out, and the next
  // question replaces it.
  const hide = () => update({ showLeaveSessionDialog: false });
  // The free-trial offer would send the host to a next step of its own, which doesn't fit a
  // learner who is on the way to another class. That case gets the plain question.
  if (booking.kind !== 'freeTrial' || isLeavingForClass) {
    return (
      <LeaveSessionBottomDialog
        isOpen={isOpen}
        onDismiss={hide}
        title={LEAVE_DIALOG.TITLE}
        description={describeLeaving(booking, hasMentorJoined)}
        secondary={{ text: LEAVE_DIALOG.STAY_BUTTON, onPress: hide }}
        primary={{ text: LEAVE_DIALOG.END_BUTTON, type: 'DANGER', onPress: () => leave() }}
      />
    );
  }
  // A total of 0 counts like a missing one: the button for a new session goes away, and the
  // description changes with it.
  const hasSessions = Boolean(booking.totalSessions);
  return (
    <LeaveSessionBottomDialog
      isOpen={isOpen}
      onDismiss={hide}
      title={FREE_TRIAL.TITLE}
      description={
        hasSessions ? FREE_TRIAL.DESCRIPTION_WITH_FREE_TRIAL : FREE_TRIAL.DESCRIPTION_WITHOUT_FREE_TRIAL
      }
      image={GIFT}
      secondary={
        hasSessions
          ? { text: FREE_TRIAL.NEW_SESSION_BUTTON, onPress: () => leave('BOOK_NEW_SESSION') }
          : undefined
      }
      primary={{ text: FREE_TRIAL.FREE_TRIAL_BUTTON, onPress: () => leave('START_FREE_TRIAL') }}
    />
  );
}

interface Props {
  /**
   * Turning this off starts the closing movement; the sheet is removed only after that.
   */
  readonly isOpen: boolean;
  readonly title: string;
  readonly description: string;
  readonly image?: Drawing;
  readonly primary: PlayerButtonProps;
  /**
   * Without it, the primary button stands alone.
   */
  readonly secondary?: PlayerButtonProps;
  /**
   * Called by the back key and by a tap on the veil. It must lead to `isOpen` being false, since
   * the sheet doesn't close itself.
   */
  readonly onDismiss: () => void;
}

function LeaveSessionBottomDialog({
  isOpen,
  title,
  description,
  image,
  primary,
  secondary,
  onDismiss,
}: Props) {
  const { BG_MAIN, TEXT_SECONDARY } = usePlayerTheme();
  const { progress, isMounted } = useSlide(isOpen, 200);
  // Listens only while the dialog is open, so that a closed one doesn't take the back key from the
  // session. It has to stay above the early return, as a hook.
  useBackKey(onDismiss, isOpen);
  if (!isMounted) return null;
  // Starts 280 below the edge and ends in place: at a progress of 0.25 the sheet is still 210 too
  // low.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [280, 0] });
  // The caller's properties are spread last, so a `type` of its own replaces 'SECONDARY'.
  const buttons = [
    ...(secondary ? [{ key: 'secondary', type: 'SECONDARY' as const, ...secondary }] : []),
    { key: 'primary', ...primary },
  ];
  // While the sheet slides out it is still mounted over the class, so `closing` lets touches
  // through to what lies below.
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.frame, !isOpen && STYLES.closing]}>
      <Animated.View style={[StyleSheet.absoluteFill, STYLES.veil, { opacity: progress }]}>
        <Pressable role="button" aria-label="Dismiss" style={STYLES.grow} onPress={onDismiss} />
      </Animated.View>
      <Animated.View
        role="alertdialog"
        style={[STYLES.sheet, { backgroundColor: BG_MAIN, transform: [{ translateY }] }]}
      >
        <View style={[STYLES.handle, { backgroundColor: TEXT_SECONDARY }]} />
        <View style={STYLES.row}>
          <Beginning slidesIn label={`${title}. ${description}`} of="question" style={STYLES.grow}>
            <ThemedText size={20} weight="semibold">
              {title}
            </ThemedText>
            <ThemedText size={14} color="TEXT_SECONDARY">
              {description}
            </ThemedText>
          </Beginning>
          {image && <Illustration drawing={image} height={56} />}
        </View>
        <ButtonGroup buttonConfigs={buttons} />
      </Animated.View>
      {isOpen && <TapGuard />}
    </View>
  );
}

/**
 * The veil's colour is black with an alpha of CC, 204 of 255 or 80%. The animated opacity
 * multiplies it, so at half progress it covers 40%.
 */
const STYLES = StyleSheet.create({
  frame: { justifyContent: 'flex-end', overflow: 'hidden' },
  closing: { pointerEvents: 'none' },
  veil: { backgroundColor: '#000000CC' },
  sheet: { gap: 20, padding: 16, paddingTop: 12, borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  handle: { alignSelf: 'center', width: 24, height: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  grow: { flex: 1 },
});
