import {
  hasBoard,
  hasUprightBoard,
  isLiveClass,
  isLiveMentoringSession,
  isLowLatencyClass,
  isReplayClass,
  isWatchingOnMultipleScreens,
} from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import { isClosableHandout } from '@kovani/class-player/store/models/handout';
import { ClassProgramType } from '@kovani/class-player/store/slices/classData';

/** The learner goes on with the class beside a handout that only the educator can close. */
const isSheetInFront = ({ app, handouts }: ClassState): boolean =>
  app.activeBottomSheet?.type === 'HANDOUT'
    ? handouts.handoutsList.some(
        (handout) => handout.uid === handouts.activeBSHandoutId && isClosableHandout(handout),
      )
    : app.activeBottomSheet !== null;

/** A sheet, a dialog or a full-screen view lies over the class, the sidebar and the controls. */
const isCovered = (state: ClassState): boolean => {
  const { classData, screen, doubts, doubtsPlayer, mentoring, poll } = state;
  return (
    isSheetInFront(state) ||
    screen.dialog !== null ||
    screen.showRetry ||
    screen.showSlideView ||
    screen.showDoubtQuestion ||
    screen.isForceUpdateScreenVisible ||
    screen.isFeedbackFooterOpen ||
    screen.doubtBrowseFeedbackType !== '' ||
    (classData.isReplay && screen.videoAccessDenied) ||
    doubts.fullScreenImage !== '' ||
    doubtsPlayer.isRetryBSVisible ||
    mentoring.showLeaveSessionDialog ||
    mentoring.feedbackType !== '' ||
    poll.isGlobalLeaderBoardVisible
  );
};

/** Which parts of the layout this class has at the moment. Each still decides when it is open. */
export function visibleParts(state: ClassState) {
  const { classData, screen } = state;
  const isLive = isLiveClass(state);
  const isMentoring = isLiveMentoringSession(state);
  const isLowLatency = isLowLatencyClass(state);
  const isClass = isLive || isReplayClass(state);
  const sidebar = isClass || (isLowLatency && !isMentoring);
  const canOpenSidebar = isClass && !screen.isPromotionalClass;
  const hasPolls =
    classData.lessonData.programme_type !== ClassProgramType.EXTERNAL_STREAM_SUPPORTED &&
    !(isLive && screen.isHlsClass && !isLowLatency);
  const hasVideo = classData.isLive || (screen.videoSource !== null && !screen.videoAccessDenied);
  return {
    canvas: hasBoard(state),
    isPortrait: hasUprightBoard(state),
    sidebar,
    isSidebarOpen: sidebar && screen.isChatVisible,
    navBar: canOpenSidebar,
    showChatButton: canOpenSidebar && !screen.isChatVisible && !screen.isSplashScreenActive,
    captureButton: isClass && !isLowLatency && !screen.isBoardHidden,
    status: !isMentoring && screen.errorStatus !== null,
    video: hasVideo && !isWatchingOnMultipleScreens(state),
    learnerDetails: !isMentoring && classData.hasSplashScreenExited,
    controls: !isMentoring && !isWatchingOnMultipleScreens(state),
    poll: isClass && hasPolls,
    retry: screen.showRetry && !screen.isRefusalExplained,
    isCovered: isCovered(state),
  };
}
