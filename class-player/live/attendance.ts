import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { MESSAGE_TYPE } from '@kovani/class-player/constants/wire';
import { makePOSTCall } from '@kovani/class-player/requests/requests';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { afterTyping } from '@kovani/class-player/session/afterTyping';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { socketSendMessage } from '@kovani/class-player/socket/socketActions';
import { setShowTAAwarenessBS } from '@kovani/class-player/store/slices/app';
import { readRecord } from '@kovani/platform/read';

/** Records attendance once the learner is in the chat room, and announces a first visit there. */
export function recordAttendance(session: ClassSession): void {
  session.when(
    ({ sidebar }) => sidebar.firstSubscription,
    () => fetchAttendanceData(session),
  );
}

async function fetchAttendanceData(session: ClassSession): Promise<void> {
  const { props, scope, store, tracker } = session;
  let response: unknown;
  try {
    response = await makePOSTCall({
      requestUrl: getUrl('ATTENDANCE_URL'),
      reqBody: { class_uid: props.chatId },
    });
  } catch (error) {
    tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `fetchAttendanceData fail - ${error}` });
    return;
  }
  if (scope.isDisposed) return;
  const { sessionType, teachingAssistantExists, persona } = session.state.classData;
  const isAssisted =
    sessionType === 'LIVE_OFFLINE_CENTRE_CLASS' && teachingAssistantExists && persona === 'learner';
  if (readRecord(response).joined === false) {
    if (isAssisted) store.dispatch(setShowTAAwarenessBS(true));
    store.dispatch(socketSendMessage({ message: { type: MESSAGE_TYPE.ATTENDANCE } }));
  } else if (isAssisted) {
    afterTyping(session, () => session.update({ isChatVisible: false }));
  }
}
