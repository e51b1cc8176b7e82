import {
  replayEvents as EVENTS,
  replayProperties as KEYS,
} from '@kovani/class-player/analytics/names/replayNames';
import {
  segmentEventDefaults,
  segmentEventProperties,
  sourceTypes,
} from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { readRecord } from '@kovani/platform/read';

const { NA } = segmentEventDefaults;

/** The first close of a solution asks whether it helped; the second leaves. */
export function askForDoubtFeedback(session: ClassSession): void {
  session.interceptClose(({ skipFeedback }) => {
    const { classData, screen } = session.state;
    // Only a browsed doubt has a feedback screen for the footer to open.
    if (!classData.isDoubtBrowse || skipFeedback || screen.isFeedbackFooterOpen || !session.isFeedbackDue)
      return false;
    session.pauseVideo();
    session.update({ isFeedbackFooterOpen: true, showVideoControls: false });
    return true;
  });
}

export function reportDoubtQuestionViews(session: ClassSession): void {
  const { doubtType, lessonData } = session.props;
  const properties = {
    [segmentEventProperties.DOUBT_TYPE]: readRecord(doubtType).lpss ?? NA,
    [KEYS.IS_FAB_DOUBT]: lessonData.isFabFlow ?? NA,
  };
  const sources = [sourceTypes.DOUBT_BROWSE, sourceTypes.DOUBT];
  session.watch(
    ({ screen }) => screen.showDoubtQuestion,
    (isShown) => isShown && SegmentEventManager.sendEvent(EVENTS.DOUBT_QUESTION_VIEWED, properties, sources),
  );
}

export function onDoubtFeedbackSubmitted(feedback: string, choices: string, detail: string): void {
  const isLiked = feedback === 'Liked';
  SegmentEventManager.sendEvent(
    isLiked ? EVENTS.DOUBT_FEEDBACK_SUBMITTED : EVENTS.DOUBT_FEEDBACK_CHOICES_SUBMITTED,
    {
      [KEYS.DOUBT_FEEDBACK_DETAIL_ADDED]: detail !== '',
      [KEYS.DOUBT_FEEDBACK_DETAIL]: detail || NA,
      ...(!isLiked && { [KEYS.DOUBT_FEEDBACK_CHOICES]: choices }),
    },
    [sourceTypes.DOUBT_BROWSE],
  );
}
