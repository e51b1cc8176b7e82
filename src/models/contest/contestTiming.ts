import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { getTimerTextFromSeconds } from '@kovani/app/utils/durations';
import { getRemainingTimeForCurrentSection } from '@kovani/app/utils/serverTime';
import type { UpcomingContest } from './contest';

const secondsToStart = ({ starts_at }: UpcomingContest, timeDiffServer: number) =>
  getRemainingTimeForCurrentSection(DateTimeUtils.getMillisFromIso(starts_at), timeDiffServer) / 1000;

/** The join window is open. It stays open after the start. */
export const isContestStartedOrAboutToStart = (contest: UpcomingContest, timeDiffServer: number) =>
  contest.duration_for_join_cta !== undefined &&
  secondsToStart(contest, timeDiffServer) <= contest.duration_for_join_cta;

/** Infinite for a contest of unknown length. */
export const secondsToEnd = (contest: UpcomingContest, timeDiffServer: number) =>
  secondsToStart(contest, timeDiffServer) + 60 * (contest.quiz_details.duration ?? Number.POSITIVE_INFINITY);

/** Empty once the contest is over, or if nobody knows when it will be. */
export function contestCountdown(contest: UpcomingContest, timeDiffServer: number): string {
  const startsIn = secondsToStart(contest, timeDiffServer);
  if (startsIn >= 0) return `Starts in ${getTimerTextFromSeconds(startsIn)}`;
  const endsIn = secondsToEnd(contest, timeDiffServer);
  return endsIn >= 0 && Number.isFinite(endsIn) ? `Ends in ${getTimerTextFromSeconds(endsIn)}` : '';
}

/** The label of the card's button; undefined once the contest is over. */
export function contestActionLabel(contest: UpcomingContest, timeDiffServer: number) {
  if (secondsToEnd(contest, timeDiffServer) <= 0) return undefined;
  if (contest.is_enrolling) return 'Enrolling';
  if (isContestStartedOrAboutToStart(contest, timeDiffServer)) return 'Start';
  return contest.is_enrolled ? 'Enrolled' : 'Enroll now';
}
