import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EventsName } from '@kovani/class-player/analytics/names/eventNames';
import type { ScreenProps } from '@kovani/class-player/layout/ClassScreen';
import { resetStoreForDoubts } from '@kovani/class-player/store/commonActions';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { readText } from '@kovani/platform/read';
import { useLayoutEffect, useState } from 'react';
import type { ClipCache } from './ClipLoader';
import { DoubtSolutionPlayer } from './DoubtSolutionPlayer';
import { isDoubtBrowse } from './doubtPlayerActions';
import { LRUCache } from './LRUCache';

const CACHED_CLIPS = 3;

/** A doubt session: one solution player at a time, and what they share. */
export function DoubtPlayer(props: ScreenProps) {
  const { userId = '', jwt = '' } = props;
  const dispatch = useClassDispatch();
  const { doubtsComponentKey, lessonId, lessonData } = useClassSelector(({ doubtsPlayer }) => doubtsPlayer);
  const classType = useClassSelector(isDoubtBrowse) ? 'Doubt Browse' : 'Ask a doubt';
  const [cache] = useState((): ClipCache => new LRUCache(CACHED_CLIPS));

  // A layout effect runs before the first clip starts.
  useLayoutEffect(() => {
    EventSender.init();
    const client = {
      userId,
      classId: '',
      isEducator: false,
      playerVersion: -1,
      deviceType: 'Native',
      classType,
    };
    EventSender.initialize(client).then(() => EventSender.setToken(jwt));
    return EventSender.dispose;
  }, [userId, classType, jwt]);

  function retry() {
    EventSender.sendData(EventsName.RETRY);
    dispatch(resetStoreForDoubts());
  }

  return (
    <DoubtSolutionPlayer
      {...props}
      key={doubtsComponentKey}
      cache={cache}
      lessonId={lessonId}
      lessonData={lessonData}
      goalId={readText(lessonData.goalUid) || props.goalId}
      name={readText(lessonData.title)}
      doubtQuestionImageUrl={readText(lessonData.doubtImage)}
      onRetry={retry}
    />
  );
}
