/*
 * Holds what outlives a single clip in a doubt session: the clip cache, the analytics sender and
 * the tracker. The clip to play is read from the store and passed to one keyed solution player,
 * which is replaced as a whole when the key changes.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EventsName } from '@kovani/class-player/analytics/names/eventNames';
import { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import type { ScreenProps } from '@kovani/class-player/layout/ClassScreen';
import { resetStoreForDoubts } from '@kovani/class-player/store/commonActions';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { readText } from '@kovani/platform/read';
import { useLayoutEffect, useState } from 'react';
import { clipCache } from './ClipLoader';
import { DoubtSolutionPlayer } from './DoubtSolutionPlayer';
import { isDoubtBrowse } from './doubtPlayerActions';

const CACHED_CLIPS = 3;

/** The session keeps the lesson that it was opened with, whichever clip plays. */
const trackerOf = ({ educatorId = '', userId = '', courseId = '', lessonData, currentTime }: ScreenProps) =>
  new PlayerEventTracker({
    educatorId,
    userId,
    courseId,
    lessonId: readText(lessonData.uid),
    isLive: false,
    isDownloaded: false,
    openedAt: currentTime ?? Date.now(),
  });

/** A doubt session: one solution player at a time, and what they share. */
export function DoubtPlayer(props: ScreenProps) {
  const { userId = '', jwt = '' } = props;
  const dispatch = useClassDispatch();
  const { doubtsComponentKey, lessonId, lessonData } = useClassSelector(({ doubtsPlayer }) => doubtsPlayer);
  const classType = useClassSelector(isDoubtBrowse) ? 'Doubt Browse' : 'Ask a doubt';
  // Created once, from the first props. It stays the same when the player below is remounted for
  // another clip.
  const [tracker] = useState(() => trackerOf(props));

  useLayoutEffect(() => {
    clipCache.initialize(CACHED_CLIPS);
    return () => clipCache.clear();
  }, []);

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
    // The token is set after the initialisation has resolved. A change of user, class type or
    // token disposes the sender and runs the whole sequence again.
    EventSender.initialize(client).then(() => EventSender.setToken(jwt));
    return EventSender.dispose;
  }, [userId, classType, jwt]);

  function retry() {
    // Sent ahead of the reset, so the event is handed over before the doubt state is replaced.
    EventSender.sendData(EventsName.RETRY);
    dispatch(resetStoreForDoubts());
  }

  // A new key makes React discard the old player with its session and mount a fresh one. The
  // spread comes first so that the values of the current clip override the opening props, and an
  // empty goal id falls back to the one from the props.
  return (
    <DoubtSolutionPlayer
      {...props}
      key={doubtsComponentKey}
      tracker={tracker}
      lessonId={lessonId}
      lessonData={lessonData}
      goalId={readText(lessonData.goalUid) || props.goalId}
      name={readText(lessonData.title)}
      doubtQuestionImageUrl={readText(lessonData.doubtImage)}
      onRetry={retry}
    />
  );
}
