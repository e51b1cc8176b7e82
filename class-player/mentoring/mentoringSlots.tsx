/*
 * Builds the elements that a mentoring session puts into the class layout, under the keys content,
 * splash, retry and top. They are created when the module loads and get nothing from the session,
 * so the components here read their data from the class context, the mentoring context and the
 * store, and draw nothing while their state doesn't apply. The booking's kind picks one of two
 * sets: a sales call has its own calling card as splash, followed by a card that says the call is
 * connected. The other slots are the same for every kind of booking.
 */
import { MicrophoneIcon, MutedMicrophoneIcon } from '@kovani/class-player/kit/callIcons';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import type { ClassScreenProps } from '@kovani/class-player/session/classProps';
import { useClass } from '@kovani/class-player/session/useClass';
import { ClassEntrySplash } from '@kovani/class-player/status/ClassEntrySplash';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { Slide } from '@kovani/class-player/timeline/slides';
import { readRecord } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useCallback, useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeedbackScreen } from './feedback';
import { LiveMentoringConnectionView } from './LiveMentoringConnectionView';
import { LiveMentoringRetry, LiveMentoringStatus } from './LiveMentoringStatus';
import { LiveMentoringTitleBar } from './LiveMentoringTitleBar';
import { LeaveSessionDialog } from './leaveDialogs';
import { useMentoring } from './MentoringSession';
import { isCutOff, readBooking, shouldShowCloseIconOnly } from './rules';
import { LIVE_MENTORING_STRINGS, QMV_FOR_SALES_STRINGS } from './strings';

/**
 * The calling card starts without this text and shows it only if the splash is still up after the
 * delay.
 */
const CONNECTING_TEXT_DELAY = 3000;

/**
 * The flag comes from the store, while the change goes through the session's `setMuted`, which is
 * asked for the opposite of what is shown.
 */
function LiveMentoringMuteUnmute() {
  const { BLACK, WHITE } = usePlayerTheme();
  const { booking, setMuted } = useMentoring();
  const isMuted = useClassSelector((state) => state.mentoring.isMuted);
  // Two rules hide the button: there is no running session to speak in, or a retry dialog covers
  // it. The booking matters because a sales call also counts as not running while it connects and
  // while the connected card is up.
  const isHidden = useClassSelector((state) => shouldShowCloseIconOnly(state, booking) || isCutOff(state));
  if (isHidden) return null;
  const Icon = isMuted ? MutedMicrophoneIcon : MicrophoneIcon;
  return (
    <Pressable
      role="button"
      aria-label={isMuted ? 'Unmute' : 'Mute'}
      hitSlop={8}
      style={({ pressed }) => [STYLES.microphone, { backgroundColor: BLACK, opacity: pressed ? 0.8 : 1 }]}
      onPress={() => setMuted(!isMuted)}
    >
      <Icon color={WHITE} />
    </Pressable>
  );
}

/** Pings and other control events leave the board's one slide blank. */
const hasContent = (slides: readonly Slide[]) => slides.length > 1 || Boolean(slides[0]?.events.length);

/** Shows who is speaking until the mentor first uses the board. */
function CallCard() {
  const { player } = useClass();
  const publisher = useClassSelector((state) => state.mentoring.publisher);
  const isStreamed = useClassSelector((state) => state.screen.isCanvasStreaming);
  // A restored history is applied without events, so check again when it has loaded.
  useClassSelector((state) => state.screen.errorStatus);
  // `useSyncExternalStore` subscribes anew whenever it gets another function, so this one has to
  // stay the same for as long as the player does. `remove` is handed over detached from its object
  // and serves as the unsubscribe function.
  const subscribe = useCallback((notify: () => void) => player.onEvent(notify).remove, [player]);
  // The snapshot is a boolean, so an event that doesn't change the answer causes no render. One
  // slide without events gives false, while a second slide gives true even if both are blank.
  const hasBoard = useSyncExternalStore(subscribe, () => hasContent(player.timeline.slidesList));
  return !hasBoard && !isStreamed && <LiveMentoringConnectionView publisher={publisher} />;
}

/** Stands in for the class splash. */
function CallingCard() {
  const { props, onSplashScreenExit } = useClass();
  const isActive = useClassSelector((state) => state.screen.isSplashScreenActive);
  const [connectingText, setConnectingText] = useState('');
  // This card takes the place of the splash, so it has to report the exit itself. If the splash is
  // already inactive on mount, the exit is reported right away.
  useEffect(() => {
    if (!isActive) onSplashScreenExit();
  }, [isActive, onSplashScreenExit]);
  useTimeout(
    () => setConnectingText(QMV_FOR_SALES_STRINGS.CONNECTING),
    isActive ? CONNECTING_TEXT_DELAY : undefined,
  );
  // The card only stops drawing here and stays mounted, which lets the effect above still run when
  // the splash ends.
  if (!isActive) return null;
  // The mentor's details come from the class props here, whereas the other cards take the
  // publisher from the store.
  return (
    <LiveMentoringConnectionView
      publisher={readRecord(props.publisherDetails)}
      look="calling"
      subText={QMV_FOR_SALES_STRINGS.EXPERT_COUNCELLER}
      connectingText={connectingText}
    />
  );
}

function ConnectedCard() {
  // Yields the publisher only while the flag is set, so the check below covers both a flag that is
  // off and a publisher that isn't there.
  const publisher = useClassSelector(
    ({ mentoring }) => mentoring.showConnectedStateForQMVForSalesSession && mentoring.publisher,
  );
  if (!publisher) return null;
  return (
    <LiveMentoringConnectionView
      publisher={publisher}
      look="connected"
      connectingText={QMV_FOR_SALES_STRINGS.CONNECTED}
    />
  );
}

/**
 * The microphone's radius is half its side, 24 of 48, which makes it round. Change the three
 * numbers together.
 */
const STYLES = StyleSheet.create({
  joining: { alignItems: 'center', gap: 16 },
  microphone: {
    position: 'absolute',
    bottom: 24,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 48,
    height: 48,
    borderRadius: 24,
  },
});

/**
 * Within a slot, later siblings are drawn over earlier ones unless their styles say otherwise, so
 * the microphone button lies above the call card, and the feedback above the title bar and the
 * leave dialog.
 */
const SLOTS = {
  content: (
    <>
      <CallCard />
      <LiveMentoringStatus />
      <LiveMentoringMuteUnmute />
    </>
  ),
  splash: (
    <ClassEntrySplash
      mentoringCard={
        <View style={STYLES.joining}>
          <PlayerLoader />
          <ThemedText size={14} weight="semibold">
            {LIVE_MENTORING_STRINGS.JOINING}
          </ThemedText>
        </View>
      }
    />
  ),
  retry: <LiveMentoringRetry />,
  top: (
    <>
      <ConnectedCard />
      <LiveMentoringTitleBar />
      <LeaveSessionDialog />
      <FeedbackScreen />
    </>
  ),
};

/**
 * Only the splash is replaced, so a change to any other slot above reaches sales calls too.
 */
const SALES_SLOTS = { ...SLOTS, splash: <CallingCard /> };

/** What a mentoring session adds to the class layout. */
export const mentoringSlots = (props: ClassScreenProps) =>
  readBooking(props).kind === 'sales' ? SALES_SLOTS : SLOTS;
