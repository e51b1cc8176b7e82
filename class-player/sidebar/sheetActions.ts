import { chatEvents, chatProperties } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import { acceptChatGuidelines } from '@kovani/class-player/chat/guidelines';
import { CHAT_STRINGS } from '@kovani/class-player/chat/strings';
import { Persona } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { closeSheet, isLearnerBusy, onSheetClosed, openSheet } from '@kovani/class-player/session/sheets';
import type { ClassState } from '@kovani/class-player/store/classState';
import { setIsTAAwarenessBSShown, setShowTAAwarenessBS } from '@kovani/class-player/store/slices/app';
import type { UnknownRecord } from '@kovani/platform/read';
import { SIDEBAR_SHEETS, type SidebarBottomSheetTypes } from './sheetContents';

const VERIFICATION_LINKS = {
  VERIFY_EMAIL: '/settings?verify=email',
  VERIFY_MOBILE: '/settings?verify=mobile',
} as const;

export function sendSheetEvent(
  { state }: ClassSession,
  name: string,
  type: SidebarBottomSheetTypes,
  properties: UnknownRecord = {},
): void {
  const { bannerTitle } = SIDEBAR_SHEETS[type];
  const { lessonData, isDownloaded, isLive } = state.classData;
  if (!bannerTitle) return;
  const banner = {
    [chatProperties.BANNER_TYPE]: CHAT_STRINGS.CHAT,
    [chatProperties.BANNER_TITLE]: bannerTitle,
  };
  SegmentEventManager.sendEvent(
    name,
    { ...banner, ...getLessonWatchDataForSegment(lessonData, isDownloaded, isLive), ...properties },
    [sourceTypes.LIVE],
  );
}

/** The sheets of doubts and raised hands only close here: their features react to how they were closed. */
export function onBottomSheetCtaClick(session: ClassSession, type: SidebarBottomSheetTypes): void {
  const { dispatch } = session.store;
  const { interactionDisableCtaUrl, teachingAssistantExists, persona } = session.state.classData;
  sendSheetEvent(session, chatEvents.BOTTOMSHEET_CLICKED, type);
  if (type === 'TA_AWARENESS') {
    dispatch(setShowTAAwarenessBS(false));
    if (teachingAssistantExists && persona !== Persona.TEACHING_ASSISTANT) session.setIsChatVisible(false);
  }
  dispatch(closeSheet(type, 'PRIMARY'));
  if (type === 'CHAT_GUIDELINES') {
    dispatch(acceptChatGuidelines());
  } else if (type === 'VERIFY_EMAIL' || type === 'VERIFY_MOBILE') {
    session.close({ skipFeedback: true, navUrl: VERIFICATION_LINKS[type], isNativeDeeplink: true });
  } else if (type === 'AVAILABLE_TO_SUBSCRIBERS' && interactionDisableCtaUrl) {
    const { onCtaPress } = session.props;
    session.close({ skipFeedback: true, navUrl: interactionDisableCtaUrl, onClosed: onCtaPress });
  }
}

const isTAAwarenessDue = (state: ClassState) =>
  state.app.showTAAwarenessBS &&
  !state.app.isTAAwarenessBSShown &&
  !isLearnerBusy(state) &&
  state.screen.hasClassLoaded &&
  state.classData.hasSplashScreenExited;

/** The sheet waits for its turn, and returns if it is replaced. */
export function startTAAwareness(session: ClassSession): void {
  session.scope.add(
    onSheetClosed(session.store, 'TA_AWARENESS', (how) => {
      if (how !== 'DISMISS') session.store.dispatch(setIsTAAwarenessBSShown(true));
    }),
  );
  session.watch(isTAAwarenessDue, (isDue) => isDue && session.store.dispatch(openSheet('TA_AWARENESS')));
}
