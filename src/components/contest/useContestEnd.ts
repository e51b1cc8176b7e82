import { randomWait } from '@kovani/app/components/liveQuiz/SpreadRequests';
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import { secondsToEnd } from '@kovani/app/models/contest/contestTiming';
import { selectTimeDiffServer } from '@kovani/app/store/slices/liveQuiz';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { useSelector } from 'react-redux';

/** Whether the contest is over. If so, calls `onEnd` after a moment, to request the next contest. */
export function useContestEnd(contest: UpcomingContest, onEnd: () => void): boolean {
  const timeDiffServer = useSelector(selectTimeDiffServer);
  const isOver = useTimed(() => secondsToEnd(contest, timeDiffServer) <= 0);
  // It ends on every phone at once, so the requests are spread.
  const [wait] = useState(randomWait);
  useTimeout(onEnd, isOver ? wait : undefined);
  return isOver;
}
