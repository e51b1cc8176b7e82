import { randomWait } from '@kovani/app/components/liveQuiz/SpreadRequests';
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import { secondsToEnd } from '@kovani/app/models/contest/contestTiming';
import { selectTimeDiffServer } from '@kovani/app/store/slices/liveQuiz';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';

/** Whether the contest is over. If so, calls `onEnd` after a moment, to request the next contest. */
export function useContestEnd(contest: UpcomingContest, onEnd: () => void): boolean {
  const timeDiffServer = useSelector(selectTimeDiffServer);
  const isOver = useTimed(() => secondsToEnd(contest, timeDiffServer) <= 0);
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    if (!isOver) return undefined;
    // It ends on every phone at once, so the requests are spread.
    const timer = setTimeout(() => end(), randomWait());
    return () => clearTimeout(timer);
  }, [isOver]);
  return isOver;
}
