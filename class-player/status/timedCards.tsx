/*
 * Shows what the class is waiting for, in stages that get more prominent as the wait goes on. The
 * status cards hand a constant table of states and start times to the timing hook, then draw the
 * state they get back as a small pill over the class or as a framed card. Where the table depends
 * on the class, it is chosen on the first render and kept, so later store changes don't restart
 * the timers. While a board is on show, the full card is held back for two minutes.
 */
import { hasBoard } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { StatusCard } from './StatusCard';
import { StatusFrame } from './StatusFrame';
import { STATUS_MESSAGES, STATUS_TEXTS } from './statusMessages';
import { TitlePill } from './TitlePill';
import { type TimedStateSequence, useTimedStateSequence } from './useTimedStateSequence';

type Card = keyof typeof STATUS_MESSAGES;

const RECONNECT_SECONDS = 5;

/**
 * Times count from the card's appearance, except the last, which counts from the latest loaded
 * part: a recording that gets a part at 12 s turns slow at 27 s.
 */
const CONNECTING: TimedStateSequence<Card> = [
  ['CONNECTING', 0],
  ['CONNECTING_DELAYED', 5000],
  ['CONNECTING_SLOW', 15_000],
];

/** A class that was running stays visible during a short break. */
const RECONNECTING: TimedStateSequence<Card | 'RECONNECTING'> = [
  ['RECONNECTING', 0],
  ['CONNECTING_DELAYED', RECONNECT_SECONDS * 1000],
  ['CONNECTING_SLOW', 15_000],
];

/** The learner may be copying what is on the board, so that stays much longer than a frozen video. */
const BOARD_MS = 120_000;

/**
 * There is no delayed step here: the pill stays for the whole two minutes, and its countdown gives
 * way to plain text after five seconds.
 */
const RECONNECTING_WITH_BOARD: typeof RECONNECTING = [
  ['RECONNECTING', 0],
  ['CONNECTING_SLOW', BOARD_MS],
];

const LOADING_SLIDES: TimedStateSequence<Card> = [
  ['LOADING_SLIDES', 0],
  ['LOADING_SLIDES_DELAYED', 10_000],
  ['LOADING_SLIDES_SLOW', 20_000],
];

type Outage = TimedStateSequence<'ERROR_CHIP' | 'FULL_SCREEN'>;

const NO_INTERNET: Outage = [
  ['ERROR_CHIP', 0],
  ['FULL_SCREEN', 5000],
];

/**
 * With a single entry the first state is also the last, so the full card shows from the first
 * render.
 */
const NO_EDUCATOR: Outage = [['FULL_SCREEN', 0]];

const OUTAGE_WITH_BOARD: Outage = [
  ['ERROR_CHIP', 0],
  ['FULL_SCREEN', BOARD_MS],
];

/** Slides are shown already. */
const isBoardShown = (state: ClassState) => state.screen.hasClassLoaded && hasBoard(state);

/** Grows while the parts of a recording arrive. */
const countLoadedParts = ({ classData, screen, replay, video }: ClassState): number =>
  [classData.classId, screen.videoSource, replay.isReplayDataProcessed, video.hasVideoLoadedOnce].filter(
    (part) => classData.isReplay && part,
  ).length;

const TOP_RIGHT = { position: 'absolute', top: 12, right: 8 } as const;
/** In an upright doubt clip, "View doubt" takes that corner. */
const BELOW_TITLE_BAR = { ...TOP_RIGHT, top: 56 } as const;

interface Refreshable {
  readonly onRefresh?: () => void;
}

export const FramedCard = ({ card, onRefresh }: Refreshable & { readonly card: Card }) => (
  <StatusFrame>
    <StatusCard {...STATUS_MESSAGES[card]} onActionButtonPress={onRefresh} />
  </StatusFrame>
);

/** A doubt clip has its own loader, which makes way once the learner can do something. */
function ProgressCard({ card, onRefresh }: Refreshable & { readonly card: Card }) {
  const hasLoader = useClassSelector(({ classData }) => classData.isDoubtMode === true);
  // In doubt mode only these two final states are drawn. A further final state has to be added
  // here, or it stays hidden there.
  const isSlow = card === 'CONNECTING_SLOW' || card === 'LOADING_SLIDES_SLOW';
  return hasLoader && !isSlow ? null : <FramedCard card={card} onRefresh={onRefresh} />;
}

