/*
 * Turns moments of a class session into analytics: watch milestones, closing, sidebar toggles, and
 * the retry and microphone dialogs. Callers pass in the props and state, and the functions pick
 * the event name and build its properties before handing them to a sender. A single moment can go
 * to more than one sender, each with its own names and payload. The one thing carried from call to
 * call is the timing profile behind the sidebar toggle, which is read and then restarted.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { ImpressionEventManager } from '@kovani/class-player/analytics/ImpressionEventManager';
import {
  segmentEventDefaults,
  segmentEventProperties,
  sourceTypes,
} from '@kovani/class-player/analytics/names/segmentNames';
import {
  sessionEvents as EVENTS,
  sessionProperties as KEYS,
  segmentEventActivityType,
  sessionMetrics,
  sessionTrackerEvents,
} from '@kovani/class-player/analytics/names/sessionNames';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { readRecord } from '@kovani/platform/read';
import { isClassReady } from './classKind';
import type { ClassResult, ClassScreenProps } from './classProps';

const { NA } = segmentEventDefaults;

/**
 * The keys are the milestone names a caller may pass. A null value means the milestone goes to
 * Segment but has no impression event.
 */
const IMPRESSIONS = {
  [EVENTS.LESSON_VIEWED]: segmentEventActivityType.LESSON_VIEW,
  [EVENTS.SUCCESSFUL_WATCHTIME_5_MINS]: segmentEventActivityType.SUCCESSFUL_VIEW,
  [EVENTS.SUCCESSFUL_WATCHTIME_15_MINS]: null,
};

/** Reports that the lesson was opened, or watched for a while. */
export function sendWatchMilestone(
  name: keyof typeof IMPRESSIONS,
  { lessonData, isDownloaded, isSellable, shouldSendImpressionEvent }: ClassScreenProps,
  { isLive, isExclusiveLearner = false }: ClassData,
): void {
  const watchData = getLessonWatchDataForSegment(lessonData, isDownloaded, isLive);
  // Later spreads win over earlier ones, so external data replaces a watch value with the same
  // key. When isLive is false, spreading it adds nothing, and the exclusive-learner key is absent
  // rather than false.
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

export function sendClassClosed(
  tracker: PlayerEventTracker,
  state: ClassState,
  showFeedback: boolean,
  result: ClassResult | undefined,
): void {
  const { APP_CLOSE, APP_CLOSE_BEFORE_CLASS_READY, GO_BACK_DATA } = sessionMetrics;
  // The name of the metric tells whether the learner left before the class was ready, so it must
  // be chosen from the state at closing time.
  EventSender.sendData(isClassReady(state) ? APP_CLOSE : APP_CLOSE_BEFORE_CLASS_READY);
  if (state.classData.isReplay) {
    tracker.sendEvent(sessionTrackerEvents.FEEDBACK_SHOWN, { [MIXPANEL_PROPERTIES.VALUE]: showFeedback });
  }
  if (result) {
    // The handouts' token must not reach the metrics.
    const { handoutsData: _, ...reported } = result;
    EventSender.sendData(GO_BACK_DATA, JSON.stringify(reported));
  }
  tracker.sendEvent(sessionTrackerEvents.LESSON_CLOSE);
}

/** Times how long the sidebar has been open or closed. */
export const toggleChatProfile = () => EventSender.getOrCreateProfile('TOGGLE_CHAT_PROFILE');

/**
 * The metric pairs the state that just ended with how long it lasted, while the tracker gets the
 * new state. A dts of 4500 is sent as 4.5.
 */
export function sendChatToggled(tracker: PlayerEventTracker, wasVisible: boolean, isVisible: boolean): void {
  const profile = toggleChatProfile();
  EventSender.sendData(sessionMetrics.CHAT_TOGGLE, wasVisible ? 'VISIBLE' : 'HIDDEN', {
    [MeasureFields.Measure1]: profile.end().dts / 1000,
  });
  // Restarted after the reading, so that the next toggle measures from this one.
  profile.start();
  tracker.sendEvent(sessionTrackerEvents.CHAT_SECTION_VISIBILITY, { [MIXPANEL_PROPERTIES.VALUE]: isVisible });
}

const MENTORING = [sourceTypes.LIVE_MENTORING];

const isForSales = ({ verticalType }: ClassScreenProps) => verticalType === 1;

export function sendRetryShown(props: ClassScreenProps): void {
  // Event name and id key are picked as a pair, because the two kinds of session report their id
  // under different properties.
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
  // Only null or undefined becomes NA, so a count of 0 is still reported as 0.
  const debit = readRecord(qmvSessionsRemaining).refundedSessions ?? NA;
  SegmentEventManager.sendEvent(
    EVENTS.LM_MICROPHONE_MODAL,
    { [KEYS.MODAL_ACCESS_CONFIRMED]: true, [KEYS.QMV_SESSION_DEBIT]: debit },
    MENTORING,
  );
}
