import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { resetStoreForDoubts } from '@kovani/class-player/store/commonActions';
import { changeDoubtPlayerSolution } from '@kovani/class-player/store/slices/doubtsPlayer';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { sendMoreSolutionsAvailable, sendSolutionViewed } from './doubtAnalytics';
import { markSolutionAsWatched } from './doubtPlayerActions';

const AUTO_PLAY_DELAY = 3000;

export function changeDoubtPlayerSolutionAndSendEvent(session: ClassSession, index: number): void {
  const { state, store, scope, sessionTime } = session;
  if (scope.isDisposed || !state.doubtsPlayer.doubtSolutions?.[index]) return;
  sendSolutionViewed(state, sessionTime);
  sendMoreSolutionsAvailable(state);
  // The clips share a store, so this clip's session must not see the reset.
  session.dispose();
  store.dispatch(changeDoubtPlayerSolution(index));
  store.dispatch(resetStoreForDoubts());
  store.dispatch(markSolutionAsWatched(index));
}

/** Resumes after a sheet has closed. Playing an ended clip would start it again. */
export function resumeClip({ state, playVideo }: ClassSession): void {
  if (!state.screen.isRecordedVideoEnded) playVideo();
}

/** Closing the questions list after a clip's end moves on, unless the learner then does something else. */
export function autoPlayNextSolution(session: ClassSession): void {
  let stopWaiting: Stop | undefined;
  session.watch(
    ({ doubtsPlayer }) => doubtsPlayer.isQuestionsListBSVisible,
    (isVisible) => {
      stopWaiting?.();
      if (isVisible || !session.state.screen.isRecordedVideoEnded) return;
      stopWaiting = session.scope.after(AUTO_PLAY_DELAY, () => {
        const { screen, doubtsPlayer } = session.state;
        if (
          !screen.isRecordedVideoEnded ||
          screen.showDoubtQuestion ||
          doubtsPlayer.isNegativeFeedbackBSVisible
        )
          return;
        changeDoubtPlayerSolutionAndSendEvent(session, doubtsPlayer.currentSolutionIndex + 1);
      });
    },
  );
}
