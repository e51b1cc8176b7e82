import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { ImpressionEventManager } from '@kovani/class-player/analytics/ImpressionEventManager';
import {
  segmentEventDefaults,
  segmentEventProperties,
  sourceTypes,
} from '@kovani/class-player/analytics/names/segmentNames';
import {
  activityTypes,
  sessionEvents as EVENTS,
  sessionProperties as KEYS,
  sessionMetrics,
} from '@kovani/class-player/analytics/names/sessionNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { readRecord } from '@kovani/platform/read';
import type { ClassScreenProps } from './classProps';

const { NA } = segmentEventDefaults;

const IMPRESSIONS = {
  [EVENTS.LESSON_VIEWED]: activityTypes.LESSON_VIEW,
  [EVENTS.SUCCESSFUL_WATCHTIME_5_MINS]: activityTypes.SUCCESSFUL_VIEW,
  [EVENTS.SUCCESSFUL_WATCHTIME_15_MINS]: null,
};

/** Reports that the lesson was opened, or watched for a while. */
export function sendWatchMilestone(
  name: keyof typeof IMPRESSIONS,
  { lessonData, isDownloaded, isSellable, shouldSendImpressionEvent }: ClassScreenProps,
  { isLive, isExclusiveLearner = false }: ClassData,
): void {
  const watchData = getLessonWatchDataForSegment(lessonData, isDownloaded, isLive);
  const properties = {
    ...watchData,
    ...SegmentEventManager.getEventParamsFromExternalData(),
    [KEYS.IS_SELLABLE]: isSellable,
    ...(isLive && { [KEYS.IS_EXCLUSIVE_LEARNER]: isExclusiveLearner }),
  };
  const { LIVE, REPLAY, RECORDED_CONTENT } = sourceTypes;
  SegmentEventManager.sendEvent(name, properties, [LIVE, REPLAY, RECORDED_CONTENT]);
  if (!shouldSendImpressionEvent || !IMPRESSIONS[name]) return;
  ImpressionEventManager.sendEvent({
    [KEYS.ACTIVITY_TYPE]: IMPRESSIONS[name],
    ...watchData,
    ...SegmentEventManager.getImpressionEventParamsFromExternalData(),
  });
}

const MENTORING = [sourceTypes.LIVE_MENTORING];

const isForSales = ({ verticalType }: ClassScreenProps) => verticalType === 1;

export function sendRetryShown(props: ClassScreenProps, reason: string): void {
  EventSender.sendData(sessionMetrics.RETRY_MODAL, { reason });
  const [name, key] = isForSales(props)
    ? [EVENTS.SALES_QMV_SERVER_FAILED_MODAL, KEYS.QMV_SALES_SESSION_ID]
    : [EVENTS.LM_UNABLE_TO_JOIN_SESSION, segmentEventProperties.QMV_SESSION_ID];
  SegmentEventManager.sendEvent(name, { [key]: props.objectUid ?? NA }, MENTORING);
}

export function sendMicrophoneDialogShown(props: ClassScreenProps): void {
  EventSender.sendData(sessionMetrics.AUDIO_PERMISSION_MODAL_SHOWN);
  SegmentEventManager.sendEvent(
    isForSales(props) ? EVENTS.SALES_QMV_MICROPHONE_ACCESS_MODAL : EVENTS.LM_MICROPHONE_MODAL,
    { [KEYS.MODAL_ACCESS_CONFIRMED]: false, [KEYS.QMV_SALES_SESSION_ID]: props.objectUid ?? NA },
    MENTORING,
  );
}

export function sendMicrophoneDialogConfirmed({ qmvSessionsRemaining }: ClassScreenProps): void {
  const debit = readRecord(qmvSessionsRemaining).refundedSessions ?? NA;
  SegmentEventManager.sendEvent(
    EVENTS.LM_MICROPHONE_MODAL,
    { [KEYS.MODAL_ACCESS_CONFIRMED]: true, [KEYS.QMV_SESSION_DEBIT]: debit },
    MENTORING,
  );
}
