/*
 * Stacks the whole class screen: the board, video, sidebar and controls at the back, then sheets,
 * dialogs and full-screen covers, and the splash in front. `visibleParts` decides from the store
 * which of the optional parts are drawn, and a screen fills or replaces some places through slots.
 * The measured root size runs through `useAreaGlide`, which supplies the dimensions for board and
 * video and the style that moves them. Among overlapping siblings the later one is drawn on top,
 * so the order of the elements matters.
 */
import { ReportMessageSideCurtain } from '@kovani/class-player/chat/ReportMessageSideCurtain';
import { FadesUnderControls } from '@kovani/class-player/controls/FadesUnderControls';
import { VerticalNavBar } from '@kovani/class-player/controls/nav-bar/VerticalNavBar';
import { VideoSettingsPanel } from '@kovani/class-player/controls/settings/VideoSettingsPanel';
import { VideoToggleStrip } from '@kovani/class-player/controls/settings/VideoToggleStrip';
import { VideoControlsOverlay } from '@kovani/class-player/controls/VideoControlsOverlay';
import { FullScreenImageOverlay } from '@kovani/class-player/doubts/FullScreenImageOverlay';
import { ClassFeedback } from '@kovani/class-player/feedback/ClassFeedback';
import { IssueReportContainer } from '@kovani/class-player/feedback/report/IssueReportContainer';
import { HandoutAnnouncementChip } from '@kovani/class-player/handouts/HandoutAnnouncementChip';
import { HandoutBottomSheet } from '@kovani/class-player/handouts/HandoutBottomSheet';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { ScreenshotCapture } from '@kovani/class-player/notes/capture/ScreenshotCaptureButton';
import { GlobalLeaderBoard } from '@kovani/class-player/polls/GlobalLeaderBoard';
import { PollOverlay } from '@kovani/class-player/polls/PollOverlay';
import { ClassAlertDialog } from '@kovani/class-player/raise-hand/ClassAlertDialog';
import { RaiseHandCallSounds } from '@kovani/class-player/raise-hand/RaiseHandCallSounds';
import { RaiseHandOverlay } from '@kovani/class-player/raise-hand/RaiseHandOverlay';
import { RaiseHandSheets } from '@kovani/class-player/raise-hand/RaiseHandSheets';
import { useClass } from '@kovani/class-player/session/useClass';
import { ClassSidebar } from '@kovani/class-player/sidebar/ClassSidebar';
import { SidebarBottomSheet } from '@kovani/class-player/sidebar/SidebarBottomSheet';
import { CanvasAreaWrapper } from '@kovani/class-player/status/CanvasAreaWrapper';
import { CanvasForceUpdateScreen } from '@kovani/class-player/status/CanvasForceUpdateScreen';
import { ClassEntrySplash } from '@kovani/class-player/status/ClassEntrySplash';
import { ClassErrorOverlay } from '@kovani/class-player/status/ClassErrorOverlay';
import { ClassStatusOverlay } from '@kovani/class-player/status/ClassStatusOverlay';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { ClassVideoView } from '@kovani/class-player/video/ClassVideoView';
import { LearnerDetailsOnCanvas } from '@kovani/class-player/video/learnerDetailsOverlay';
import { Covered } from '@kovani/platform/ui/Covered';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo, type ReactNode } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { ClassCanvas } from './ClassCanvas';
import { LiveTagAndPoorConnection, Logo, ShowChatButton } from './cornerViews';
import { useAreaGlide } from './useAreaGlide';
import { visibleParts } from './visibleParts';

/**
 * How long the class takes to appear once the splash is no longer active.
 */
const FADE_IN_MS = 800;

/** What a screen adds to the layout, from back to front. */
export interface LayoutSlots {
  /** In the class area, over the canvas: mentoring status, the educator's invitation. */
  readonly content?: ReactNode;
  /** Over the class area and the video: the live tag. */
  readonly corner?: ReactNode;
  /** Replaces the usual controls. */
  readonly controls?: ReactNode;
  /**
   * In front of the built-in sheets and the alert dialog, but behind the retry dialog and polls.
   */
  readonly dialogs?: ReactNode;
  /** Replaces the usual retry dialog while `showRetry` is set. */
  readonly retry?: ReactNode;
  /**
   * In front of the leader board, behind the raised-hand overlay. Like the slots before it, it
   * fades with the class.
   */
  readonly covers?: ReactNode;
  /** Replaces the usual splash. */
  readonly splash?: ReactNode;
  /**
   * In front of the splash and outside the fade, so it shows at full opacity while the class is
   * still hidden. The force-update screen alone comes after it.
   */
  readonly top?: ReactNode;
}

/**
 * `memo` compares the slots by identity, so a parent that creates new elements on each render
 * makes the layout render again too. Where a slot replaces a default, null counts as absent and
 * brings the default back; pass false or an empty fragment to show nothing there.
 */
