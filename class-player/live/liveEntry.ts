import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { ERROR_STATUS, RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { getOrCreateMentoring } from '@kovani/class-player/mentoring/MentoringSession';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import type { ClassCall } from '@kovani/class-player/session/classSource';
import { applyClassToken, fetchClassToken, isRefusal } from '@kovani/class-player/session/classToken';
import { passUpdateGate } from '@kovani/class-player/session/updateGate';
import { getLearnerFeed } from '@kovani/class-player/store/models/raiseHand';
import { setLearnerFeedId } from '@kovani/class-player/store/slices/app';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { liveClass } from '@kovani/platform/host';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { attempt } from '@kovani/platform/telemetry/hostAnalytics';
import { liveTrackerEvents } from './liveEvents';

/** How the learner gets into a live session: a class, or a call with a mentor. */
export interface LiveEntry {
  /** Resolves with fields named as in a class's stream data, or with undefined if there is nothing to join. */
  fetchMediaData(): Promise<UnknownRecord | undefined>;
  /** Called once the data is in the store. */
  onMediaData?(data: UnknownRecord): void;
  /** Starts the call that is the whole session. Without it, the learner joins the class broadcast. */
  join?(call: ClassCall): void;
  exitResult?(): ClassResult | undefined;
  dispose?(): void;
}

export function entryFor(session: ClassSession): LiveEntry {
  const { isLocal, janusData, lessonData } = session.props;
  if (session.props.isLiveMentoring && !isLocal) return getOrCreateMentoring(session);
  return {
    async fetchMediaData() {
      if (isLocal) return janusData;
      const data = await fetchClassToken(session, getUrl('STREAM_DATA_URL', readText(lessonData.uid)));
      // Read as "not started", it would keep the learner in the waiting room of a running class.
      if (readOptionalNumber(data.state) === undefined) throw new Error('The response has no class state');
      return data;
    },
  };
}

/** The start that live sources share. Resolves with the media data once the class may connect. */
export async function enterLiveClass(
  session: ClassSession,
  entry: LiveEntry,
): Promise<UnknownRecord | undefined> {
  const { scope, store, tracker } = session;
  EventSender.getOrCreateProfile('CLICK_TO_VIEW_PROFILE').start();
  let data: UnknownRecord | undefined;
  try {
    data = await entry.fetchMediaData();
  } catch (error) {
    if (scope.isDisposed) return undefined;
    tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `fetchStreamData fail - ${error}` });
    session.showRetry(RETRY_MODAL_REASONS.TOKEN_FAIL);
    // For a mentoring session, this would join the room.
    if (!session.props.isLiveMentoring && !isRefusal(error))
      session.openOnceAnswered(() => entry.fetchMediaData().then(() => true, isRefusal));
  }
  if (!data || scope.isDisposed) return undefined;

  tracker.sendEvent(liveTrackerEvents.TOKEN_API);
  attempt(() =>
    liveClass.setSoftwareEchoCancellation?.(readFlag(data.disable_hardware_cancellation ?? true)),
  );
  const serverTime = readOptionalNumber(data.server_time);
  if (serverTime) session.classClock.setServerTime(serverTime * 1000);
  store.dispatch(setLearnerFeedId(readOptionalNumber(data.learner_feed) ?? getLearnerFeed(data)));
  applyClassToken(session, data);
  entry.onMediaData?.(data);

  const classState = readNumber(data.state);
  const status = classState > ClassStates.LIVE ? ERROR_STATUS.COMPLETED : null;
  session.update({
    classState,
    errorStatus: classState === ClassStates.NOT_STARTED ? ERROR_STATUS.NOT_STARTED : status,
  });
  return (await passUpdateGate(session)) && session.state.screen.classState < ClassStates.ENDED
    ? data
    : undefined;
}
