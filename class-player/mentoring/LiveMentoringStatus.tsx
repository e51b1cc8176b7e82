/*
 * Turns the class state into at most one view over the canvas: a waiting or end card, a dialog
 * with a button, or a banner. `pickStatus` reduces the state to one word and `LiveMentoringStatus`
 * maps that word to a view. Lower-case words have views of their own, while upper-case ones are
 * keys of the banner texts. The waiting and end cards then choose their wording by the booking's
 * kind and read the mentor from the store.
 */
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { byName } from '@kovani/class-player/utils/byName';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Animated, StyleSheet } from 'react-native';
import { FeedbackFooter } from './feedback';
import { LiveMentoringConnectionView } from './LiveMentoringConnectionView';
import { BottomBar, LiveMentoringActionBar, LiveMentoringDialog } from './LiveMentoringDialog';
import { useMentoring } from './MentoringSession';
import { QMV_FOR_SALES_STRINGS, QMV_FREE_TRIAL_MESSAGES, LIVE_MENTORING_STRINGS as TEXTS } from './strings';

/**
 * Returns undefined when nothing should cover the canvas. The microphone is tested first, so a
 * missing one hides every error status, even that of a completed session.
 */
function pickStatus({ screen: { errorStatus, connectionState, showRetry }, mentoring }: ClassState) {
  if (mentoring.isMicrophoneMissing) return 'microphone';
  switch (errorStatus) {
    case ERROR_STATUS.COMPLETED:
      return 'ended';
    case ERROR_STATUS.CANCELLED:
      return 'cancelled';
    case ERROR_STATUS.NO_INTERNET:
      return 'offline';
    case ERROR_STATUS.DATA_FAIL:
      return 'failed';
    case ERROR_STATUS.MULTIPLE_DEVICES:
    case 'connectedInDifferentTab':
      return 'otherDevice';
    case ERROR_STATUS.NOT_STARTED:
      return 'waiting';
    case ERROR_STATUS.LOADING_SLIDES:
      return 'LOADING_SLIDES';
    case ERROR_STATUS.CONNECTION_STATE:
      // Until `learnerConnectedOnCall` is set, this error shows the waiting card. Afterwards a
      // banner tells waiting for the mentor apart from reconnecting.
      if (!mentoring.learnerConnectedOnCall) return 'waiting';
      return connectionState === 'WAITING_FOR_EDUCATOR' ? 'WAITING_FOR_MENTOR' : 'RECONNECTING';
    default:
      // With no error matched above, the waiting card stays until there is a connection state.
      // `showRetry` removes it as well, so with no connection state and `showRetry` set, nothing
      // is drawn here.
      return connectionState || showRetry ? undefined : 'waiting';
  }
}

/** The session's state, over the canvas. */
export function LiveMentoringStatus() {
  const { onRetry } = useClass().props;
  const { checkMicrophoneAgain } = useMentoring();
  const status = useClassSelector(pickStatus);
  switch (status) {
    case undefined:
      return null;
    case 'waiting':
      return <WaitingCard />;
    case 'ended':
    case 'cancelled':
      return <EndView isCancelled={status === 'cancelled'} />;
    case 'microphone':
      return <LiveMentoringDialog type="MICROPHONE_DIALOG" onAction={checkMicrophoneAgain} />;
    case 'offline':
      return <LiveMentoringDialog type="NO_INTERNET_DIALOG" onAction={onRetry} />;
    case 'otherDevice':
      return <LiveMentoringDialog type="OTHER_DEVICE_DIALOG" onAction={onRetry} />;
    case 'failed':
      return <LiveMentoringRetry />;
    default:
      // Only the upper-case words get this far. A new status needs a case above or a banner text
      // under the same name.
      return <LiveMentoringInfoBanner statusText={TEXTS.INFO_BANNER_STATUS[status]} />;
  }
}

export function LiveMentoringRetry() {
  return <LiveMentoringDialog type="TRY_AGAIN_DIALOG" onAction={useClass().props.onRetry} />;
}

function WaitingCard() {
  const { kind } = useMentoring().booking;
  const publisher = useClassSelector((state) => state.mentoring.publisher);
  if (kind === 'sales') {
    const { EXPERT_COUNCELLER, CONNECTING } = QMV_FOR_SALES_STRINGS;
    return (
      <LiveMentoringConnectionView
        publisher={publisher}
        look="calling"
        subText={EXPERT_COUNCELLER}
        connectingText={CONNECTING}
      />
    );
  }
  // Sales bookings have returned above, so the free trial is the only kind left with its own text.
  const { WAITING_FOR_MENTOR } = kind === 'freeTrial' ? QMV_FREE_TRIAL_MESSAGES : TEXTS;
  return <LiveMentoringConnectionView publisher={publisher} subText={WAITING_FOR_MENTOR} />;
}