export const ClassLayout = memo(function ClassLayout(slots: LayoutSlots) {
  const { onScreenTap, onUserActivity, source } = useClass();
  const { BODY_BG } = usePlayerTheme();
  // Compared field by field, so a new object with the same values doesn't render the whole layout
  // again.
  const parts = useClassSelector(visibleParts, shallowEqual);
  const isSplashActive = useClassSelector(({ screen }) => screen.isSplashScreenActive);
  // Applies to the row that holds the class, sheets and dialogs. The splash is a sibling of that
  // row, so it stays opaque while everything behind it is at 0.
  const opacity = useTween(isSplashActive ? 0 : 1, FADE_IN_MS);
  // Measured on the root and 0 by 0 until the first layout, which is why the board's ratio below
  // checks `height` before dividing.
  const [size, onLayout] = useSize();
  // Board and video get the same `glide`, so they move together when the sidebar or the navigation
  // bar changes the area. The board's ratio uses `areaWidth`: 800 by 450 gives 16:9, which a
  // landscape board fills without margins.
  const { width, areaWidth, height, glide } = useAreaGlide(size, parts.isSidebarOpen, parts.navBar);
  // Runs in the capture phase, before the touched child is asked, so touches on buttons count as
  // activity too. It has to return false: true would make the root the responder and keep the
  // touch from the views inside.
  const noticeTouch = () => {
    onUserActivity();
    return false;
  };

  // `Covered` wraps the class, navigation bar and controls, while sheets, dialogs and polls come
  // after it and aren't affected by `isCovered`. A `controls` slot shows even if `parts.controls`
  // is false, whereas a `retry` slot still depends on `parts.retry`. The class area is pressable
  // for taps on the screen but kept out of the focus order and the accessibility tree, because it
  // isn't a button.
  return (
    <View
      style={[STYLES.root, { backgroundColor: BODY_BG }]}
      onLayout={onLayout}
      onStartShouldSetResponderCapture={noticeTouch}
    >
      <Animated.View style={[STYLES.row, { opacity }]}>
        <Covered isCovered={parts.isCovered} style={STYLES.row}>
          <View style={STYLES.row}>
            <Pressable
              accessible={false}
              focusable={false}
              tabIndex={-1}
              testID="class-area"
              style={[STYLES.area, parts.isSidebarOpen ? STYLES.besideSidebar : STYLES.wide]}
              onPress={onScreenTap}
            >
              {parts.canvas && (
                <Animated.View style={[STYLES.board, glide]}>
                  <ClassCanvas
                    isPortrait={parts.isPortrait}
                    areaRatio={height > 0 ? areaWidth / height : 0}
                  />
                  {!parts.isPortrait && <Logo />}
                </Animated.View>
              )}
              {slots.content}
              <FadesUnderControls style={STYLES.overBoard}>
                <HandoutAnnouncementChip />
              </FadesUnderControls>
            </Pressable>
            {parts.sidebar && <ClassSidebar />}
            {parts.status && <ClassStatusOverlay isChatVisible={parts.isSidebarOpen} />}
            {parts.video && (
              <ClassVideoView binding={source.video} width={width} height={height} glide={glide} />
            )}
            <CanvasAreaWrapper isChatVisible={parts.isSidebarOpen}>
              <FadesUnderControls style={STYLES.overBoard}>
                {parts.captureButton && <ScreenshotCapture />}
                {parts.showChatButton && <ShowChatButton />}
              </FadesUnderControls>
              <LiveTagAndPoorConnection />
              <VideoToggleStrip />
              {slots.corner}
            </CanvasAreaWrapper>
            {parts.learnerDetails && <LearnerDetailsOnCanvas />}
          </View>
          {parts.navBar && <VerticalNavBar />}
          {slots.controls ?? (parts.controls && <VideoControlsOverlay />)}
        </Covered>
        <HandoutBottomSheet />
        <SidebarBottomSheet />
        <ReportMessageSideCurtain />
        <RaiseHandSheets />
        <RaiseHandCallSounds />
        <VideoSettingsPanel />
        <ClassAlertDialog />
        {slots.dialogs}
        {parts.retry && (slots.retry ?? <ClassErrorOverlay />)}
        {parts.poll && <PollOverlay />}
        <FullScreenImageOverlay />
        <IssueReportContainer />

        {Platform.OS === 'ios' && <ClassFeedback />}
        <GlobalLeaderBoard />
        {slots.covers}
        <CanvasAreaWrapper isChatVisible={parts.isSidebarOpen}>
          <RaiseHandOverlay />
        </CanvasAreaWrapper>
      </Animated.View>
      {slots.splash ?? <ClassEntrySplash />}
      {slots.top}
      <CanvasForceUpdateScreen />
    </View>
  );
});

/**
 * `besideSidebar` leaves 30% of the row to the sidebar. `overBoard` spans its whole parent, and
 * `box-none` lets touches between its children through to what lies below.
 */
const STYLES = StyleSheet.create({
  root: { flex: 1 },
  row: { flex: 1, flexDirection: 'row', overflow: 'hidden' },
  area: { justifyContent: 'center', cursor: 'auto' },
  wide: { width: '100%' },
  board: { flex: 1 },
  besideSidebar: { width: '70%' },
  overBoard: { ...StyleSheet.absoluteFill, justifyContent: 'center', pointerEvents: 'box-none' },
});
