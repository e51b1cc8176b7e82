/*
 * Fits the general class screen to a single doubt clip. It supplies a recorded source that loads
 * through ClipLoader, fills the screen's slots with doubt controls, question view, splash and
 * sheets, and registers the reactions that run beside them. The slot components take no props;
 * they reach the session through useClass and the clip's data through the doubtsPlayer slice.
 * Switching clips from the controls and from the question list goes through the same function.
 */
import { FeedbackTypes } from '@kovani/class-player/constants/codes';
import type { DoubtClip } from '@kovani/class-player/controls/doubt/doubtClip';
import { VideoControlsOverlay } from '@kovani/class-player/controls/VideoControlsOverlay';
import type { LayoutSlots } from '@kovani/class-player/layout/ClassLayout';
import { ClassScreen, type ScreenProps } from '@kovani/class-player/layout/ClassScreen';
import { RecordedSource } from '@kovani/class-player/replay/RecordedSource';
import { DoubtQuestionView } from '@kovani/class-player/replay/views/DoubtQuestionView';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  setIsNegativeFeedbackBSVisible,
  setIsQuestionsListBSVisible,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { activity } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import { ClipLoader } from './ClipLoader';
import { autoPlayNextSolution, changeDoubtPlayerSolutionAndSendEvent } from './clipSwitching';
import { DoubtLoadingView } from './DoubtLoadingView';
import { sendFeedbackEvent, sendQuestionViewed } from './doubtAnalytics';
import { postPositiveFeedback } from './doubtPlayerActions';
import { FeedbackRetryBottomSheet } from './FeedbackRetryBottomSheet';
import { NegativeFeedbackBottomSheet, QuestionsListBottomSheet } from './hostSheets';

/**
 * Narrows an unchecked value to the known feedback types. Anything other than positive or
 * negative, including a missing value, counts as empty.
 */
const readFeedback = (value: unknown) =>
  value === FeedbackTypes.POSITIVE || value === FeedbackTypes.NEGATIVE ? value : FeedbackTypes.EMPTY;

function ClipControls() {
  const session = useClass();
  const { dispatch } = session.store;
  const { lessonData, doubtSolutions, currentSolutionIndex, isRating, ...sheets } = useClassSelector(
    ({ doubtsPlayer }) => doubtsPlayer,
  );
  // Translates the doubt slice into the shape the shared controls expect, so they need not know
  // the store. The lesson data is unchecked and passes through the readers first. Without a list
  // of solutions the titles are an empty array, and either of the two sheets being visible counts
  // as an open sheet.
  const doubt: DoubtClip = {
    title: readText(lessonData.title),
    subjectName: readText(lessonData.subjectName),
    feedback: readFeedback(lessonData.feedback),
    isRating,
    shouldAskForFeedback: readFlag(lessonData.shouldAskForFeedback),
    isDemo: lessonData.flowType === 'DEMO',
    hasQuestion: readText(lessonData.doubtImage) !== '',
    isSheetOpen: sheets.isQuestionsListBSVisible || sheets.isNegativeFeedbackBSVisible,
    solutionIndex: currentSolutionIndex,
    solutionTitles: doubtSolutions?.map((entry) => readText(entry.lessonData.title)) ?? [],
    changeSolution: (index) => changeDoubtPlayerSolutionAndSendEvent(session, index),
    openQuestionsList: () => dispatch(setIsQuestionsListBSVisible(true)),
    openNegativeFeedback: () => dispatch(setIsNegativeFeedbackBSVisible(true)),
    postPositiveFeedback: () => dispatch(postPositiveFeedback()),
    sendFeedbackEvent: (isPositive, answer) => sendFeedbackEvent(session.state, isPositive, answer),
    close(action) {
      // The action has to be registered before the session closes, because it is meant for the
      // result given out on exit.
      session.addExitFields(() => ({ action }));
      session.close();
    },
  };
  return <VideoControlsOverlay doubt={doubt} />;
}

function ClipSplash() {
  const { close } = useClass();
  // The splash also gives way once the board is hidden, even if the loader has not closed it yet.
  const isVisible = useClassSelector(
    ({ doubtsPlayer, screen }) => doubtsPlayer.isSplashScreenActive && !screen.isBoardHidden,
  );
  // The wrapper keeps the press event from being passed to close as an argument.
  return <DoubtLoadingView isVisible={isVisible} onClose={() => close()} />;
}

/**
 * Each sheet is mounted only while its flag is set, so it starts with fresh local state whenever
 * it opens.
 */
function ClipSheets() {
  const session = useClass();
  const { isNegativeFeedbackBSVisible, isQuestionsListBSVisible, isRetryBSVisible } = useClassSelector(
    ({ doubtsPlayer }) => doubtsPlayer,
  );
  return (
    <>
      {isRetryBSVisible && <FeedbackRetryBottomSheet />}
      {isNegativeFeedbackBSVisible && <NegativeFeedbackBottomSheet />}
      {isQuestionsListBSVisible && (
        <QuestionsListBottomSheet
          changeSolution={(index) => changeDoubtPlayerSolutionAndSendEvent(session, index)}
        />
      )}
    </>
  );
}

function registerReactions(session: ClassSession): void {
  // Acts on coming back and skips going away. The host may not offer setOrientation, in which case
  // nothing happens.
  session.onAway((isAway) => isAway || activity.setOrientation?.(false));
  // Reports the question when it becomes visible; the change back to hidden sends nothing.
  session.watch(
    ({ screen }) => screen.showDoubtQuestion,
    (isShown) => isShown && sendQuestionViewed(session.state, session.props.doubtType),
  );
}

/**
 * Built once at module level, so the elements keep their identity and a render of the player does
 * not hand the screen new slots. They can be shared between clips because they hold no clip data
 * themselves.
 */
const SLOTS: LayoutSlots = {
  controls: <ClipControls />,
  covers: <DoubtQuestionView />,
  splash: <ClipSplash />,
  top: <ClipSheets />,
};
const FEATURES = [autoPlayNextSolution, registerReactions];

/**
 * Kept outside the component so that the screen receives the same function on each render. The
 * source passes itself to the callback, which gives the loader both the session and the source it
 * has to fill.
 */
const createSource = (session: ClassSession) =>
  new RecordedSource(session, (source) => new ClipLoader(session, source));

/** Plays one solution clip from its start. */
export function DoubtSolutionPlayer(props: ScreenProps) {
  return <ClassScreen {...props} createSource={createSource} slots={SLOTS} features={FEATURES} />;
}
