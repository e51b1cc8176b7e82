/*
 * Draws the column of buttons that switches the sidebar's view, opens the video settings or hides
 * the sidebar, and points out buttons with coach marks. The store supplies the buttons and the
 * active view; a press dispatches a change, and the new view comes back through the selectors to
 * fire the analytics and update the coach marks. useCaptureHint watches for saved screenshots and
 * competes with the coach marks for the bubble, so that at most one button has a bubble at a time.
 * Each button draws its own icon, dot and bubble from what the bar passes down.
 */
import { controlEvents, controlProperties } from '@kovani/class-player/analytics/names/controlNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { NAV_BAR_WIDTH } from '@kovani/class-player/constants/limits';
import { MicrophoneIcon, MutedMicrophoneIcon } from '@kovani/class-player/kit/callIcons';
import { isClassOver } from '@kovani/class-player/session/classKind';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import { isLearnerBusy, isSheetOpen, openSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import { ASYNC_STORAGE_KEYS, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { selectIsOwnCallActive, selectOwnHand } from '@kovani/class-player/store/slices/raiseHand';
import { setSidebarActiveView } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Scope } from '@kovani/class-player/utils/Scope';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import type { UnknownRecord } from '@kovani/platform/read';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useTimeout } from '@kovani/platform/useTimeout';
import { memo, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { FadesUnderControls } from '../FadesUnderControls';
import { Tooltip } from '../Tooltip';
import {
  COACH_MARK_TEXTS,
  CoachMarkStates,
  isCoachMark,
  SCREENSHOT_SAVED,
  useCoachMarks,
} from './coachMarks';
import { type NavButton, NonViewOptions, selectNavButtons } from './navButtons';

/**
 * Serves both as the life of the capture tooltip and as the time after which a bubble counts as
 * read.
 */
const TOOLTIP_MS = 4000;
/**
 * Plays once. Its duration also times the removal of the pulse in useCaptureHint, so the two stay
 * in step when it is changed.
 */
const PULSE: Movement = { milliseconds: 1000, repeats: false, opacity: [0.6, 0], scale: [0.5, 1.3] };
const HALO: Movement = { milliseconds: 1250, repeats: true, opacity: [0.4, 0], scale: [1, 2] };

/** The column of buttons beside the sidebar. It reports view changes even while hidden. */
export const VerticalNavBar = memo(function VerticalNavBar() {
  const session = useClass();
  const dispatch = useClassDispatch();
  const { BG_MAIN, DIVIDER } = usePlayerTheme();
  // The shallow comparison avoids a render when the selector returns a new list with the same
  // entries.
  const buttons = useClassSelector(selectNavButtons, shallowEqual);
  const view = useClassSelector(({ sidebar }) => sidebar.sidebarActiveView);
  const isSideBarVisible = useClassSelector(({ screen }) => screen.isChatVisible);
  const areSettingsOpen = useClassSelector((state) => isSheetOpen(state, 'VIDEO_SETTINGS'));
  const { coachMarkStatus, updateCoachMark } = useCoachMarks();
  const { tooltip, pulsate } = useCaptureHint();

  function sendEvent(name: string, properties: UnknownRecord = {}) {
    SegmentEventManager.sendEvent(name, properties, [
      session.props.replay ? sourceTypes.REPLAY : sourceTypes.LIVE,
    ]);
  }

  // As an effect event it sees the current session without making it a dependency, so a change of
  // session alone does not report a tab switch.
  const onViewChange = useEffectEvent((shown: string) => {
    dismissKeyboard();
    if (shown === 'DOUBTS') sendEvent(controlEvents.DOUBT_TAB_CLICKED);
    sendEvent(controlEvents.LEARNER_TAB_SWITCHED, { [controlProperties.ZRN_TAB]: shown });
  });
  // Also runs on mount, so the view that is active at the start is reported as a switch too.
  useEffect(() => onViewChange(view), [view]);
  // Has no dependency list and so runs after every render, including one caused by a change in
  // coachMarkStatus. updateCoachMark must therefore cope with being given the same view many
  // times.
  useEffect(() => {
    updateCoachMark(view);
    // The reminder that the educator's video is off opens them too.
    if (areSettingsOpen) updateCoachMark(NonViewOptions.VIDEO_CONTROLS_SETTINGS);
  });

  // Must stay below the hooks: they have to run on every render, and the effects above work for a
  // hidden bar as well.
  if (!isSideBarVisible) return null;

  // Keeps the order of the buttons. While coachMarkStatus is not available the last filter drops
  // every key, so no mark flashes up before it is known what was seen.
  const unseen = buttons
    .map(({ key }) => key)
    .filter(isCoachMark)
    .filter((key) => coachMarkStatus && coachMarkStatus[key] !== CoachMarkStates.SEEN);
  // Only the first unseen mark gets a bubble; the next one follows once that is seen. Any tooltip
  // state other than 'NONE' empties the list, so owner is undefined.
  const [owner] = tooltip === 'NONE' ? unseen : [];
  // The capture text is checked first and belongs to the notes button. The dot inside the button
  // depends on this text too, so a button without a text has neither.
  const bubbleOf = (key: NavButton['key']) => {
    if (tooltip === 'CAPTURE_TOOLTIP' && key === 'LEARNER_NOTES') return SCREENSHOT_SAVED;
    return owner && key === owner ? COACH_MARK_TEXTS[owner] : undefined;
  };

  // Two keys are actions and leave the active view as it is; every other key is itself the name of
  // a view.
  function press(key: NavButton['key']) {
    if (key === NonViewOptions.EXIT) {
      session.setIsChatVisible(false);
    } else if (key === NonViewOptions.VIDEO_CONTROLS_SETTINGS) {
      dispatch(openSheet('VIDEO_SETTINGS'));
    } else {
      // Tests the unseen list and not the owner, so a press counts even while another button holds
      // the bubble. The check on the two keys also narrows the type for the event name, such as
      // DOUBTS_COACHMARK_CLICKED. It is sent before the dispatch, so session.state still describes
      // the view being left.
      if ((key === 'DOUBTS' || key === 'LEARNER_NOTES') && unseen.includes(key)) {
        sendLessonEvent(session.state, controlEvents[`${key}_COACHMARK_CLICKED`]);
      }
      dispatch(setSidebarActiveView(key));
    }
  }

  return (
    <View style={[STYLES.bar, { backgroundColor: BG_MAIN, borderColor: DIVIDER }]}>
      <FadesUnderControls>
        {buttons.map((button) => (
          <NavBarButton
            key={button.key}
            button={button}
            isActive={button.key === view}
            pulsate={pulsate && button.key === 'LEARNER_NOTES'}
            bubble={bubbleOf(button.key)}
            onPress={() => press(button.key)}
          />
        ))}
      </FadesUnderControls>
    </View>
  );
});

/** After a capture, points the learner to the notes. Once the tooltip has shown, coach marks stay away. */
function useCaptureHint() {
  const session = useClass();
  // Moves from 'NONE' to 'CAPTURE_TOOLTIP' and, when the time is up, to 'CAPTURE_TOOLTIP_SHOWN'.
  // Nothing sets it back, so coach marks return only after the bar is mounted anew.
  const [tooltip, setTooltip] = useState<'NONE' | 'CAPTURE_TOOLTIP' | 'CAPTURE_TOOLTIP_SHOWN'>('NONE');
  const [pulsate, setPulsate] = useState(false);
  useEffect(() => {
    // Collects the watcher and the timers, so that one dispose on unmount or on a new session ends
    // them all and no timer sets state afterwards.
    const scope = new Scope();
    function onCapture() {
      const { screen, sidebar, learnerNotes } = session.state;
      // Returns before anything is stored, so a capture made with the sidebar hidden does not use
      // up the first-time tooltip.
      if (!screen.isChatVisible) return;
      const isFirst = !learnerNotes.isScreenshotTooltipShown;
      // Stored before the check for open notes, so a first capture made there is recorded although
      // no tooltip appears. A failed write is swallowed and does not stop the hint.
      if (isFirst) setItem(ASYNC_STORAGE_KEYS.SCREENSHOT_TOOLTIP_STATUS, true).catch(() => {});
      // The learner is already looking at the notes, so there is nowhere to point.
      if (sidebar.sidebarActiveView === 'LEARNER_NOTES') return;
      setPulsate(true);
      // Taking the pulse away again lets a later capture mount it afresh, which is what replays a
      // movement that does not repeat.
      scope.after(PULSE.milliseconds, () => setPulsate(false));
      // Later captures get the pulse alone.
      if (!isFirst) return;
      setTooltip('CAPTURE_TOOLTIP');
      scope.after(TOOLTIP_MS, () => setTooltip('CAPTURE_TOOLTIP_SHOWN'));
    }
    // The status is watched in the store instead of rendered, so the steps of a capture cause no
    // render by themselves; only 'SUCCESS' leads to the hint.
    scope.add(
      session.watch(
        ({ learnerNotes }) => learnerNotes.screenshotButtonStatus,
        (status) => status === 'SUCCESS' && onCapture(),
      ),
    );
    return () => scope.dispose();
  }, [session]);
  return { tooltip, pulsate };
}

interface ButtonProps {
  readonly button: NavButton;
  readonly isActive: boolean;
  readonly pulsate: boolean;
  /**
   * Its presence also turns on the red dot and turns off the dimming while pressed.
   */
  readonly bubble?: string;
  readonly onPress: () => void;
}

function NavBarButton({ button, isActive, pulsate, bubble, onPress }: ButtonProps) {
  const { TEXT_PRIMARY, TEXT_SECONDARY, BLUE, RED } = usePlayerTheme();
  // The selector hook stands left of &&, so it is called for every button whatever its key.
  const isOnCall = useClassSelector(selectIsOwnCallActive) && button.key === 'RAISE_HAND';
  const isMuted = useClassSelector((state) => selectOwnHand(state)?.state === 'MUTED');
  const CallIcon = isMuted ? MutedMicrophoneIcon : MicrophoneIcon;
  // An own call wins over the active state, and an active button without an ActiveIcon keeps its
  // usual icon. The colour follows a similar order: call, then pulse, then active or not.
  const Icon = isOnCall ? CallIcon : (isActive && button.ActiveIcon) || button.Icon;
  const color = isActive ? TEXT_PRIMARY : TEXT_SECONDARY;
  const callColor = isMuted ? RED : BLUE;
  // The bubble is keyed by its text, so changing from a coach mark to the screenshot message
  // mounts a new one, whose reading time starts from zero.
  return (
    <View style={STYLES.place}>
      <Pressable
        role="button"
        aria-label={isOnCall ? 'Your call' : button.accessibilityId}
        // The others open something else than a tab.
        aria-selected={button.key in NonViewOptions ? undefined : isActive}
        testID={button.testAutomationId}
        onPress={onPress}
        style={({ pressed }) => [STYLES.button, pressed && !bubble && STYLES.pressed]}
      >
        {isActive && <View style={[STYLES.marker, { backgroundColor: TEXT_PRIMARY }]} />}
        {pulsate && <Motion movement={PULSE} style={[STYLES.pulse, { backgroundColor: BLUE }]} />}
        <Icon size={24} color={isOnCall ? callColor : pulsate ? BLUE : color} />
        {bubble ? <PulsingDot /> : null}
      </Pressable>
      {bubble ? <Bubble key={bubble} text={bubble} testID={button.coachMarkTestAutomationId} /> : null}
    </View>
  );
}

function PulsingDot() {
  // The same style serves twice: a halo that grows and fades, and a still dot drawn over it at the
  // same place.
  const style = [STYLES.dot, { backgroundColor: usePlayerTheme().RED }];
  return (
    <>
      <Motion movement={HALO} style={style} />
      <View style={style} />
    </>
  );
}

/** The learner uses what the bubble would cover, or has no more use for it. */
const isBubbleHidden = (state: ClassState) =>
  isLearnerBusy(state) ||
  isClassOver(state) ||
  state.raiseHand.isRaiseHandEducatorInviteActive ||
  state.screen.isSplashScreenActive;

/** The educator's pinned message, or the field for a new note. */
const coversTopLine = ({ sidebar, chat }: ClassState) =>
  sidebar.sidebarActiveView === 'LEARNER_NOTES' ||
  (sidebar.sidebarActiveView === 'CHAT' && chat.pinnedMessage !== undefined);

/** Only its dot remains while the learner is busy, and once it has been read over the sidebar's top line. */
function Bubble({ text, testID }: { readonly text: string; readonly testID?: string }) {
  // On the handouts view coach marks are hidden, but the screenshot message is let through because
  // it disappears by itself after a few seconds.
  const coversHandouts = useClassSelector(({ sidebar }) => sidebar.sidebarActiveView === 'HANDOUTS');
  const isInTheWay = useClassSelector(coversTopLine);
  // A handout's button would be hard to read.
  const isHidden = useClassSelector(isBubbleHidden) || (coversHandouts && text !== SCREENSHOT_SAVED);
  // Stays true while this bubble is mounted, even when the view changes. A read bubble thus
  // vanishes at once when the learner opens the notes, and comes back on a view where it covers no
  // top line.
  const [isRead, setRead] = useState(false);
  // The full delay is passed only while the bubble is not hidden.
  useTimeout(() => setRead(true), isHidden ? undefined : TOOLTIP_MS);
  // Being read is not enough by itself: away from the top line the bubble stays until its coach
  // mark is seen or the tooltip time runs out.
  if (isHidden || (isInTheWay && isRead)) return null;
  return (
    <View style={STYLES.bubble}>
      <Tooltip text={text} pointsTo="right" testID={testID} />
    </View>
  );
}

/**
 * The bubble starts 160 to the left and is 148 wide, which leaves a gap of 12 before the button.
 * It lies over the sidebar, so pointerEvents 'none' lets touches through to the content below.
 */
const STYLES = StyleSheet.create({
  bar: { width: NAV_BAR_WIDTH, justifyContent: 'center', borderLeftWidth: StyleSheet.hairlineWidth },
  place: { justifyContent: 'center' },
  button: { height: 40, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  marker: {
    position: 'absolute',
    left: 0,
    width: 2,
    height: 24,
    borderTopRightRadius: 2,
    borderBottomRightRadius: 2,
  },
  pulse: { position: 'absolute', width: 32, height: 32, borderRadius: 16 },
  dot: { position: 'absolute', top: 6, right: 5, width: 5, height: 5, borderRadius: 3 },
  bubble: { position: 'absolute', left: -160, width: 148, pointerEvents: 'none' },
});