function EndView({ isCancelled }: { readonly isCancelled: boolean }) {
  const { booking, leave } = useMentoring();
  const publisher = useClassSelector((state) => state.mentoring.publisher);
  const { kind } = booking;
  // The free trial returns early with its own title and a button, so the refund and feedback parts
  // below don't apply to it. How the session ended decides both the texts and the reason given to
  // `leave`.
  if (kind === 'freeTrial') {
    const { TITLE, DESCRIPTION, BUTTON_TEXT } =
      QMV_FREE_TRIAL_MESSAGES[isCancelled ? 'CLASS_DIDNT_CONNECT' : 'CLASS_COMPLETED'];
    return (
      <>
        <LiveMentoringConnectionView
          publisher={publisher}
          look="inactive"
          titleText={TITLE}
          subText={DESCRIPTION}
        />
        <LiveMentoringActionBar
          title={BUTTON_TEXT}
          action={() => leave(isCancelled ? 'BOOK_NEW_SESSION' : 'START_FREE_TRIAL')}
        />
      </>
    );
  }
  // The kind changes the text of a completed session only; a cancelled one reads the same for all
  // kinds that get here. Under the card, a cancelled booking shows the refund unless its kind is
  // `free`, and a completed sales call shows the feedback footer.
  const { SESSION_ENDED } = kind === 'sales' ? QMV_FOR_SALES_STRINGS : TEXTS;
  return (
    <>
      <LiveMentoringConnectionView
        publisher={publisher}
        look="inactive"
        subText={isCancelled ? TEXTS.SESSION_CANCELLED : SESSION_ENDED}
      />
      {isCancelled && kind !== 'free' && <LiveMentoringRefundInfo />}
      {!isCancelled && kind === 'sales' && <FeedbackFooter />}
    </>
  );
}

function LiveMentoringRefundInfo() {
  const { refundedSessions, totalSessions } = useMentoring().booking;
  const isConfirmed = useClassSelector((state) => state.mentoring.isCancellationConfirmed);
  // Before the cancellation is confirmed no counts are shown, even if the booking already holds
  // them.
  if (!isConfirmed) {
    return (
      <BottomBar>
        <ThemedText size={14} color="TEXT_SECONDARY" centered>
          {TEXTS.REFUND_UNCONFIRMED}
        </ThemedText>
      </BottomBar>
    );
  }
  // Both counts are compared with undefined and not tested for truth, so 0 is a real count: a
  // `totalSessions` of 0 still gets its line.
  return (
    <BottomBar>
      <ThemedText size={14} color="TEXT_SECONDARY" centered>
        {refundedSessions === undefined
          ? TEXTS.SESSION_REFUNDED_DEFAULT
          : TEXTS.SESSION_REFUNDED(refundedSessions)}
      </ThemedText>
      {totalSessions !== undefined && (
        <ThemedText size={14} weight="semibold" centered>
          {TEXTS.SESSION_REMAINING(totalSessions)}
        </ThemedText>
      )}
    </BottomBar>
  );
}

const InfoTypes = byName('INFO', 'ERROR');

interface BannerProps {
  readonly statusText: string;
  readonly infoType?: keyof typeof InfoTypes;
}

function LiveMentoringInfoBanner({ statusText, infoType = InfoTypes.INFO }: BannerProps) {
  const { BG_LIGHT, RED } = usePlayerTheme();
  const isError = infoType === InfoTypes.ERROR;
  const { progress } = useSlide(true, 300);
  // The banner slides down by 28, its own least height, while it fades in. At a progress of 0.5 it
  // is 14 above its place and half opaque.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-28, 0] });
  return (
    <Animated.View
      style={[
        STYLES.banner,
        { backgroundColor: isError ? RED : BG_LIGHT, opacity: progress, transform: [{ translateY }] },
      ]}
    >
      <LiveRegion>
        <ThemedText weight="semibold" color={isError ? 'WHITE' : 'TEXT_PRIMARY'}>
          {statusText.toUpperCase()}
        </ThemedText>
      </LiveRegion>
    </Animated.View>
  );
}

const STYLES = StyleSheet.create({
  banner: {
    position: 'absolute',
    // Below the title bar.
    top: 64,
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: 28,
    paddingHorizontal: 16,
    borderRadius: 14,
  },
});
