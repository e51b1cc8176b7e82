import { FEEDBACK } from '@kovani/class-player/constants/limits';
import { getSessionIdHeader } from '@kovani/class-player/requests/requests';
import type { ClassState } from '@kovani/class-player/store/classState';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import type { ClassResult, CloseOptions } from './classProps';

export function isFeedbackDue({ classData, screen }: ClassState, sessionTime: number): boolean {
  // A learner who only sat in the waiting room has no class to rate.
  if (classData.isLive && !screen.hasClassLoaded) return false;
  if (!classData.isDoubtMode) return sessionTime > FEEDBACK.SHOW_TIME;
  const { shouldAskForFeedback, negativeFeedbackSubmitted } = classData.lessonData;
  return (
    sessionTime > FEEDBACK.DOUBT_SHOW_TIME &&
    readFlag(shouldAskForFeedback ?? true) &&
    readFlag(negativeFeedbackSubmitted ?? true) &&
    !screen.showRetry &&
    !classData.isContest
  );
}

interface ExitFacts {
  readonly watch: {
    readonly isFiveMinSV: boolean;
    readonly showFeedback: boolean;
    readonly isSuccessfulWatch: boolean;
    readonly sessionTime: number;
  };
  /** What the source and the features add. */
  readonly own: UnknownRecord;
}

export function toClassResult(
  state: ClassState,
  { navUrl = null, isNativeDeeplink = false }: CloseOptions,
  { watch, own }: ExitFacts,
): ClassResult {
  const { classData, screen, app, handouts } = state;
  const next = navUrl || classData.isLive ? { navUrl, isNativeDeeplink } : {};
  if (classData.isDoubtMode || (classData.isLive && classData.isLiveMentoring)) return { ...own, ...next };
  return {
    ...watch,
    showFeedback: watch.showFeedback && !classData.shouldHideFeedback,
    learnerUid: classData.userId,
    isLiveClassEnded: screen.classState === ClassStates.ENDED,
    isSpecialClass: readFlag(classData.lessonData.is_special),
    ...(handouts.isHandoutsEnabled &&
      !classData.isZelraUser && {
        handoutsData: { authToken: handouts.accessToken, ...getSessionIdHeader() },
      }),
    ...(app.wqtPromoData && { wqtPromoData: app.wqtPromoData }),
    ...own,
    ...next,
  };
}