export function ConnectingStatusCard({
  onRefresh,
  isLiveVideoAvailable,
}: Refreshable & { readonly isLiveVideoAvailable: boolean }) {
  // The selector has to run on every render to keep the order of hooks, but only the value from
  // the first render reaches the state below.
  const whileRunning = useClassSelector(isBoardShown) ? RECONNECTING_WITH_BOARD : RECONNECTING;
  // Video that arrives while the card shows must not turn it back into the pill.
  const [sequence] = useState(isLiveVideoAvailable ? whileRunning : CONNECTING);
  // Outside a replay the count stays 0, so the slow state comes at its fixed time. In a replay, a
  // new part takes a slow card back to the step before it.
  const state = useTimedStateSequence(sequence, useClassSelector(countLoadedParts));
  if (state === 'RECONNECTING') return <ReconnectingPill isLiveVideoAvailable />;
  return <ProgressCard card={state} onRefresh={onRefresh} />;
}

export function LoadingSlidesCard({ onRefresh }: Refreshable) {
  const card = useTimedStateSequence(LOADING_SLIDES, useClassSelector(countLoadedParts));
  return <ProgressCard card={card} onRefresh={onRefresh} />;
}

export function EducatorDisconnectedCard({ onRefresh }: Refreshable) {
  const [sequence] = useState(useClassSelector(isBoardShown) ? OUTAGE_WITH_BOARD : NO_EDUCATOR);
  return useTimedStateSequence(sequence) === 'FULL_SCREEN' ? (
    <FramedCard card="CLASS_DISCONNECTED" onRefresh={onRefresh} />
  ) : (
    <TitlePill title={STATUS_TEXTS.EDUCATOR_DISCONNECTED} style={TOP_RIGHT} />
  );
}

export function NoInternetStatusCard({ pauseVideo }: { readonly pauseVideo: () => void }) {
  const [sequence] = useState(useClassSelector(isBoardShown) ? OUTAGE_WITH_BOARD : NO_INTERNET);
  const isFullScreen = useTimedStateSequence(sequence) === 'FULL_SCREEN';
  const isDoubtMode = useClassSelector(({ classData }) => classData.isDoubtMode);
  const pause = useEffectEvent(pauseVideo);
  // Nothing is paused while only the chip shows; the pause comes when the full card takes over.
  // The effect depends on that flag alone, so a new callback from the parent doesn't pause the
  // video again.
  useEffect(() => {
    if (isFullScreen) pause();
  }, [isFullScreen]);
  return isFullScreen ? (
    <FramedCard card="NO_INTERNET" />
  ) : (
    <TitlePill title={STATUS_TEXTS.OFFLINE_CHIP} style={isDoubtMode ? BELOW_TITLE_BAR : TOP_RIGHT} />
  );
}

interface PillProps {
  readonly isLiveVideoAvailable: boolean;
  /** Called when the countdown ends. It runs only if live video was available when the pill appeared. */
  readonly onRetry?: () => void;
}

export function ReconnectingPill({ isLiveVideoAvailable, onRetry }: PillProps) {
  // Live video that comes or goes later neither starts nor stops the countdown.
  const [countsDown] = useState(isLiveVideoAvailable);
  const [seconds, setSeconds] = useState(RECONNECT_SECONDS);
  const onEnd = useEffectEvent(() => onRetry?.());
  useEffect(() => {
    if (!countsDown) return undefined;
    // The interval's closure would keep seeing the first value of the state, so the count lives in
    // this local. It goes 4, 3, 2, 1, 0, and at 0 the timer stops before the retry runs.
    let left = RECONNECT_SECONDS;
    const timer = setInterval(() => {
      setSeconds(--left);
      if (left > 0) return;
      clearInterval(timer);
      onEnd();
    }, 1000);
    // Leaving before the fifth tick cancels the retry as well.
    return () => clearInterval(timer);
  }, [countsDown]);
  const isCountdown = countsDown && seconds > 0;
  return (
    <TitlePill
      title={isCountdown ? STATUS_TEXTS.reconnectingIn(seconds) : STATUS_TEXTS.RECONNECTING}
      isCountdown={isCountdown}
      style={TOP_RIGHT}
    />
  );
}
