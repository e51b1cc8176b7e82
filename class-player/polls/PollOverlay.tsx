/*
 * Places the running poll at the bottom of the class and slides it in and out. An effect creates
 * one PollController per session, whose callback puts each published poll into local state, and
 * taps on the panel go back to that controller as events. Visibility is a separate matter: hiding
 * the panel leaves the controller and its poll running. The panel makes room for the keyboard, the
 * chat and the controls, and shrinks to its timer while the learner types in a live class.
 */
import { areControlsVisible } from '@kovani/class-player/controls/controlRules';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { isRewound } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Interruption } from '@kovani/platform/ui/Interruption';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { PollController } from './PollController';
import { PollSummary, spokenResult } from './PollSummary';
import { PollChoiceButton, PollTimer, SelectedAnswerView } from './PollViews';
import type { Poll, PollEvent } from './pollMachine';

/**
 * How far the panel moves down to leave the screen.
 */
const PANEL_HEIGHT = 84;
/** The controls have their seek bar at the bottom edge, and a paused video keeps them. */
const ABOVE_SEEK_BAR = -52;

/**
 * A poll hidden by one of these conditions comes back in its current state once the condition is
 * gone.
 */
const isPollVisible = (state: ClassState) =>
  !isRewound(state) && !state.screen.showRetry && !state.screen.showSlideView;

/** Only the upper edge of a live poll shows while the learner types. */
const isTimerOnly = ({ app, classData }: ClassState) => classData.isLive && app.isAnyInputFocused;

export const PollOverlay = memo(function PollOverlay() {
  const session = useClass();
  // Filled only by the effect below, so `send` does nothing before that.
  const controller = useRef<PollController>(null);
  // The last poll stays while its panel slides out.
  const [{ poll, isActive }, setShown] = useState<{ poll?: Poll; isActive: boolean }>({ isActive: false });
  const isVisible = useClassSelector(isPollVisible);
  const isChatVisible = useClassSelector(({ screen }) => screen.isChatVisible);
  const { progress, isMounted } = useSlide(isActive && isVisible, 200);
  const { height: bottom } = useKeyboard();

  useEffect(() => {
    // When the poll is gone, the last one is kept and only `isActive` turns false. The slide then
    // starts with its content intact.
    const own = new PollController(session, (next) =>
      setShown((last) => ({ poll: next ?? last.poll, isActive: next !== undefined })),
    );
    controller.current = own;
    // A new session gets a new controller, and the old one must let go of its listeners and timers
    // first.
    return () => own.dispose();
  }, [session]);

  // Only a poll that the learner answered is read out, either when it closes or when it disappears
  // while still open.
  const isOver = poll && (poll.isClosed || !isActive) && poll.selectedChoiceId !== undefined;
  // Progress 0 puts the panel 84 below its place, 0.5 puts it 42 below, and 1 puts it at rest.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [PANEL_HEIGHT, 0] });
  return (
    <>
      <Spoken text={isOver ? spokenResult(poll) : ''} />
      {poll && isMounted && (
        <Interruption>
          <Animated.View
            style={[
              STYLES.layer,
              isChatVisible && STYLES.besideSidebar,
              { bottom, transform: [{ translateY }] },
            ]}
          >
            <PollPanel
              key={poll.id}
              poll={poll}
              isOverKeyboard={bottom > 0}
              send={(event) => controller.current?.send(event)}
            />
          </Animated.View>
        </Interruption>
      )}
    </>
  );
});

interface PanelProps {
  readonly poll: Poll;
  readonly isOverKeyboard: boolean;
  readonly send: (event: PollEvent) => void;
}

/**
 * The parent uses the poll's id as the key, so the state inside the panel, such as the last
 * banner, never carries over to the next poll.
 */
function PollPanel({ poll, isOverKeyboard, send }: PanelProps) {
  const { BASE_1, NEW_DIVIDER } = usePlayerTheme();
  const isControlsVisible = useClassSelector(areControlsVisible);
  // Over the keyboard the panel stays where it is, as its layer has already been lifted by the
  // keyboard's height.
  const isRaised = isControlsVisible && !isOverKeyboard;
  const translateY = useTween(isRaised ? ABOVE_SEEK_BAR : 0, 200);
  const isEdge = useClassSelector(isTimerOnly);
  // The timer is all that the reduced panel shows, and a closed poll has none. This return has to
  // stay below the hooks, which must run in every render.
  if (isEdge && poll.isClosed) return null;
  // The timer stays the same element while the learner types, since it is announced when it appears.
  return (
    <Animated.View
      testID="poll"
      style={[
        STYLES.panel,
        { backgroundColor: BASE_1, borderColor: NEW_DIVIDER },
        // A tap goes to the class behind it, which hides the keyboard.
        isEdge ? STYLES.edge : [isRaised && STYLES.raised, { transform: [{ translateY }] }],
      ]}
    >
      {!isEdge && (
        <PollSummary
          poll={poll}
          show={poll.showPollSummary && !isControlsVisible}
          closePoll={() => send({ type: 'dismissSummary' })}
        />
      )}
      <View style={!isEdge && STYLES.question}>
        {!poll.isClosed && <PollTimer poll={poll} />}
        {!isEdge && (
          <>
            <View style={STYLES.choices}>
              {poll.choices.map((choice) => (
                <PollChoiceButton
                  key={choice.id}
                  poll={poll}
                  pollChoice={choice}
                  onPollChosen={() => send({ type: 'choose', choice })}
                />
              ))}
            </View>
            <SelectedAnswerView type={poll.banner} />
          </>
        )}
      </View>
      {!isEdge && <TapGuard />}
    </Animated.View>
  );
}

/**
 * `layer` covers the whole area but lets touches beside the panel through. `panel` clips its
 * content, which hides the summary and the banner while they slide. It has no lower border until
 * it is raised, because it otherwise rests on the bottom edge.
 */
const STYLES = StyleSheet.create({
  // Android finds touches only inside the parent, so this has room for the raised panel.
  layer: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  besideSidebar: { right: '34%' },
  panel: {
    minWidth: 320,
    maxWidth: '100%',
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    overflow: 'hidden',
    boxShadow: '0 0 16px #00000033',
  },
  edge: { paddingBottom: 6, pointerEvents: 'none' },
  raised: { borderBottomWidth: 1, borderRadius: 12 },
  question: { justifyContent: 'center', minHeight: 58, overflow: 'hidden' },
  choices: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    rowGap: 8,
    paddingHorizontal: 8,
    paddingVertical: 10,
  },
});
