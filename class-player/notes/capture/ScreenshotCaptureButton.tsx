import { CHROMA_VIDEO_ALIGNMENT_PRESET } from '@kovani/class-player/constants/videoPresets';
import { SCREENSHOT_SAVED } from '@kovani/class-player/controls/nav-bar/coachMarks';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { SOUNDS, SoundPlayer } from '@kovani/class-player/kit/SoundPlayer';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { ASYNC_STORAGE_KEYS, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  setIsScreenshotTooltipShown,
  setScreenshotButtonStatus,
} from '@kovani/class-player/store/slices/learnerNotes';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { CameraIcon } from './CameraIcon';
import { captureToNotebook } from './captureToNotebook';

const ScreenshotButtonWidth = { NORMAL: moderateScale(40), SAVED: moderateScale(188) };
const SIZE = ScreenshotButtonWidth.NORMAL;
const SOUND_TIME = 1000;
const OUTCOME_TIME = { SHORT: 1200, WIDE: 2500 } as const;
const SHADE = '#000000b3';

const { BOTTOM_RIGHT } = CHROMA_VIDEO_ALIGNMENT_PRESET;

const isEducatorOnBottomRight = ({ screen: { educatorBoxAlign } }: ClassState) =>
  educatorBoxAlign.l === BOTTOM_RIGHT.l && educatorBoxAlign.t === BOTTOM_RIGHT.t;

/** The capture button and the frame that flashes over the board, where the class offers captures. */
export function ScreenshotCapture() {
  const { GREEN } = usePlayerTheme();
  const isOffered = useClassSelector(
    ({ learnerNotes: notes }) =>
      notes.isLearnerNotesEnabled && notes.isScreenshotFeatureEnabled && notes.isScreenshotEnabledByUser,
  );
  const showFrame = useClassSelector(({ learnerNotes }) => learnerNotes.showScreenshotFrame);
  if (!isOffered) return null;
  return (
    <>
      {showFrame && <View style={[STYLES.frame, { borderColor: GREEN }]} />}
      <ScreenshotCaptureButton />
    </>
  );
}

function ScreenshotCaptureButton() {
  const session = useClass();
  const { WHITE, GREEN, RED, BG_MAIN } = usePlayerTheme();
  const status = useClassSelector(({ learnerNotes }) => learnerNotes.screenshotButtonStatus);
  const isTooltipShown = useClassSelector(({ learnerNotes }) => learnerNotes.isScreenshotTooltipShown);
  const isChatVisible = useClassSelector(({ screen }) => screen.isChatVisible);
  const areNotesOpen = useClassSelector(({ sidebar }) => sidebar.sidebarActiveView === 'LEARNER_NOTES');
  const isUserIdle = useClassSelector(({ screen }) => screen.isUserIdle);
  const isOnLeft = useClassSelector(isEducatorOnBottomRight);
  const opacity = useTween(isUserIdle ? 0.4 : 1, 600);
  const [isSoundOn, setSoundOn] = useState(false);
  const isFirst = status === 'SUCCESS' && isChatVisible && !isTooltipShown;
  // Otherwise the nav bar says it, beside the notes button.
  const isWide = isFirst && areNotesOpen;

  useEffect(() => {
    if (status !== 'SUCCESS' && status !== 'FAILURE') return undefined;
    return session.scope.after(isWide ? OUTCOME_TIME.WIDE : OUTCOME_TIME.SHORT, () => {
      session.store.dispatch(setScreenshotButtonStatus('NORMAL'));
      if (!isFirst) return;
      session.store.dispatch(setIsScreenshotTooltipShown(true));
      // If the write fails, the next class merely explains it again.
      setItem(ASYNC_STORAGE_KEYS.SCREENSHOT_TOOLTIP_STATUS, true).catch(() => {});
    });
  }, [status, isFirst, isWide, session]);

  const press = () => {
    if (!captureToNotebook(session)) return;
    setSoundOn(true);
    session.scope.after(SOUND_TIME, () => setSoundOn(false));
  };

  const { icon, color } = {
    NORMAL: { icon: <CameraIcon size={moderateScale(22)} color={WHITE} />, color: SHADE },
    LOADING: { icon: <PlayerLoader size={22} color={WHITE} />, color: SHADE },
    SUCCESS: { icon: <KvIcon name="check" size={moderateScale(22)} color={BG_MAIN} />, color: GREEN },
    FAILURE: { icon: <KvIcon name="close" size={moderateScale(22)} color={WHITE} />, color: RED },
  }[status];
  // The show-chat button takes the bottom right corner while the sidebar is closed.
  const bottom = moderateScale(isChatVisible || isOnLeft ? 10 : 60);
  return (
    <Animated.View style={[STYLES.place, isOnLeft ? STYLES.left : STYLES.right, { bottom, opacity }]}>
      <Pressable
        role="button"
        aria-label="Capture Button"
        aria-busy={status === 'LOADING'}
        onPress={press}
        style={[STYLES.button, isWide && STYLES.wide, { borderColor: WHITE, backgroundColor: color }]}
      >
        {icon}
        {isWide && (
          <ThemedText size={13} weight="semibold" color="BG_MAIN">
            {SCREENSHOT_SAVED}
          </ThemedText>
        )}
      </Pressable>
      {isSoundOn && <SoundPlayer source={SOUNDS.screenshot} />}
    </Animated.View>
  );
}

const STYLES = StyleSheet.create({
  frame: { width: '100%', maxHeight: '100%', aspectRatio: 16 / 9, borderWidth: 2, pointerEvents: 'none' },
  place: { position: 'absolute' },
  left: { left: moderateScale(10) },
  right: { right: moderateScale(10) },
  button: {
    minWidth: SIZE,
    height: SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: SIZE / 2,
  },
  wide: { minWidth: ScreenshotButtonWidth.SAVED, paddingHorizontal: 16 },
});
