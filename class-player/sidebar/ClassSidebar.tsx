import { ChatDisabledBanner } from '@kovani/class-player/chat/ChatDisabledBanner';
import { ChatInputToolbar } from '@kovani/class-player/chat/ChatInputToolbar';
import { ChatTab } from '@kovani/class-player/chat/ChatTab';
import { CHAT_DISABLED_FOOTER } from '@kovani/class-player/chat/strings';
import { NAV_BAR_WIDTH, SIDEBAR_SLIDE_MS } from '@kovani/class-player/constants/limits';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { FadesUnderControls } from '@kovani/class-player/controls/FadesUnderControls';
import { DoubtsTab } from '@kovani/class-player/doubts/DoubtsTab';
import { HandoutsTab } from '@kovani/class-player/handouts/HandoutsTab';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { ReconnectingNotice } from '@kovani/class-player/kit/ReconnectingNotice';
import { LearnerNotesView } from '@kovani/class-player/notes/LearnerNotesView';
import { RaiseHandCallStatusBar } from '@kovani/class-player/raise-hand/RaiseHandCallStatusBar';
import { RaiseHandFooter } from '@kovani/class-player/raise-hand/RaiseHandFooter';
import { RaiseHandTabView } from '@kovani/class-player/raise-hand/RaiseHandTabView';
import { isReturningToRoom } from '@kovani/class-player/session/classKind';
import { openInteractionSheet } from '@kovani/class-player/session/sheets';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import type { ViewOption } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { selectShownVideoMode } from '@kovani/class-player/video/videoModes';
import { Activity, type ComponentType, memo, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { footerKind } from './footerKind';

/** Always the same element, so that the sidebar doesn't render it again. */
const CHAT = <ChatTab />;

const TABS: Readonly<Partial<Record<ViewOption, ComponentType>>> = {
  LEARNER_NOTES: LearnerNotesView,
  HANDOUTS: HandoutsTab,
  DOUBTS: DoubtsTab,
  RAISE_HAND: RaiseHandTabView,
};

/** The educator's video lies over the top of the sidebar. */
const showDummyView = (state: ClassState) =>
  selectShownVideoMode(state) === VideoModes.RECTANGLE &&
  state.video.isVideoEnabled &&
  !state.video.isVideoHidden;

/** The column beside the class: the open tab and its footer. */
export const ClassSidebar = memo(function ClassSidebar() {
  const { BASE_1, BG_LIGHT, NEW_DIVIDER } = usePlayerTheme();
  const isVisible = useClassSelector(({ screen }) => screen.isChatVisible);
  const view = useClassSelector(({ sidebar }) => sidebar.sidebarActiveView);
  const hasVideo = useClassSelector(showDummyView);
  const isTyping = useClassSelector(({ app }) => app.isAnyInputFocused);
  // The keyboard leaves so little room that the sidebar takes the video's too. On Android, another order of views takes
  // them out of the window for a moment, so a video elsewhere would flicker.
  const isElevated = useKeyboard().height > 0 && isTyping && hasVideo;
  const { progress, isMounted } = useSlide(isVisible, SIDEBAR_SLIDE_MS);
  const hiddenBy = useWindowDimensions().width * 0.3 + NAV_BAR_WIDTH;
  const isChatOpen = isMounted && view === 'CHAT';
  // A long chat is slow to build, so once opened it is kept. While hidden, it follows nothing and renders nothing.
  const [hasChat, setHasChat] = useState(false);
  if (isChatOpen && !hasChat) setHasChat(true);
  if (!isMounted && !hasChat) return null;
  const Tab = isMounted ? TABS[view] : undefined;
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [hiddenBy, 0] });
  return (
    <Animated.View
      testID="class-sidebar"
      style={[
        STYLES.sidebar,
        { backgroundColor: BASE_1, borderColor: NEW_DIVIDER, transform: [{ translateX }] },
        !isVisible && STYLES.leaving,
        isElevated && STYLES.elevated,
        !isMounted && STYLES.closed,
      ]}
    >
      {hasVideo && !isElevated && <View style={[STYLES.video, { backgroundColor: BG_LIGHT }]} />}
      {isMounted && <RaiseHandCallStatusBar />}
      <FadesUnderControls style={STYLES.tab}>
        <View style={STYLES.tab}>
          {Tab && <Tab />}
          {hasChat && <Activity mode={isChatOpen ? 'visible' : 'hidden'}>{CHAT}</Activity>}
        </View>
        {isMounted && <ChatNotice />}
        {isMounted && <Footer />}
      </FadesUnderControls>
    </Animated.View>
  );
});

/** The chat is still missing after an outage, while the class itself may go on. */
function ChatNotice() {
  return useClassSelector(isReturningToRoom) ? <ReconnectingNotice text="Reconnecting the chat…" /> : null;
}

function Footer() {
  const dispatch = useClassDispatch();
  const kind = useClassSelector(footerKind);
  if (!kind) return null;
  if (kind === 'INPUT') return <ChatInputToolbar />;
  if (kind === 'RAISE_HAND') return <RaiseHandFooter />;
  const explain =
    kind === 'BANNED' || kind === 'DOUBTS_LOCKED' ? () => dispatch(openInteractionSheet()) : undefined;
  return <ChatDisabledBanner chatDisableText={CHAT_DISABLED_FOOTER[kind]} onInfoPress={explain} />;
}

const STYLES = StyleSheet.create({
  sidebar: { width: '30%', borderLeftWidth: 1 },
  // The class area has its room back already.
  leaving: { position: 'absolute', top: 0, bottom: 0, right: 0 },
  elevated: { zIndex: 1 },
  closed: { display: 'none' },
  video: { aspectRatio: 16 / 9 },
  tab: { flex: 1 },
});
