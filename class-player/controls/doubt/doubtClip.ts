import type { FeedbackType } from '@kovani/class-player/feedback/feedbackStrings';

/** The clip's state and the commands that the doubt player gives the controls. */
export interface DoubtClip {
  readonly title: string;
  readonly subjectName: string;
  readonly feedback: FeedbackType;
  /** A like is on its way to the server. */
  readonly isRating: boolean;
  readonly shouldAskForFeedback: boolean;
  readonly isDemo: boolean;
  /** The learner's question has a picture to show. */
  readonly hasQuestion: boolean;
  /** The questions list or the negative-feedback sheet is open. */
  readonly isSheetOpen: boolean;
  /** -1 until a solution is chosen. */
  readonly solutionIndex: number;
  readonly solutionTitles: readonly string[];
  changeSolution(index: number): void;
  openQuestionsList(): void;
  openNegativeFeedback(): void;
  postPositiveFeedback(): void;
  sendFeedbackEvent(isPositive: boolean, answer: 'YES' | 'NO'): void;
  /** Leaves the player to see more solutions, or to ask a first doubt after the demo. */
  close(reason: 'DEMO' | 'MORE_SUGGESTIONS'): void;
}

/** Repeating the current rating does nothing; a dislike asks for reasons over the paused video. */
export function submitFeedback(doubt: DoubtClip, isPositive: boolean, pauseVideo: () => void): void {
  if (doubt.isRating || doubt.isSheetOpen) return;
  if (doubt.feedback === (isPositive ? 'POSITIVE' : 'NEGATIVE')) return;
  if (isPositive) {
    doubt.postPositiveFeedback();
  } else {
    doubt.openNegativeFeedback();
    pauseVideo();
  }
  doubt.sendFeedbackEvent(isPositive, isPositive ? 'YES' : 'NO');
}
