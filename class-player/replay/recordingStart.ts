import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { replayMetrics } from '@kovani/class-player/analytics/names/replayNames';
import type { TimingProfile } from '@kovani/class-player/analytics/TimingProfile';
import { RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { ClassStartTimeout } from '@kovani/class-player/constants/limits';
import { BaseUrlUtil, getBaseUrlsToSendOnES, getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassThunk } from '@kovani/class-player/store/classState';
import { setIsDomainConigFetched, setIsRetryVisible } from '@kovani/class-player/store/slices/doubtsPlayer';
import { VideoAnalytics } from '@kovani/class-player/video/VideoAnalytics';
import { readRecord } from '@kovani/platform/read';
import type { RecordedSource } from './RecordedSource';
import { type FileOrigin, fetchJsonFile, LoadStep } from './recordingFiles';

/** A doubt has no token to name its servers. Resolves with false on failure, and when the class has closed. */
export const fetchDomainConfig =
  ({ tracker, scope }: ClassSession): ClassThunk<Promise<boolean>> =>
  async (dispatch) => {
    const url = getUrl('DOMAIN_CONFIG_URL');
    const step = new LoadStep(tracker, { url }, 'THENABLES_KEY_REPLAY_TOKEN');
    try {
      const body = await fetchJsonFile(url);
      if (scope.isDisposed) return false;
      BaseUrlUtil.setBaseUrls(readRecord(body));
      dispatch(setIsDomainConigFetched());
      return true;
    } catch (error) {
      if (scope.isDisposed) return false;
      const { DOMAIN_CONFIG_FETCH_FAILURE } = replayMetrics;
      const measures = { [MeasureFields.Measure2]: step.elapsed };
      step.reportFailure(DOMAIN_CONFIG_FETCH_FAILURE, 'Domain config call failed - ', error, measures);
      dispatch(setIsRetryVisible(true, RETRY_MODAL_REASONS.DOMAIN_CONFIG_ERROR));
      return false;
    }
  };

/** Starts a profile from zero. One that an earlier start left running is reported. */
function resetUnknownEventState(name: string, fqsource: string): TimingProfile {
  const profile = EventSender.getOrCreateProfile(name);
  if (profile.isProfileRunning) {
    const reason = 'profile is running before start up while it should not';
    EventSender.sendData('UNKNOWN_STATE', '', { fqsource, reason });
  }
  profile.reset();
  profile.start();
  return profile;
}

/** The source keeps its own copy: the canvas resets the profile, often before the class is ready. */
export function noteFileOrigin(source: RecordedSource, { returnedFromCache, dataSource }: FileOrigin): void {
  source.classReadyEventMetaData = { device_cached: returnedFromCache, source: dataSource };
  const clickToView = EventSender.getOrCreateProfile('CLICK_TO_VIEW_PROFILE');
  clickToView.setDataInContext('device_cached', returnedFromCache);
  clickToView.setDataInContext('source', dataSource);
}

export function measureStart(session: ClassSession, source: RecordedSource): void {
  EventSender.sendData(replayMetrics.METRIC_CALC_START, { isRecorded: true, isWeb: false });
  const classStart = resetUnknownEventState('START_CLASS_SUCCESS_PROFILE', 'startClassSuccessProfile');
  resetUnknownEventState('CLICK_TO_VIEW_PROFILE', 'clickToViewProfile');
  resetUnknownEventState('EVENT_TIMELINE_PROFILE', 'eventTimelineProfile');
  const stopWaiting = session.scope.after(ClassStartTimeout.Replay, () => {
    classStart.classHasFailure = 0;
    EventSender.sendData(replayMetrics.CLASS_START_FAILURE, { ttlExpired: true, refreshed: false });
  });
  session.when(
    ({ screen }) => screen.hasClassLoaded,
    () => {
      stopWaiting();
      if (session.props.isDoubtMode) session.showVideoControls();
      if (session.props.isLocal) return;
      EventSender.sendData(replayMetrics.CLASS_READY, '', {
        [MeasureFields.Measure1]: Date.now() - session.enteredAt,
        ...source.classReadyEventMetaData,
        ...getBaseUrlsToSendOnES(),
        click_source: session.props.liveClassClickSource,
        video_quality: source.files.preferredQuality,
        bitrate: VideoAnalytics.instance.currentBitrate,
      });
    },
  );
}
